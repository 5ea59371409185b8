/*
 * Takes the player out of a level that is over. Both ways ignore a press during a scene change,
 * tidy up the level and lead to ToMap, though a win may open the next level without passing the
 * map. Either route fills in a SceneChange and hands it to SceneManagement.
 */
#include "level/endings/LevelExit.h"

#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Scenes.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/ScoreManager.h"
#include "level/endings/GameWinPopup.h"
#include "level/goals/MissionsManager.h"
#include "level/hud/GameUIManager.h"
#include "level/obstacles/locks/LockManagerBase.h"

void LevelExit::ToMap(bool isFromWin) {
  auto& scenes = *SceneManagement::Instance;
  scenes.CurrentMapSceneName = Format("Map{0}", scenes.CurrentMapSceneIndex);
  SceneChange change(scenes.CurrentMapSceneName);
  if (Scenes::Count() > 1) change.previousScene = Format("Level{0}", StaticPlayerPref::CurrentLevel());
  change.openLoadingScreen = true;
  change.isFromWin = isFromWin;
  scenes.LoadScene(change);
}

// --- won
static bool GoesOnWithoutMap() {
  // With ReturnToMap at 5, a last opened level of 4 can go straight on, while 5 leads to the map.
  return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::firstSession) == 0 &&
         StaticPlayerPref::LastOpenedLevel() < StaticGameVariables::ReturnToMap();
}

static void OpenNextLevel() {
  if (auto play = GameRelevantDatas::Instance) play->playOnAvailable = false;
  int next = StaticPlayerPref::CurrentLevel() + 1;
  // Level 7 becomes 8 here, and the same number names the scene to load, so the preference and the
  // scene stay in step.
  StaticPlayerPref::SetCurrentLevel(next);
  SceneChange change(Format("Level{0}", next));
  change.waitSeconds = 2;
  change.openLoadingScreen = true;
  SceneManagement::Instance->LoadScene(change);
}

void LevelExit::GameWinReturnToMapActions() {
  if (SceneManagement::IsSceneChanging()) return;  // it was pressed before
  auto hud = GameUIManager::Instance;
  if (hud->WinScreenParticles) hud->WinScreenParticles->SetActive(false);
  // The particles are off by now for both routes; the popup is closed here just on the way to the
  // map.
  if (GoesOnWithoutMap()) return OpenNextLevel();
  if (auto popup = GameWinPopup::Instance) WindowManager::Instance->CloseWindow(popup->object);
  hud->openTryAgain = false;
  ToMap(true);
}

// --- lost
// What still happens in the level counts no more.
static void StopManagers() {
  // Each manager is tested on its own, so a level without one of them still stops the others.
  if (auto score = ScoreManager::Instance) score->SetIsManagerActive(false);
  if (auto steps = GameLooperManager::Instance) steps->SetIsManagerActive(false);
  if (auto goals = MissionsManager::Instance) goals->SetIsManagerActive(false);
  if (auto locks = NormalLockManager::Instance) locks->SetIsManagerActive(false);
  if (auto locks = SpecialLockManager::Instance) locks->SetIsManagerActive(false);
}

void LevelExit::GameLoseReturnToMapActions() {
  if (SceneManagement::IsSceneChanging()) return;
  WindowManager::Instance->CloseAllWindows();
  StopManagers();
  ToMap(false);
}
