/*
 * Sorts the event types by what makes them count, and finds the type for a name and the icon for a
 * type. Both yes-or-no questions go through one switch, so a type can't belong to two groups at
 * once.
 */
#include "liveops/events/daily/NewEventType.h"

#include "engine/Complete.h"

static const Table<Complete<OrderedMap<NewEventType, Sprite>, Each<NewEventType, NewEventType::blank>>> icons{
    "liveops/events/daily/Icons.json"};

NewEventType NewDailyEventTypesPlaceHolder::TypeOf(std::string_view name) {
  return ValueOf<NewEventType>(name).value_or(NewEventType::blank);
}

enum class Counted { Nothing, MadeBalls, PoppedBalls, Wins };
static Counted CountedBy(NewEventType type) {
  // There is no default, so a compiler that warns about unhandled enum values can point here when
  // a type is added. blank breaks out and counts as Nothing.
  switch (type) {
    case NewEventType::Rocket:
    case NewEventType::Bomb:
    case NewEventType::Disco:
    case NewEventType::DiscoDisco:
      return Counted::MadeBalls;
    case NewEventType::ballColorBlue:
    case NewEventType::ballColorGreen:
    case NewEventType::ballColorPink:
    case NewEventType::ballColorPurple:
    case NewEventType::ballColorRed:
    case NewEventType::ballColorYellow:
      return Counted::PoppedBalls;
    case NewEventType::remainingMoves:
    case NewEventType::firstTry:
    case NewEventType::threeStars:
      return Counted::Wins;
    case NewEventType::blank:
      break;
  }
  return Counted::Nothing;
}
bool NewDailyEventTypesPlaceHolder::IsTypeBooster(NewEventType type) { return CountedBy(type) == Counted::MadeBalls; }
bool NewDailyEventTypesPlaceHolder::IsTypeColorBall(NewEventType type) {
  return CountedBy(type) == Counted::PoppedBalls;
}

Sprite NewDailyEventTypesPlaceHolder::IconOf(NewEventType type) {
  auto* icon = icons->Find(type);
  // A type without an entry gets an empty Sprite, so callers needn't check.
  return icon ? *icon : Sprite();
}
