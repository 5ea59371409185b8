// The manager's start, the first scene of a session, and where the player is.
#include "app/scenes/SceneManagement.h"

#include "app/audio/AudioManager.h"
#include "app/scenes/SceneNames.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Scenes.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"

DESCRIBE(LoadingScene, loadingObject, loadingType)
DESCRIBE(SceneChange, sceneName, waitPreLoad, waitSeconds, openLoadingScreen, checkFirebase, additive, previousScene,
         mapChange, isFromWin)
DESCRIBE(SceneManagement, AllScenesNamesInBuild, IsPreviousSceneLevel, IsMapLoaded, isSceneFocused, loadingImageActive,
         isGonnaStartFromFirstLevel, IsLoadingScreensActive, MainMenuToGameScene, GameToGameScene, GameToMapScene,
         MapToGameScene, MapToMapScene, NonTutorialGameToGameScene, CurrentMapSceneName, CurrentMapSceneIndex,
         MaxMapSceneIndex, isMovedFromLowerToUpper, isMovedFromUpperToLower, isGonnaMoveOutToNewMap,
         isGonnaMoveInToNewMap, mapObjects, mapCamera, gameSceneStatics, mapSceneStatics, gameGreyedObjects,
         LevelLoseDisappearingObjects, greyedOutColor, boosterColor, normalColor, cameraZoomAmount,
         CameraStartOrtographicSize, ZoomInOut, CrownControl, IsChampionLevel, LoadScene, ReloadMap, StartFirstLevel,
         ChangeMapToUp, ChangeMapToDown, GreySelectedOutObjects, GreyNormalizeSelectedObjects, OpenBooster,
         CloseBooster, StartZoomCamera, SetCrowns, CurrentSceneName, IsCurrentSceneMap, IsCurrentSceneLevel,
         IsCurrentSceneMiniGame, IsCurrentSceneMainMenu, IsInChampionLevel, GetSceneType, GetMapPage,
         DisplayNoInternetPopup, MapChangeUpButton, MapChangeDownButton, countNewLevelsOpeningTime)

// --- where the player is
std::string SceneManagement::CurrentSceneName() {
  // Without an active scene the name is empty, and each IsCurrentScene check below then answers
  // false.
  auto scene = Scenes::Active();
  return scene ? scene->Name : "";
}
bool SceneManagement::IsCurrentSceneMap() { return IsMapName(CurrentSceneName()); }
// A match anywhere in the name is enough, so LevelCommon counts as a level here just as Level57
// does.
bool SceneManagement::IsCurrentSceneLevel() { return IsLevelName(CurrentSceneName()); }
bool SceneManagement::IsCurrentSceneMiniGame() { return IsMiniGameName(CurrentSceneName()); }
bool SceneManagement::IsCurrentSceneLevelCommon() { return CurrentSceneName() == "LevelCommon"; }
bool SceneManagement::IsCurrentSceneMiniGameCommon() { return CurrentSceneName() == "MiniGameCommon"; }
bool SceneManagement::IsCurrentSceneMainMenu() { return CurrentSceneName() == "MainMenu"; }
// Stricter than IsLevelName: the name has to begin with Level, not just contain it.
bool SceneManagement::IsSceneLevel(std::string_view sceneName) { return sceneName.starts_with("Level"); }

// The order decides for names that fit more than one test: one with both Map and Level in it is a
// map. A name that fits none, such as StartUp or an empty one, comes out as Level, so this can't
// be used to find out whether a scene is known.
SceneType SceneManagement::GetSceneType(std::string_view sceneName) {
  if (sceneName == "MainMenu") return SceneType::MainMenu;
  if (IsMapName(sceneName)) return SceneType::Map;
  if (IsLevelName(sceneName)) return SceneType::Level;
  return IsMiniGameName(sceneName) ? SceneType::MiniGame : SceneType::Level;
}

