// What each type of event is called and what it asks the player to do: content/liveops/events/daily/Looks.json.
#pragma once
#include "engine/Text.h"
#include "liveops/events/daily/NewEventType.h"

struct EventLook {
  Sprite Spark;  // flies about the picture of what counts
  TextKey Title, Task;

  static const EventLook& Of(NewEventType type);
  static const EventLook& Current();  // of the event that runs
};
