/*
 * Both ways out meet in ToMap, which reports the end, closes the windows and then returns to the
 * map. Giving up also records the mini game first, while a win has been recorded by the steps that
 * follow it. Once the scene is changing both do nothing, so that a second press neither reports
 * nor leaves again.
 */
#include "map/minigames/MiniGameExit.h"

#include "analytics/LevelAnalytics.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/endings/LevelExit.h"
#include "level/minigames/MiniGameCountDownManager.h"
#include "level/minigames/MiniGameData.h"
#include "map/minigames/MiniGamePopupManager.h"

static void ToMap(const std::string& status) {
  auto clock = MiniGameCountDownManager::Instance;
  // Without a clock the time is reported as 0.
  LevelAnalytics::MiniGameEnded.Raise(status, clock ? clock->CurrentCountdownTime() : 0);
  MiniGamePopupManager::Instance->CloseAllPopups();
  LevelExit::GameLoseReturnToMapActions();
}

void MiniGameExit::GiveUp(const std::string& status) {
  if (SceneManagement::IsSceneChanging()) return;  // it was pressed before
  MiniGameDataHandler::SetData(StaticPlayerPref::CurrentMiniGameLevel());
  ToMap(status);
}

void MiniGameExit::ReturnAfterWin() {
  if (!SceneManagement::IsSceneChanging()) ToMap("Win");
}