// Whole-number division. If a page held 20 levels, 19 would give page 0 and 20 already page 1,
// because level 21, the one after it, is the first of that page.
int SceneManagement::GetMapPage(int level) { return level / EditorClassInitializer::LevelsPerMap; }

int SceneManagement::GetLatestReleasedLevel() {
  return SceneSlots::LatestReleasedLevel.IsEmpty() ? 400 : SceneSlots::LatestReleasedLevel.Ask();
}
int SceneManagement::GetLastOpenedMapPage() {
  // The cap comes first, so progress beyond the latest released level doesn't lead to a later
  // page. Then the page goes down to one whose scene exists: from 5 it ends at 3 if Map4 and Map5
  // are missing. Page 0 is taken without a look.
  int page = GetMapPage(std::min(StaticPlayerPref::LastOpenedLevel_DefaultOne(), GetLatestReleasedLevel()));
  while (page > 0 && !Scenes::Exists("Map" + std::to_string(page))) --page;  // the last level of all has been won
  return page;
}

// --- the start
void SceneManagement::OnAwake() {
  AllScenesNamesInBuild = Scenes::Addresses();
  std::erase(AllScenesNamesInBuild, "StartUp");
  // ScreenChanged goes out before ActiveSceneChanged, so on leaving the main menu the new screen
  // is told before MainMenuLeft. A change to no scene tells no screen but still reaches
  // ActiveSceneChanged.
  Scenes::ActiveChanged.Add(this, [this](Ref<Object>, Ref<Object> now) {
    if (now) SceneSlots::ScreenChanged.Raise(now->Name);
    ActiveSceneChanged(now);
  });
  // A stored 7 becomes 3 and a stored -1 becomes 0. Only the field is corrected; the stored value
  // stays until SetCrowns writes it.
  CrownControl = std::clamp(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::crownStatus), 0, mostCrowns);
  if (IsCurrentSceneMainMenu()) StaticPlayerPref::SetCurrentLevel(StaticPlayerPref::LastOpenedLevel());

  // Defaults are written only where nothing is stored, so a player who has turned sound or music
  // off keeps it that way.
  if (!PlayerPrefsManager::HasPrefValue(PlayerPrefsEnums::inGameSoundStatus))
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::inGameSoundStatus, 1);
  if (!PlayerPrefsManager::HasPrefValue(PlayerPrefsEnums::musicStatus)) StaticPlayerPref::SetIsMusicOn(true);
}

void SceneManagement::OnStart() {
  MaxMapSceneIndex = GetLastOpenedMapPage();
  if (IsCurrentSceneLevel()) ActivateSceneStatics(false);
  if (IsCurrentSceneMap()) {
    ActivateSceneStatics(true);
    // A map that is already active when the manager starts is set up by this direct call, without
    // waiting for a change of scene.
    ActiveSceneChanged(Scenes::Active());
  }
  if (IsCurrentSceneMainMenu()) ChooseFirstScene();
  // From level 5 on.
  if (StaticPlayerPref::LastOpenedLevel() > 4) PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::firstSession, 1);
}

void SceneManagement::ActiveSceneChanged(Ref<Object> scene) {
  if (scene && IsMapName(scene->Name)) {
    AudioManager::Instance->MapSound();
    SetMapObjects();
    PrepareMapNavigationButtons(scene);
  }
  // The exchange clears the flag as it reads it, so however many scenes follow, one
  // ChooseFirstScene brings at most one MainMenuLeft. It needn't be a map that comes first; the
  // first level counts too.
  if (std::exchange(isGonnaSendMainMenuWaitEvent, false)) SceneSlots::MainMenuLeft.Raise();
}

