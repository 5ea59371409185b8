// Begins a collectible event, as no server names one yet, and opens its window.
#include "engine/Content.h"
#include "foundation/time/Clock.h"
#include "liveops/events/collectible/EventContent.h"
#include "liveops/events/collectible/InGameEventsManager.h"

static const Table<EventRemoteData> redBalls{"devtools/panel/CollectibleEvent.json"};
static const Table<EventContent> windows{"devtools/events/"};  // which the delivery brings

// Waits until the event has its EventGameObject, but no more than 300 frames, about 5 seconds at
// 60 a second, and then asks for the panel either way. The key is taken by value because the
// routine goes on after Open has returned.
static Routine OpenWhenThere(std::string key) {
  constexpr int patience = 300;  // frames
  auto& events = InGameEventsManager::Instance->Events;
  for (int frame = 0; frame < patience && !events[key].EventGameObject; ++frame) co_await NextFrame();
  InGameEventsManager::Instance->OpenEventPanel(key);
}

class CollectibleEventDoor {
 public:
  static void Open() {
    static constexpr auto key = "Event of testers";
    auto& manager = *InGameEventsManager::Instance;
    // A second call finds the key and begins nothing, so the running event keeps its start and
    // only the window is opened again. The start is written into a copy; the table keeps its own
    // data.
    if (!manager.Events.Has(key)) {
      auto event = *redBalls;
      event.StartDateString = std::to_string(Clock::UtcNow().UnixSeconds());
      manager.Begin(key, event);
    }
    manager.Run(OpenWhenThere(key));
  }
};
DESCRIBE(CollectibleEventDoor, Open)
