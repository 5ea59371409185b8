/*
 * Brings the map in line with restored progress by way of a stored flag. Show sets it and starts
 * OpenAnew, which reloads the map if that is the current scene. The handler on MapOpening then
 * places the figure and clears the flag, so the work is done once, whichever way the map comes to
 * open.
 */
#include "online/save/RestoredMap.h"

#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/boosters/BoosterAndCrownManager.h"
#include "level/endings/AfterLevel.h"
#include "map/LevelUnlockManager.h"
#include "map/ScrollMenu.h"

static constexpr Stored<int> isMapBehind{"isMapBehindRestore"};

// The figure stands at the next level. No walk is left from before, nor a choice of special balls.
static auto follow = SceneSlots::MapOpening.Always([] {
  if (isMapBehind == 0) return;
  isMapBehind = 0;
  int next = StaticPlayerPref::LastOpenedLevel() + 1;
  // With 20 as the last opened level the figure goes to 21, or to 20 if that is the latest
  // available.
  StaticPlayerPref::SetCurrentLevel(std::min(next, LevelUnlockManager::GetLatestAvailableLevel()));
  AfterLevel::Instance->isNewLevelCompleted = AfterLevel::Instance->playerIconCanMove = false;
  for (auto kind : BoosterAndCrownManager::kinds) BoosterAndCrownManager::Instance->IsActive(kind) = false;
});

static Routine OpenAnew() {
  while (SceneManagement::IsSceneChanging()) co_await NextFrame();
  // A map that opened during the wait has cleared the flag already; in a level it stays set for
  // later.
  if (isMapBehind == 0 || !SceneManagement::IsCurrentSceneMap()) co_return;
  if (auto windows = WindowManager::Instance) windows->CloseAllWindows();
  co_await SceneManagement::Instance->ReloadMap();
  if (auto home = ScrollMenu::Instance) home->LerpToPage(MapPage);
}

Running RestoredMap::Show() {
  isMapBehind = 1;
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::lastOpenedLevelButtonActive, 0);  // nothing opens on the way
  if (auto releases = LevelUnlockManager::Instance) releases->SetUnlockedLevel(releases->UnlockedLevel());
  auto scenes = SceneManagement::Instance;
  if (!scenes) return {};
  scenes->ChooseLastOpenedPage();
  return scenes->Run(OpenAnew());
}
