/*
 * Runs whole changes of scene on small scenes defined in place and compares the events they raise
 * with an expected text. Loading, loaded and focused events and the call for the internet notice
 * are written into one string, which News() hands out and empties, so each check covers what came
 * since the last one. The manager is part of the MainMenu scene, so that scene has to be loaded
 * before Manager() is used. Requests only begin a change; the world has to be played for it to
 * finish.
 */
#include "app/scenes/SceneManagement.h"
#include "app/scenes/SceneSlots.h"
#include "engine/Interface.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "platform/StandIn.h"
#include "platform/connectivity/Connectivity.h"
#include "platform/remote/RemoteConfig.h"

// Both pages are built from the same text, so a difference in their buttons can only come from the
// manager.
static const char* mapPage = R"({ "children": [
  { "name": "Map Camera", "Camera": {} },
  { "name": "MapContent", "children": [
    { "name": "PreviousMap", "children": [{ "name": "Post" }, { "name": "Down", "Button": {} }] },
    { "name": "NextMap", "children": [{ "name": "Post" }, { "name": "Up", "Button": {} }] } ] } ] })";

struct SceneFlow : testing::Test {
  SceneFlow() {
    world.Define("scenes/MainMenu", R"({ "children": [{ "name": "Managers", "SceneManagement": {} }] })");
    world.Define("scenes/Map0", mapPage);
    world.Define("scenes/Map1", mapPage);
    world.Define("scenes/LevelCommon", R"({ "children": [{ "name": "Field" }, { "Camera": {} }] })");
    world.Define("scenes/MiniGameCommon", R"({ "children": [{ "name": "Field" }] })");
    SceneManagement::SceneLoading.Add(&owner, [this](SceneType type) { Tell("loading", type); });
    SceneManagement::SceneLoaded.Add(&owner, [this](SceneType type) { Tell("loaded", type); });
    SceneManagement::SceneFocused.Add(&owner, [this](SceneType type) { Tell("focused", type); });
    SceneSlots::OpenNoInternet.Add(&owner, [this] { told += "no internet\n"; });
  }
  void Tell(const char* what, SceneType type) { told += Format("{0} {1}\n", what, NameOf(type)); }
  std::string News() { return std::exchange(told, ""); }

  // A loadFirstLevel of 1 makes the start lead to the map instead of the question for consent, and
  // level 30 belongs to Map0. The events of the start are thrown away at the end.
  void StartOnMap(int lastOpenedLevel = 30) {
    loadFirstLevel = 1;
    StaticPlayerPref::SetLastOpenedLevel(lastOpenedLevel);
    Scenes::Load("MainMenu").Forget();
    world.Play(2);
    News();
  }
  SceneManagement& Manager() { return *SceneManagement::Instance; }
  // A name such as "Level57" is no defined scene: levels are all played in LevelCommon, which is
  // what CurrentSceneName() then reports.
  void Open(std::string name, bool additive, std::string previousScene = "") {
    SceneChange change(name);
    change.additive = additive;
    change.previousScene = previousScene;
    Manager().LoadScene(change);
  }

  TestWorld world;
  struct Owner : Entity {
  } owner;
  std::string told;
};

TEST_F(SceneFlow, TheFirstStartAsksForConsentWhateverTheDownloadDoes) {
  int asked = 0;
  SceneSlots::DownloadLevels.Add(&owner, [] { Log::Info("downloading"); });
  SceneSlots::OpenConsent.Add(&owner, [&] { ++asked; });
  Scenes::Load("MainMenu").Forget();
  world.Play(1);
  EXPECT_EQ(asked, 0);
  // Two reports, a failed one and then a good one, must lead to one question in all.
  // loadFirstLevel stays 0 until the first level has been started.
  SceneSlots::LevelDownloadComplete.Raise(false);
  SceneSlots::LevelDownloadComplete.Raise(true);
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(loadFirstLevel, 0);

  Manager().StartFirstLevel();
  world.Play(1);
  EXPECT_EQ(News(), "loading Level\nloaded Level\nfocused Level\n");
  EXPECT_EQ(loadFirstLevel, 1);
  EXPECT_EQ(SceneManagement::CurrentSceneName(), "LevelCommon");
}

