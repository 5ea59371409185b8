// Levels that other services hear of when they are won for the first time.
#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "engine/Log.h"
#include "platform/attribution/Attribution.h"
#include "platform/social/SocialEvents.h"

void EventManager::AdjustEvent(std::string eventToken) {
  // An empty token means that there is nothing to track, so callers may pass one on unchecked.
  if (!eventToken.empty()) Attribution::Instance->Track(eventToken);
}
void EventManager::AdjustLevelEvent(int level) { AdjustEvent(AttributionTokens::OfLevel(level)); }

void EventManager::FacebookLevelEvent(int level) {
  // 50 and 70 are missing here on purpose: they go out under the network's own event names below.
  // Level 10 sends "Level_10_Complete_Facebook_CustomEvent", level 11 sends nothing.
  static const std::set<int> levels{1,  3,  5,  7,   10,  20,  30,  35,  40,  45,  55,  60,  65,  75,   80,
                                    85, 90, 95, 100, 150, 200, 300, 400, 500, 600, 700, 800, 900, 1000, 2000};
  auto& network = *SocialEvents::Instance;
  if (levels.count(level)) network.Send(Format("Level_{0}_Complete_Facebook_CustomEvent", level));
  else if (level == 50) network.Send("fb_mobile_level_achieved");
  else if (level == 70) network.Send("fb_mobile_initiated_checkout");
}

void EventManager::LevelSpecificCompleteEvent() {
  SendEvent(Format("Level{0}Complete", CurrentLevel()), {}, DefaultParametersIntStringCopy());
}

// The first two calls use the number that comes with the signal. The last one builds its name from
// CurrentLevel(), so the signal has to be raised while that is still the level that was won.
static auto newLevel = LevelAnalytics::NewLevelWon.Always([](int level) {
  EventManager::FacebookLevelEvent(level);
  EventManager::AdjustLevelEvent(level);
  EventManager::LevelSpecificCompleteEvent();
});
