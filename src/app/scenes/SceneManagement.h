// The way from one scene to the next: start-up, the pages of the map, levels over the map, and the loading screens that
// cover each change. Whatever changes the scene does it by LoadScene.
//
//   SceneChange change("Level57");
//   change.openLoadingScreen = change.additive = true;
//   SceneManagement::Instance->LoadScene(change);
#pragma once
#include "engine/Component.h"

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

class SceneManagement : public LastingSingleton<SceneManagement> {
 public:
  // Each change raises these three, in this order. `Loading` tells the scene that was asked for, the others the one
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
  static SceneType GetSceneType(std::string_view sceneName);

  // --- changes. They run on this manager, whoever asks.
  Running LoadScene(SceneChange change);
  Running ReloadMap();
  void DisplayNoInternetPopup();
  void RegisterLevelDownloadHandler(bool openLoadingScreen);  // the map opens after the next download

  bool IsPreviousSceneLevel = false;  // the last change began in a level
  bool IsMapLoaded = false;           // after a change to the map, until the next change
  bool isSceneFocused = false;        // no change is going on
  bool loadingImageActive = false;    // from the beginning of a change until its loading screen closes
  bool IsLoadingScreensActive = false;

  // --- the map
  std::string CurrentMapSceneName;  // the page to come back to
  int CurrentMapSceneIndex = 0;
  int MaxMapSceneIndex = 0;  // the page of the last opened level

  // --- the level
  bool IsChampionLevel = false;  // one of the champions league is played
  int CrownControl = 0;          // levels won in a row
};
