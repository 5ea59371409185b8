/*
 * Finds an event type's texts and spark in a table; Current first asks the controller which type
 * runs.
 */
#include "liveops/events/daily/view/EventLook.h"

#include "engine/Complete.h"
#include "liveops/events/daily/NewDailyEventController.h"

DESCRIBE(EventLook, Spark, Title, Task)

using Looks = Complete<OrderedMap<NewEventType, EventLook>, Each<NewEventType, NewEventType::blank>>;
static const Table<Looks> looks{"liveops/events/daily/Looks.json"};

const EventLook& EventLook::Of(NewEventType type) {
  // Static because a reference to it is returned.
  static const EventLook none;
  auto* look = looks->Find(type);
  return look ? *look : none;
}
const EventLook& EventLook::Current() { return Of(NewDailyEventController::Instance->CurrentEvent().EventType()); }
