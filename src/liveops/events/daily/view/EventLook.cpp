#include "liveops/events/daily/view/EventLook.h"

#include "liveops/events/daily/NewDailyEventController.h"

DESCRIBE(EventLook, Spark, Title, Task)

static const Table<OrderedMap<NewEventType, EventLook>> looks{"liveops/events/daily/Looks.json"};

const EventLook& EventLook::Of(NewEventType type) {
  static const EventLook none;
  auto* look = looks->Find(type);
  return look ? *look : none;
}
const EventLook& EventLook::Current() { return Of(NewDailyEventController::Instance->CurrentEvent().EventType()); }
