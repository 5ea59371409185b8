// The way from one scene to the next: start-up, the pages of the map, levels over the map, and the loading screens that
// cover each change. Whatever changes the scene does it by LoadScene.
//
//   SceneChange change("Level57");
//   change.openLoadingScreen = change.additive = true;
//   SceneManagement::Instance->LoadScene(change);
#pragma once
#include "engine/Drawing.h"
#include "engine/Storage.h"

class ImageScaler;

enum class SceneType { MainMenu, Map, Level, MiniGame };

enum class LoadingTypes { Blank, MainMenuToMap, MainMenuToGame, GameToGame, GameToMap, MapToGame, MapToMap };
struct LoadingScene {
  Ref<Object> loadingObject;  // its TweenSequence opens it with sequence 0 and closes it with 1, equally long
  LoadingTypes loadingType = LoadingTypes::Blank;
};

struct SceneChange {
  explicit SceneChange(std::string sceneName = {}) : sceneName(std::move(sceneName)) {}
  std::string sceneName;  // "Map0", "Level57" (any level opens LevelCommon), "MiniGameCommon", "MainMenu"
  int waitPreLoad = 0;    // seconds before the load, unless it waits for remote configuration
  int waitSeconds = 0;    // that the loading screen is there at least
  bool openLoadingScreen = false;
  bool checkFirebase = false;  // waits for remote configuration, at most 5 s
  bool additive = false;       // on top of what is loaded: a level over the map
  std::string previousScene;   // the level that is left, where the map waits below it
  bool mapChange = false;      // turns to another page of the map
  bool isFromWin = false;      // back to the map after a won level
  Running loadingWaitCor;      // is awaited in place of a loading screen
};

inline Stored<int> loadFirstLevel{"loadFirstLevel"};  // 1 once the first start is over

class SceneManagement : public LastingSingleton<SceneManagement> {
 public:
  // Each change raises these three, in this order. The first tells the scene that was asked for, the others the one
  // that came.
  static inline Event<void(SceneType)> SceneLoading;
  static inline Event<void(SceneType)> SceneLoaded;   // under the loading screen
  static inline Event<void(SceneType)> SceneFocused;  // the player sees it

  // --- where the player is
  static std::string CurrentSceneName();
  static bool IsCurrentSceneMap();
  static bool IsCurrentSceneLevel();
  static bool IsCurrentSceneMiniGame();
  static bool IsCurrentSceneLevelCommon();
  static bool IsCurrentSceneMiniGameCommon();
  static bool IsCurrentSceneMainMenu();
  static bool IsSceneLevel(std::string_view sceneName);
  static bool IsInChampionLevel() { return Instance && Instance->IsChampionLevel; }
  static std::string PlayedLevelText();  // "LEVEL 13", or "Stage 6" in the champions league
  static bool IsSceneChanging() { return Instance && Instance->loadingImageActive; }
  static SceneType GetSceneType(std::string_view sceneName);
  static int GetMapPage(int level);  // the one that shows the level after it; Map0 begins with level 1

  // --- changes. They run on this manager, whoever asks.
  Running LoadScene(SceneChange change);
  Running ReloadMap();
  void StartFirstLevel();  // the player has given consent
  void DisplayNoInternetPopup();
  void RegisterLevelDownloadHandler(bool openLoadingScreen);  // the map opens after the next download

  std::vector<std::string> AllScenesNamesInBuild;
  bool IsPreviousSceneLevel = false;  // the last change began in a level
  bool IsMapLoaded = false;           // after a change to the map, until the next change
  bool isSceneFocused = false;        // no change is going on
  bool loadingImageActive = false;    // from the beginning of a change until its loading screen closes
  bool isGonnaStartFromFirstLevel = false;

  // --- loading screens
  Routine OpenLoadingScreens(std::string activeName, std::string targetName);  // one that fits, if there is one
  Routine CloseLoading();
  void CloseLoadingScreen() { loadingImageActive = false; }
  Running StartOpenLoadingSceneAnimationWithGivenLoadingSceneAndText(LoadingScene screen, std::string text);
  Routine CloseLoadingSceneAnimation(LoadingScene screen);

  std::vector<LoadingScene> MainMenuToGameScene, GameToGameScene, GameToMapScene, MapToGameScene, MapToMapScene,
      NonTutorialGameToGameScene;
  bool IsLoadingScreensActive = false;

  // --- pages of the map
  Running ChangeMapToUp(bool toLastOpenedLevel);
  Running ChangeMapToDown(bool toLastOpenedLevel);
  void ChooseLastOpenedPage();               // for the next time that the map opens
  bool CanChangeMap(int page, bool& moved);  // and then it is under way: `moved` is set, the buttons are off
  void ResetMapMoveVariables();
  void SetMapObjects();

