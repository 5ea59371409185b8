// A change of scene, from the request to the moment in which the player sees the new one.
#include "app/scenes/ImageScaler.h"
#include "app/scenes/MainMenuFadeOut.h"
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneNames.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Scenes.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/prefs/TestLevels.h"
#include "foundation/remote/FireEventAndRemoteManager.h"

static void LogStep(const char* step) { Log::Info("SceneManagement -> LoadScene() | {0}", step); }

// Empty where there is no fade-out. Callers ask again after each wait, because the scene and its
// objects may have changed meanwhile.
Ref<ImageScaler> SceneManagement::LoadingImage() {
  auto fade = MainMenuFadeOut::Instance;
  return fade ? fade->object->GetInChildren<ImageScaler>() : nullptr;
}

Running SceneManagement::LoadScene(SceneChange change) { return Run(Change(std::move(change))); }

// Loads the page that CurrentMapSceneName holds, so whoever wants another page has to choose it
// first.
Running SceneManagement::ReloadMap() {
  SceneChange change(CurrentMapSceneName);
  change.openLoadingScreen = change.checkFirebase = true;
  return LoadScene(change);
}

// The whole change in order: announce, cover, load, arrive, uncover. The change is taken by value
// because the routine outlives the call that started it.
Routine SceneManagement::Change(SceneChange change) {
  BeginChange(change);
  // All levels share one scene, and so do the mini games. The swap comes after BeginChange, which
  // announces the type of the name that was asked for.
  if (IsLevelName(change.sceneName)) change.sceneName = "LevelCommon";
  if (IsMiniGameName(change.sceneName)) change.sceneName = "MiniGameCommon";

  LogStep("main menu fade out");
  // Lets a fade or scaling that is still running finish, so that the cover doesn't cut into it.
  if (auto fade = MainMenuFadeOut::Instance) co_await fade->WaitForFade();
  if (auto image = LoadingImage()) co_await image->WaitForScaling();
  co_await NextFrame();
  // The shortest duration counts from here and includes cover and load: with waitSeconds at 3 and
  // 2 seconds spent on these, 1 second of waiting is left after Arrive.
  double earliestEnd = Time::Now() + change.waitSeconds;
  co_await Cover(change);
  SceneSlots::CloseAllWindows.Raise();
  if (change.checkFirebase) co_await WaitForRemoteConfig();
  else co_await Seconds(float(change.waitPreLoad));
  // Has to happen before the load, while the map is still the active scene in which its parts are
  // searched.
  if (IsCurrentSceneMap()) SetMapObjects();
  if (IsMapName(change.sceneName)) PrepareForMap();

  // Tested only after the waits above, so a second request can get this far while the first is
  // loading. It ends here without touching the load that is going on.
  if (isLoadingNextScene) {
    Log::Error("SceneManager is already loading a scene...");
    co_return;
  }
  isLoadingNextScene = true;
  // Activate and ReturnToMap set this again; if neither does, the load counts as failed.
  _isLoadSceneSuccessful = false;
  Log::Info("scene load: additive: {0}, prevScene: {1}, cur: {2}, sceneName: {3}, isGonnaStartFromFirstLevel: {4}",
            change.additive, change.previousScene, CurrentSceneName(), change.sceneName, isGonnaStartFromFirstLevel);
  co_await LoadNextScene(change);
  if (!_isLoadSceneSuccessful) {
    co_await RecoverFromFailedLoad(change.sceneName);
    co_return;
  }
  Arrive(change);
  while (Time::Now() < earliestEnd) co_await NextFrame();
  co_await Focus(change.sceneName);
}

// Runs before the first wait, while the old scene is still active: its name decides
// IsPreviousSceneLevel. Listeners to SceneLoading are called with IsMapLoaded and isSceneFocused
// already cleared.
void SceneManagement::BeginChange(const SceneChange& change) {
  LogStep("Engaged");
  IsPreviousSceneLevel = IsSceneLevel(CurrentSceneName());
  IsMapLoaded = isSceneFocused = false;
  if (PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::harvestTutorialLevel) == 0)
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::harvestTutorialLevel, 10);
  SceneLoading.Raise(GetSceneType(change.sceneName));
  loadingImageActive = true;
}

// Returns when the screen is covered. Without a loading screen it waits for the routine that came
// with the request instead.
Routine SceneManagement::Cover(SceneChange change) {
  if (change.openLoadingScreen) {
    LogStep("open loading screen");
    IsLoadingScreensActive = true;
    co_await OpenLoadingScreens(CurrentSceneName(), change.sceneName);
  } else {
    LogStep("loading wait cor");
    co_await change.loadingWaitCor;
  }
}

// Ends as soon as either check succeeds, at once if there is no remote manager, and otherwise
// after about five seconds, so a missing network can't hold up the change.
Routine SceneManagement::WaitForRemoteConfig() {
  LogStep("firebase check");
  auto remote = FireEventAndRemoteManager::Instance;
  auto isOver = [&] { return !remote || remote->CheckFirebaseStatus() || remote->IsFetchCompleted(); };
  for (float waited = 0; waited <= 5 && !isOver(); waited += Time::Delta()) co_await EndOfFrame();
}

void SceneManagement::PrepareForMap() {
  _loadMapOnlyAfterDownloadSuccess = true;
  SceneSlots::MapOpening.Raise();
  int harvestedFrom = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::harvestedFromLevel);
  // The counting goes on only while the stored level is still the newest released one: with 100
  // stored and 120 released it stops.
  if (GetLatestReleasedLevel() != harvestedFrom) countNewLevelsOpeningTime = false;
}

