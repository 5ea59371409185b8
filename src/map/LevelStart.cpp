// The way from a level's button on the map to the window that starts the level.
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/boosters/CrownStreak.h"
#include "level/core/ChampionLevels.h"
#include "level/files/LevelDataHelper.h"
#include "level/files/LevelDataStore.h"
#include "level/hud/GameUIManager.h"
#include "level/minigames/MiniGameData.h"
#include "map/MapCamera.h"

static bool IsHard(int level) {  // one that isn't made yet isn't asked for
  return IsAvailableLocallyOrRemotely(LevelDataStore::GetLevelAvailability(level)) &&
         LevelDataHelper::IsHardLevel(level);
}
static Ref<Object> GetCorrectMenuPlay(int level) {
  auto& windows = *WindowManager::Instance;
  if (windows.IsOpen(windows.ChampionLevelPlay)) return windows.ChampionLevelPlay;  // below the one that asks
  return windows.menuHardPlay && IsHard(level) ? windows.menuHardPlay : windows.menuPlay;
}
static auto correctMenuPlay = LevelSlots::GetCorrectMenuPlay.Always(&GetCorrectMenuPlay);

// The first time that there are crowns, their window comes before that of the level.
static Ref<Object> WindowBefore(int level) {
  auto crowns = WindowManager::Instance->CrownPopup;
  bool isKnown = !CrownStreak::IsOpen() || PlayerPrefsManager::GetPrefValue<bool>(PlayerPrefsEnums::CrownInfoFirstOpen);
  return isKnown || !crowns ? GetCorrectMenuPlay(level) : crowns;
}

// The map isn't at rest, or another window of this kind is there.
static bool IsBusy() {
  auto bars = GameUIManager::Instance;
  auto map = MapCamera::Instance;
  auto menuPlay = WindowManager::Instance->menuPlay;
  return (bars && bars->ActiveCoinInOutParticles) || SceneManagement::IsSceneChanging() || (map && map->mapSlide) ||
         (menuPlay && menuPlay->IsActiveInTree());
}

static bool IsPageWon() {
  auto map = MapCamera::Instance;
  return map && !map->levelButtons.empty() &&
         StaticPlayerPref::LastOpenedLevel() >= map->MaxLevelButtonInCurrentMap()->LevelNumber;
}

// What comes next for who has won all levels.
static void OpenNextStage() {
  auto& windows = *WindowManager::Instance;
  if (SceneManagement::IsCurrentSceneMap() && !IsBusy())
    windows.OpenWindow(windows.ChampionLevelPlay, WindowOpenOrders::NormalPriority, false, true);
}

static void OpenMenuPlay(int level, bool isLevelPlayable, bool isFromButton) {
  if (!isFromButton && ChampionLevels::IsOpen.Ask()) return OpenNextStage();
  if (!isFromButton && (IsPageWon() || MapCamera::IsCovered.Ask(level))) return;
  if (!SceneManagement::IsCurrentSceneMap() || !isLevelPlayable || IsBusy()) return;

  auto& windows = *WindowManager::Instance;
  if (!LevelDataStore::CanBeHad(level)) {
    windows.CloseAllWindows();
    return ButtonListenerManager::OpenNoInternetPopup();
  }
  if (MiniGameDataHandler::IsDue(level)) {
    windows.OpenWindow(windows.miniGameMenuPlay, WindowOpenOrders::NormalPriority, false, true);
    return;
  }
  StaticPlayerPref::SetCurrentLevel(level);
  if (auto bars = GameUIManager::Instance) bars->openTryAgain = false;
  try {
    windows.OpenWindow(WindowBefore(level), WindowOpenOrders::NormalPriority, false, true);
  } catch (const std::exception& error) {
    Log::Error("Caught exception while opening menuplay: {0}", error.what());
    ButtonListenerManager::OpenNoInternetPopup();
  }
}
static auto openMenuPlay = LevelSlots::OpenMenuPlay.Always(&OpenMenuPlay);

// A button of the interface that has a level's button beside it.
static auto menuPlay = Pressed(Buttons::Button_MenuPlay).Always([](Ref<Object> object) {
  if (auto button = object->Get<LevelButton>())
    LevelSlots::OpenMenuPlay.Raise(button->LevelNumber, button->isPlayable, false);
});