TEST_F(SceneFlow, ALaterStartOpensThePageOfTheLastLevel) {
  int released = 400;
  SceneSlots::LatestReleasedLevel.Add(&owner, [&] { return released; });
  // A page holds 200 levels: 199 / 200 gives page 0, 200 / 200 gives page 1. Level 450 would lie
  // on page 2, but with 390 released it ends on Map1. So does 400 of 400, which opens no page of
  // its own.
  const struct {
    int lastOpened, released;
    const char* page;
  } cases[]{{0, 400, "Map0"}, {199, 400, "Map0"}, {200, 400, "Map1"}, {450, 390, "Map1"}, {400, 400, "Map1"}};
  for (auto& c : cases) {
    released = c.released;
    StartOnMap(c.lastOpened);
    EXPECT_EQ(SceneManagement::CurrentSceneName(), c.page) << c.lastOpened;
    EXPECT_EQ("Map" + world.Read("SceneManagement.MaxMapSceneIndex"), c.page);
    // The next row loads MainMenu with a new manager, so the old one has to be gone at once.
    Manager().object->DestroyNow();
  }
}

TEST_F(SceneFlow, ALevelIsPlayedOverTheMapAndLeavesItAsItWas) {
  StartOnMap();
  // Kept to prove later that the map was hidden and shown again, not loaded anew.
  auto map = Scenes::Find("MapContent");
  ASSERT_TRUE(map);
  Open("Level57", true);
  world.Play(1);
  EXPECT_EQ(News(), "loading Level\nloaded Level\nfocused Level\n");
  EXPECT_EQ(SceneManagement::CurrentSceneName(), "LevelCommon");
  EXPECT_FALSE(map->IsActive());
  EXPECT_FALSE(Scenes::Find("Map Camera")->IsActive());

  auto field = Scenes::Find("Field");
  // The level replaces itself: the old field is destroyed, while the count of 2 stands for the
  // hidden map and the new level.
  Open("Level57", true, "Level57");  // once more
  world.Play(1);
  EXPECT_FALSE(field) << "a new one";
  EXPECT_EQ(Scenes::Count(), 2);
  EXPECT_FALSE(Scenes::Find("Map Camera")->IsActive());
  News();

  Open("Map0", false, "Level57");
  world.Play(1);
  EXPECT_EQ(News(), "loading Map\nloaded Map\nfocused Map\n");
  EXPECT_TRUE(map && map->IsActive()) << "the same one, not another";
  EXPECT_EQ(Scenes::Count(), 1);
  EXPECT_TRUE(Manager().IsMapLoaded && Manager().IsPreviousSceneLevel);
}

TEST_F(SceneFlow, ALevelWithoutAMapBelowCanBePlayedAgain) {
  StartOnMap();
  Open("Level1", false);
  world.Play(1);
  auto field = Scenes::Find("Field");
  // Here the level is the only scene, since it was opened without additive. It still has to be
  // replaced by a new one, with no map to fall back on.
  Open("Level1", true, "Level1");
  world.Play(1);
  EXPECT_FALSE(field);
  EXPECT_TRUE(Scenes::Find("Field"));
  EXPECT_EQ(Scenes::Count(), 1);
  EXPECT_TRUE(Manager().isSceneFocused);
}

TEST_F(SceneFlow, ASecondRequestDuringALoadIsDropped) {
  StartOnMap();
  world.News();
  Open("Level5", true);
  Open("Map0", false);
  world.Play(1);
  EXPECT_NE(world.News().find("SceneManager is already loading a scene..."), std::string::npos);
  // The dropped request has already raised its loading event, so a listener can hear loading
  // without a loaded that belongs to it.
  EXPECT_EQ(News(), "loading Level\nloading Map\nloaded Level\nfocused Level\n");
  EXPECT_FALSE(Manager().loadingImageActive || Manager().IsMapLoaded);
}

TEST_F(SceneFlow, ALevelThatCannotBeLoadedLeadsBackToTheMap) {
  StartOnMap();
  // Destroying the scene as soon as it arrives makes the load fail. No loaded event comes for the
  // level, and the notice follows after the map has its focus.
  Scenes::Loaded.Add(&owner, [](Ref<Object> scene) {
    if (scene->Name == "LevelCommon") scene->DestroyNow();
  });
  Open("Level5", true);
  world.Play(2);
  EXPECT_EQ(News(), "loading Level\nloading Map\nloaded Map\nfocused Map\nno internet\n");
  EXPECT_TRUE(Scenes::Find("MapContent")->IsActiveInTree());
}

TEST_F(SceneFlow, NewLevelsThatComeLateInterruptNoOther) {
  StartOnMap();
  Open("Level5", true);
  world.Play(1);
  News();
  for (bool isSuccessful : {true, false}) {
    // Registered anew for each report. During a level neither a good nor a failed download may
    // start a change; on the map, further down, a good one reloads the page.
    Manager().RegisterLevelDownloadHandler(true);
    SceneSlots::LevelDownloadComplete.Raise(isSuccessful);
    world.Play(1);
    EXPECT_EQ(News(), "");
  }
  Open("Map0", false, "Level5");
  world.Play(1);
  News();
  Manager().RegisterLevelDownloadHandler(true);
  SceneSlots::LevelDownloadComplete.Raise(true);
  world.Play(1);
  EXPECT_EQ(News(), "loading Map\nloaded Map\nfocused Map\n");
}

