#include "liveops/events/daily/NewEventType.h"

#include "engine/Describe.h"

static const Table<OrderedMap<NewEventType, Sprite>> icons{"liveops/events/daily/Icons.json"};

NewEventType NewDailyEventTypesPlaceHolder::TypeOf(std::string_view name) {
  return ValueOf<NewEventType>(name).value_or(NewEventType::blank);
}
bool NewDailyEventTypesPlaceHolder::IsTypeBooster(NewEventType type) {
  return type >= NewEventType::Rocket && type <= NewEventType::DiscoDisco;
}
bool NewDailyEventTypesPlaceHolder::IsTypeColorBall(NewEventType type) { return type >= NewEventType::ballColorBlue; }
Sprite NewDailyEventTypesPlaceHolder::IconOf(NewEventType type) {
  auto* icon = icons->Find(type);
  return icon ? *icon : Sprite();
}