// --- the load
Routine SceneManagement::LoadNextScene(SceneChange change) {
  // A level that has no map below it is replaced like any other scene.
  bool isOverMap = !change.previousScene.empty() && Scenes::Count() > 1;
  // Three ways: another level takes the place of the one over the map, the map below is uncovered
  // because it is still loaded, or the scene is loaded afresh.
  if (isOverMap && change.additive) {
    co_await ReplaceLevelOverMap(change.sceneName);
  } else if (isOverMap &&
             std::ranges::count(Scenes::All(), change.sceneName, [](auto& scene) { return scene->Name; })) {
    ReturnToMap();
  } else {
    // On top means that the map stays loaded below, so its parts are hidden, not destroyed;
    // ReturnToMap shows them again.
    bool isOnTop = change.additive && change.previousScene.empty();
    sceneHandle = co_await Scenes::Load(change.sceneName, isOnTop);
    if (isOnTop) {
      Log::Info("Disabling map objects");
      for (auto& part : mapObjects)
        if (part) part->SetActive(false);
    }
    Activate(sceneHandle);
  }
}

// The map's camera is on between the two levels, so that something is drawn while neither is
// there. The old handle is needed for unloading and is replaced only afterwards.
Routine SceneManagement::ReplaceLevelOverMap(std::string sceneName) {
  if (mapCamera) mapCamera->SetActive(true);
  co_await Scenes::Unload(sceneHandle);
  sceneHandle = co_await Scenes::Load(sceneName, true);
  if (mapCamera) mapCamera->SetActive(false);
  Activate(sceneHandle);
}

// The page of the map is still there, as it was left.
void SceneManagement::ReturnToMap() {
  // A current level above lastRealLevel has no meaning on the map, so the last opened one takes
  // its place.
  if (StaticPlayerPref::CurrentLevel() > lastRealLevel)
    StaticPlayerPref::SetCurrentLevel(StaticPlayerPref::LastOpenedLevel());
  for (auto& part : mapObjects)
    if (part) part->SetActive(true);
  // Nothing is loaded on this way, so it counts as a success without waiting for the level to
  // unload.
  Scenes::Unload(sceneHandle).Forget();
  _isLoadSceneSuccessful = true;
}

void SceneManagement::Activate(Ref<Object> scene) {
  // An empty handle leaves the success flag false, which sends Change into the recovery.
  if (!scene) return;
  Scenes::SetActive(scene);
  _isLoadSceneSuccessful = true;
}

Routine SceneManagement::RecoverFromFailedLoad(std::string sceneName) {
  // Must come first: ReloadMap runs through Change, which would otherwise stop at its test for a
  // load that is going on. A failed map isn't loaded again here, so the recovery can't go round in
  // circles.
  isLoadingNextScene = false;
  if (IsMapName(sceneName)) {  // there is nothing to go back to but what is still there
    Log::Warning("Map load failed: {0}", sceneName);
    if (IsCurrentSceneMap()) PrepareMapNavigationButtons(Scenes::Active());
    co_await Uncover();
    isSceneFocused = true;
  } else {
    Log::Warning("Level load failed, reloading map...");
    co_await ReloadMap();
  }
  DisplayNoInternetPopup();
}

// --- the new scene
void SceneManagement::Arrive(const SceneChange& change) {
  // The scene is there but still covered: what listeners to SceneLoaded set up now isn't seen
  // until Focus uncovers it.
  auto type = GetSceneType(change.sceneName);
  IsMapLoaded = type == SceneType::Map;
  SceneLoaded.Raise(type);
  if (type == SceneType::Level) ActivateSceneStatics(false);
  if (type == SceneType::Level || type == SceneType::MiniGame) GreyNormalizeSelectedObjects();
  if (type == SceneType::Map) ArriveOnMap(change);
  if (type == SceneType::MainMenu) DisableAllStatics();
}

void SceneManagement::ArriveOnMap(const SceneChange& change) {
  isGonnaStartFromFirstLevel = false;
  ActivateSceneStatics(true);
  if (StaticPlayerPref::LastOpenedLevel() == 5) PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::firstSession, 1);
  SceneSlots::MapOpened.Raise(change.previousScene, change.mapChange);
  int won = StaticPlayerPref::LastOpenedLevel();
  bool isNewest = StaticPlayerPref::CurrentLevel() == won && won < GetLatestReleasedLevel();
  // The move to a new page needs a win, the last opened level as the current one, newer levels
  // released, and a page above this one. If that level lies on page 3 while page 2 is shown, both
  // flags are set and the buttons stay locked for the move.
  if (change.isFromWin && isNewest && GetMapPage(won) > CurrentMapSceneIndex) {
    isGonnaMoveOutToNewMap = isGonnaMoveInToNewMap = true;
    AllowMapNavigation(false);
  }
}

// Uncovers first and sets the state next, so listeners to SceneFocused find isSceneFocused and the
// highest page up to date.
Routine SceneManagement::Focus(std::string sceneName) {
  LogStep("loading scene closing");
  co_await Seconds(0.1f);
  co_await Uncover();
  IsMapLoaded = IsMapName(sceneName);  // a request that came too late has cleared it
  MaxMapSceneIndex = GetLastOpenedMapPage();
  isSceneFocused = true;
  SceneFocused.Raise(GetSceneType(sceneName));
}

Routine SceneManagement::Uncover() {
  if (auto image = LoadingImage()) image->ScaleReverseIfVisible(0.5f, 0);
  if (auto fade = MainMenuFadeOut::Instance) fade->FadeClearIfVisible(Ease::InCubic);
  co_await EndOfFrame();
  if (auto image = LoadingImage()) image->ResetScale();
  // From here on another change may load, even though the loading screens are still closing.
  isLoadingNextScene = loadingImageActive = false;
  LogStep("close loading core started");
  // Not waited for, so SceneFocused can be raised while IsLoadingScreensActive is still true.
  Run(CloseLoading());
}