void SceneManagement::ChooseFirstScene() {
  if (CurrentMapSceneName.empty()) CurrentMapSceneName = "Map0";
  // Both have to hold. StartFirstLevel stores 1 in loadFirstLevel, so a player who left during
  // level 1 comes to the map at the next start, even with no level opened.
  isGonnaStartFromFirstLevel = loadFirstLevel == 0 && StaticPlayerPref::LastOpenedLevel() < 1;
  if (isGonnaStartFromFirstLevel) {
    StaticPlayerPref::SetCurrentLevel(1);
    // The result of the download is ignored: the first session goes on to level 1 even if it
    // failed.
    levelDownload =
        SceneSlots::LevelDownloadComplete.Add(this, [this](bool) { OnLevelDownloadCompleteFirstSession(); });
  } else {
    RegisterLevelDownloadHandler(false);
  }
  isGonnaSendMainMenuWaitEvent = true;
  // The handler for LevelDownloadComplete has to be in place before this, since the answer may
  // come while DownloadLevels is still being raised. Without a download feature, ReportLevelsThere
  // gives the answer itself, so both ways go on through the same handler.
  if (SceneSlots::DownloadLevels.IsEmpty()) Run(ReportLevelsThere());
  else SceneSlots::DownloadLevels.Raise();
}

Routine SceneManagement::ReportLevelsThere() {
  co_await WaitForRemoteConfig();
  SceneSlots::LevelDownloadComplete.Raise(true);
}

void SceneManagement::OnLevelDownloadCompleteFirstSession() {
  // Answers one download only; otherwise a later one would start level 1 again.
  SceneSlots::LevelDownloadComplete.Remove(levelDownload);
  if (SceneSlots::OpenConsent.IsEmpty()) StartFirstLevel();
  else SceneSlots::OpenConsent.Raise();
}

void SceneManagement::StartFirstLevel() {
  // Stored before the load begins, so a start that is broken off while loading still counts as the
  // first.
  loadFirstLevel = 1;
  SceneChange change("Level1");
  change.openLoadingScreen = change.checkFirebase = true;
  LoadScene(change);
}

void SceneManagement::RegisterLevelDownloadHandler(bool openLoadingScreen) {
  // Whatever waited before is replaced, the first session's handler included. So at most one
  // handler kept in levelDownload is waiting, and one download can't open two scenes.
  SceneSlots::LevelDownloadComplete.Remove(levelDownload);
  levelDownload = SceneSlots::LevelDownloadComplete.Add(
      this, [this, openLoadingScreen](bool isSuccessful) { OnLevelDownloadComplete(isSuccessful, openLoadingScreen); });
}

// The first time the map opens whatever became of the download: there are levels on the device.
void SceneManagement::OnLevelDownloadComplete(bool isSuccessful, bool openLoadingScreen) {
  // The handler is gone even if one of the returns below follows. After the popup or a download
  // that ended during a level, RegisterLevelDownloadHandler has to be called again before another
  // download can open the map.
  SceneSlots::LevelDownloadComplete.Remove(levelDownload);
  // Who hasn't waited for it plays on, and finds the new levels on his way back.
  if (IsSceneChanging() || IsCurrentSceneLevel() || IsCurrentSceneMiniGame()) return;
  if (!isSuccessful && _loadMapOnlyAfterDownloadSuccess) return DisplayNoInternetPopup();
  // Without a loading screen the page is worked out anew from the last opened level: page 2 gives
  // Map2. With one, CurrentMapSceneName is used as it stands, so whoever registers with true has
  // to have set it.
  if (!openLoadingScreen) {
    CurrentMapSceneIndex = GetLastOpenedMapPage();
    CurrentMapSceneName = "Map" + std::to_string(CurrentMapSceneIndex);
  }
  SceneChange change(CurrentMapSceneName);
  change.checkFirebase = isSuccessful;  // whoever has waited in vain waits no longer
  change.openLoadingScreen = openLoadingScreen;
  LoadScene(change);
  // Set as soon as the first map has been asked for, not when it has arrived. From then on a
  // failed download brings the popup instead of the map.
  _loadMapOnlyAfterDownloadSuccess = true;
}

void SceneManagement::DisplayNoInternetPopup() { SceneSlots::OpenNoInternet.Raise(); }