  std::string CurrentMapSceneName;  // to come back to
  int CurrentMapSceneIndex = 0;
  int MaxMapSceneIndex = 0;  // the page of the last opened level
  bool isMovedFromLowerToUpper = false, isMovedFromUpperToLower = false;
  bool isGonnaMoveOutToNewMap = false, isGonnaMoveInToNewMap = false;  // the last level of a page was won
  bool countNewLevelsOpeningTime = false;
  bool willShowHarvestLoadingScreenOnWin = false;
  std::vector<Ref<Object>> mapObjects;  // hidden while a level is played over the map
  Ref<Object> mapCamera;
  Ref<Object> MapChangeUpButton, MapChangeDownButton;

  // --- what lies over the map or a level
  void ActivateSceneStatics(bool isMap);
  void DisableAllStatics();
  Ref<Object> gameSceneStatics;
  std::vector<Ref<Object>> mapSceneStatics;

  // --- levels won in a row, as the crowns that they bring
  static constexpr int mostCrowns = 3;
  void SetCrowns(int count);  // and stores them
  void ResetCrown() { SetCrowns(0); }
  int CrownControl = 0;

  // --- the level
  void GreySelectedOutObjects() { Paint(greyedOutColor); }
  void GreyNormalizeSelectedObjects() { Paint(normalColor); }
  void OpenBooster();  // all but the balls goes grey, the top bar leaves
  void CloseBooster();
  static void SlideTopBar(Ref<Object> bar, bool isShown);  // from wherever it is; also what takes its place
  static constexpr float topBarSeconds = 0.2f;             // that it takes
  void StartZoomCamera(float seconds, bool zoomIn);

  std::vector<Ref<Object>> gameGreyedObjects;
  std::vector<Ref<Object>> LevelLoseDisappearingObjects;  // bars that leave a lost level: sequence 1, and 0 back
  Color greyedOutColor{0.5f, 0.5f, 0.5f, 1}, boosterColor, normalColor;
  float cameraZoomAmount = 3;            // orthographic sizes are half of what a camera shows from top to bottom
  float CameraStartOrtographicSize = 0;  // to come back to
  int ZoomInOut = 0;                     // zooms in less zooms out
  bool IsChampionLevel = false;          // one of the champions league is played
  int ChampionStage = 0;                 // as which stage, also once it is won
  bool isScriptableLevelLoaded = false;

 private:
  void OnAwake() override;
  void OnStart() override;
  void ActiveSceneChanged(Ref<Object> scene);
  void ChooseFirstScene();
  Routine ReportLevelsThere();
  void OnLevelDownloadComplete(bool isSuccessful, bool openLoadingScreen);
  void OnLevelDownloadCompleteFirstSession();
  static int GetLatestReleasedLevel();
  static int GetLastOpenedMapPage();

  Routine Change(SceneChange change);
  void BeginChange(const SceneChange& change);
  Routine Cover(SceneChange change);
  Routine WaitForRemoteConfig();
  void PrepareForMap();
  Routine LoadNextScene(SceneChange change);
  Routine ReplaceLevelOverMap(std::string sceneName);
  void ReturnToMap();
  void Activate(Ref<Object> scene);
  Routine RecoverFromFailedLoad(std::string sceneName);
  void Arrive(const SceneChange& change);
  void ArriveOnMap(const SceneChange& change);
  Routine Focus(std::string sceneName);
  Routine Uncover();

  struct Screens;
  Screens ScreensFor(SceneType from, SceneType to) const;
  Routine OpenLoadingSceneAnimation(LoadingScene screen, int sequenceToAwait);
  static void SetText(const LoadingScene& screen, std::string text);
  Routine CloseAnimated(std::vector<LoadingScene> screens);
  static Ref<ImageScaler> LoadingImage();  // before the black; none in a scene without it

  Running ChangeMap(int page, bool& moved);
  Routine TurnPage();
  bool CheckMapObjects();
  void PrepareMapNavigationButtons(Ref<Object> scene);
  void AllowMapNavigation(bool isAllowed);

  void Paint(Color color);
  void Paint(Ref<Object> object, Color color);
  Routine ZoomCamera(float seconds, bool zoomIn);

  bool isGonnaSendMainMenuWaitEvent = false;
  bool _loadMapOnlyAfterDownloadSuccess = false;
  bool _isLoadSceneSuccessful = false;
  bool isLoadingNextScene = false;  // from the load until the loading screen closes
  Ref<Object> sceneHandle;          // the one loaded last
  Connection levelDownload;
  Running zoom;
  std::vector<std::pair<Ref<Drawn>, Color>> ownColors;  // of what was painted
};