TEST_F(SceneFlow, RemoteConfigurationIsAwaitedForFiveSeconds) {
  StartOnMap();
  // The answer would take 60 s, so the limit decides: nothing is loaded after 4.9 s, and the map
  // is there after 5.9 s.
  dynamic_cast<StandIn&>(*RemoteConfig::Instance).Delay = 60;
  world.Load(R"({ "FireEventAndRemoteManager": {} })");
  Manager().ReloadMap();
  world.Play(4.9f);
  EXPECT_EQ(News(), "loading Map\n");
  world.Play(1);
  EXPECT_EQ(News(), "loaded Map\nfocused Map\n");
  // The delay is still 60 s, but offline the wait is skipped and the map loads within a second.
  dynamic_cast<StandIn&>(*Connectivity::Instance).IsOffline = true;
  Manager().ReloadMap();
  world.Play(1);
  EXPECT_EQ(News(), "loading Map\nloaded Map\nfocused Map\n") << "nothing can come";
}

TEST_F(SceneFlow, ThePagesOfTheMapAreTurned) {
  StartOnMap();
  EXPECT_TRUE(Scenes::Find("Up")->IsActive());
  EXPECT_FALSE(Scenes::Find("Down")->IsActive()) << "there is no page below the first";
  Manager().ChangeMapToDown(false);
  EXPECT_EQ(Manager().CurrentMapSceneIndex, 0);

  bool isOnDevice = false;
  SceneSlots::IsMapPageOnDevice.Add(&owner, [&](int) { return isOnDevice; });
  Manager().ChangeMapToUp(false);
  // A page that isn't on the device is refused with the notice, and the current page stays.
  EXPECT_EQ(News(), "no internet\n");
  EXPECT_EQ(Manager().CurrentMapSceneName, "Map0");

  isOnDevice = true;
  Manager().ChangeMapToUp(false);
  // The button is locked within the call itself, before any time passes, so it can't be pressed
  // again during the turn.
  EXPECT_FALSE(Scenes::Find("Up")->Get<Button>()->IsUsable);
  world.Play(2);
  EXPECT_EQ(SceneManagement::CurrentSceneName(), "Map1");
  EXPECT_TRUE(Manager().isMovedFromLowerToUpper);
  EXPECT_FALSE(Scenes::Find("Up")->IsActive());
  EXPECT_TRUE(Scenes::Find("Down")->IsActive());
  Manager().ChangeMapToDown(true);
  world.Play(2);
  EXPECT_EQ(SceneManagement::CurrentSceneName(), "Map0");
  // Turning down also clears the flag that the turn up had set; the two never hold together here.
  EXPECT_TRUE(Manager().isMovedFromUpperToLower && !Manager().isMovedFromLowerToUpper);
}

TEST_F(SceneFlow, TheCameraDrawsBackAndReturns) {
  StartOnMap();
  Open("Level5", true);
  world.Play(1);
  auto camera = Scenes::Active()->GetInChildren<Camera>();
  float height = camera->Height;
  Manager().StartZoomCamera(5, false);
  world.Play(5);
  EXPECT_EQ(camera->Height, height + 6);
  world.News();
  // The camera is already out, so this is refused with a message. If it added another 6, the
  // return below would miss the old height.
  Manager().StartZoomCamera(5, false);
  EXPECT_NE(world.News().find("zoom problem!!!"), std::string::npos);
  Manager().StartZoomCamera(5, true);
  world.Play(5);
  EXPECT_EQ(camera->Height, height);
  EXPECT_EQ(Manager().ZoomInOut, 0);
}

TEST_F(SceneFlow, GreyLiesOverEachColourAndLeaves) {
  StartOnMap();
  Open("Level5", true);
  world.Play(1);
  auto backgrounds = world.Load(R"({ "name": "Backgrounds", "children": [{ "Picture": { "Color": "#00FF00" } }] })");
  auto picture = backgrounds->GetInChildren<Picture>();
  Color own = picture->Color;
  Manager().GreySelectedOutObjects();
  // Greying twice must darken once: green goes from 1 to 0.5, not to 0.25, and the own colour can
  // still be restored.
  Manager().GreySelectedOutObjects();
  EXPECT_EQ(picture->Color, (Color{0, 0.5f, 0, 1}));
  Manager().GreyNormalizeSelectedObjects();
  EXPECT_EQ(picture->Color, own);
}
