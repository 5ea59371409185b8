/*
 * Plays map turns that only write their name when they begin and a full stop when they end, so
 * that one string shows which ran, in what order and whether they got to their end. That string is
 * static and outlives each world, so the fixture clears it and Taken empties it between steps.
 * Each test loads its turns from JSON, calls Begin with a kind of visit, lets the clock run and
 * reads the string.
 */
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Input.h"
#include "engine/Test.h"
#include "map/turns/MapTurns.h"

// Notes when it begins and ends.
struct NotedTurn : MapTurn {
  static inline std::string notes;
  bool Fails = false, Ends = false;
  std::string GoesOnWith;
  // A turn that throws leaves its name without the full stop. End and GoOnWith come before the
  // wait, and the turn still runs to its full stop: they decide only what follows it.
  Routine Take() override {
    notes += object->Name;
    if (Fails) throw std::runtime_error("a turn fails");
    if (Ends) MapTurns::Instance->End();
    if (!GoesOnWith.empty()) MapTurns::Instance->GoOnWith(GoesOnWith);
    co_await Seconds(1);
    notes += ". ";
  }
};
DESCRIBE(NotedTurn, Fails, Ends, GoesOnWith)

struct MapTurnsOf : testing::Test {
  TestWorld world;
  MapTurnsOf() { NotedTurn::notes.clear(); }
  Ref<MapTurns> Load(std::string_view turns) {
    return world.Load<MapTurns>(Format(R"({ "MapTurns": {}, "children": [{0}] })", turns));
  }
  std::string Taken() { return std::exchange(NotedTurn::notes, ""); }
};

TEST_F(MapTurnsOf, ComeOneAfterAnotherAndOnlyWhenTheyAreDue) {
  auto turns = Load(R"(
    { "name": "event", "NotedTurn": {} },
    { "name": "pass", "NotedTurn": { "Visits": ["Start", "NewLevel"] } },
    { "name": "coins", "NotedTurn": { "Visits": ["Start", "NewLevel", "MiniGame", "OtherLevel"] } },
    { "name": "off", "active": false, "NotedTurn": {} })");
  struct Case {
    MapVisit visit;
    const char* taken;
  } cases[] = {
      {MapVisit::Start, "event. pass. coins. "},
      {MapVisit::NewLevel, "event. pass. coins. "},
      {MapVisit::MiniGame, "event. coins. "},
      {MapVisit::OtherLevel, "coins. "},
  };
  // Begin is called four times on the same turns, so each round has to start anew. "event" names
  // no visits: its default takes in the first three kinds but not OtherLevel.
  for (auto& c : cases) {
    turns->Begin(c.visit);
    world.Play(0.2f);
    EXPECT_TRUE(turns->StopsLevels());
    world.Play(4);
    EXPECT_EQ(Taken(), c.taken);
    EXPECT_FALSE(turns->StopsLevels());
  }
}

TEST_F(MapTurnsOf, CanFailAloneHandOverAndEnd) {
  auto turns = Load(R"(
    { "name": "broken", "NotedTurn": { "Fails": true } },
    { "name": "wheel", "NotedTurn": { "GoesOnWith": "walk" } },
    { "name": "chest", "NotedTurn": {} },
    { "name": "walk", "NotedTurn": { "Ends": true } },
    { "name": "window", "NotedTurn": {} })");
  turns->Begin(MapVisit::NewLevel);
  world.Play(5);
  // "broken" stops at its name without holding up "wheel", which hands over to "walk" past
  // "chest". "walk" then ends the round before "window".
  EXPECT_EQ(Taken(), "brokenwheel. walk. ");
  EXPECT_NE(world.Log().find("a turn fails"), std::string::npos);
}

TEST_F(MapTurnsOf, WaitForWindowsThatOthersOpen) {
  auto root = world.Load(R"({ "Camera": {}, "WindowManager": {}, "GameUIManager": {},
    "children": [{ "name": "Popup", "active": false, "PopupEnums": { "OpenMap": true } }] })");
  auto turns = Load(R"(
    { "name": "loud", "NotedTurn": { "BeginsInQuiet": false } },
    { "name": "walk", "NotedTurn": { "Stops": "AllButtons" } })");
  auto& windows = *WindowManager::Instance;
  auto popup = root->Child("Popup");
  windows.OpenWindow(popup, WindowOpenOrders::NormalPriority);
  turns->Begin(MapVisit::NewLevel);
  // Time enough for both turns, but "walk" keeps the default of BeginsInQuiet and so waits for the
  // popup to close.
  world.Play(3);
  EXPECT_EQ(Taken(), "loud. ");
  EXPECT_FALSE(turns->StopsLevels()) << "whoever waits holds up nobody";
  windows.CloseWindow(popup);
  // Long enough for "walk" to begin, too short for its second to pass. The four short steps below
  // add only 0.3 s, so it is still under way at the last check.
  world.Play(0.7f);
  EXPECT_EQ(Taken(), "walk");
  EXPECT_FALSE(Pointer::IsEnabled());
  windows.OpenWindow(popup, WindowOpenOrders::NormalPriority);
  world.Play(0.1f);
  EXPECT_TRUE(Pointer::IsEnabled()) << "a window takes taps, whoever opened it";
  windows.CloseWindow(popup);
  world.Play(0.1f);
  EXPECT_FALSE(Pointer::IsEnabled());
  windows.ScrollRectCanvasIndex = StorePage;
  world.Play(0.05f);
  EXPECT_TRUE(Pointer::IsEnabled()) << "there is a way back from the store";
  windows.ScrollRectCanvasIndex = MapPage;
  world.Play(0.05f);
  turns->object->SetActive(false);
  EXPECT_TRUE(Pointer::IsEnabled()) << "a level was opened";
}

TEST_F(MapTurnsOf, EndWhenThePlayerLeavesTheMap) {
  auto scenes = world.Load<SceneManagement>(R"({ "SceneManagement": {} })");
  auto turns = Load(R"(
    { "name": "wheel", "NotedTurn": { "BeginsInQuiet": false } },
    { "name": "coins", "NotedTurn": { "BeginsInQuiet": false } })");
  turns->Begin(MapVisit::NewLevel);
  world.Play(0.5f);
  scenes->loadingImageActive = true;
  world.Play(3);
  // "wheel" had begun and finishes, but "coins" doesn't follow behind the loading image. Nor does
  // the round go on when the object is switched off and on again.
  EXPECT_EQ(Taken(), "wheel. ");
  turns->object->SetActive(false);
  scenes->loadingImageActive = false;
  turns->object->SetActive(true);
  world.Play(3);
  EXPECT_EQ(Taken(), "");
}
