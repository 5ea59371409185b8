// What levels tell the daily event, and what their windows ask it.
#include "app/scenes/SceneManagement.h"
#include "level/core/GameStateManager.h"
#include "level/core/InGameEvents.h"
#include "level/endings/LostItems.h"
#include "liveops/events/daily/InGameEventTriggerManager.h"
#include "liveops/events/daily/NewDailyEventController.h"

using Types = NewDailyEventTypesPlaceHolder;

static NewDailyEventController& DailyEvent() { return *NewDailyEventController::Instance; }

static auto count = InGameEventTriggerManager::Happened.Always([](NewEventType type, Vector2 position) {
  if (!DailyEvent().TryIncreaseProgress(type, 1)) return;
  // After a win LevelWon has been raised already and would not take this up, so it is saved here.
  if (GameStateManager::IsWon()) DailyEvent().SaveTempProgress();
  NewDailyEventController::Counted.Raise(type, position);
});
static auto win = InGameEvents::LevelWon.Always([] { DailyEvent().SaveTempProgress(); });
static auto lose = LostItems::ResetDailyEvent.Always([] { DailyEvent().ResetTempProgress(); });
// After a win SaveTempProgress has left nothing pending, so a change of scene costs only what was
// counted in a level that wasn't won.
static auto leave = SceneManagement::SceneLoading.Always([](SceneType) { DailyEvent().ResetTempProgress(); });

static auto tell = LostItems::InDailyEvent.Always([] {
  DailyEventProgress progress;
  // The count is 0 while no event is available, whatever was pending.
  progress.TempProgress = DailyEvent().TempProgress();
  auto type = DailyEvent().CurrentEvent().EventType();
  progress.Sprite = Types::IconOf(type);
  progress.isCounted = Types::IsTypeBooster(type) || Types::IsTypeColorBall(type);
  return progress;
});
