/*
 * Loads, stacks and unloads scenes and compares the log with the expected order of events. A scene
 * is itself an object and the parent of what lies in it. Resident logs its hooks, Mayor and Moon
 * show how singletons behave when scenes change, and the fixture's two listeners log when a scene
 * becomes active and when it has loaded.
 */
#include "engine/Scenes.h"
#include "engine/Test.h"

class Resident : public Component {  // writes down what happens to it
 public:
  std::string Name;
  void OnAwake() override { Log::Info("{0} awake", Name); }
  void OnEnabled() override { Log::Info("{0} enabled", Name); }
  void OnStart() override { Log::Info("{0} start", Name); }
  // Counted so that the Loaded handler can tell how many frames the scene had before it was
  // reported.
  void OnUpdate() override { ++Updates; }
  void OnDisabled() override { Log::Info("{0} disabled", Name); }
  int Updates = 0;
};
DESCRIBE(Resident, Name, Updates)

class Mayor : public SceneSingleton<Mayor> {
 public:
  void OnAwake() override { Log::Info("mayor of {0}", object->Parent()->Name); }
};
DESCRIBE(Mayor)
class Moon : public LastingSingleton<Moon> {};
DESCRIBE(Moon)

struct ScenesTest : testing::Test {
  ScenesTest() {
    world.Define("scenes/Map", R"({ "children": [{ "name": "Map house", "Resident": { "Name": "map" }, "Mayor": {} },
                                                  { "name": "Sky", "Moon": {} }] })");
    world.Define("scenes/Level", R"({ "children": [{ "Resident": { "Name": "level" }, "Mayor": {} }] })");
    Scenes::Loaded.Add(&events, [](Ref<Object> scene) {
      auto resident = scene->GetInChildren<Resident>();
      Log::Info("{0} loaded after {1} updates", scene->Name, resident->Updates);
    });
    Scenes::ActiveChanged.Add(&events, [](Ref<Object>, Ref<Object> now) { Log::Info("in {0}", now->Name); });
  }
  // Plays a fixed five frames and gives null if the load isn't done by then.
  Ref<Object> Load(std::string address, bool onTop = false) {
    auto loading = Scenes::Load(address, onTop);
    world.Frames(5);
    return loading.IsDone() ? loading.Result() : nullptr;
  }
  TestWorld world;
  // Owns the handlers added to the static events. Declared after world, it is destroyed first, so
  // the handlers are gone before the world comes down.
  struct Listener : Entity {
  } events;
};

TEST_F(ScenesTest, ALevelLiesOnTheSleepingMap) {
  auto map = Load("Map");
  EXPECT_EQ(world.News(), "in Map\nmap awake\nmayor of Map\nmap enabled\nmap start\nMap loaded after 1 updates\n");
  auto house = Scenes::Find("Map house");

  house->SetActive(false);
  auto level = Load("Level", true);
  EXPECT_EQ(Scenes::Count(), 2);
  EXPECT_EQ(Scenes::Active(), map) << "the game says when the level becomes active";
  Scenes::SetActive(level);
  EXPECT_EQ(Object::Create("Ball")->Parent(), level);
  world.News();

  auto unloading = Scenes::Unload(level);
  // Takes effect at once, while the unloading asked for before it happens in a frame. So the map
  // is enabled before the level is disabled.
  house->SetActive(true);
  world.Frames(2);
  EXPECT_TRUE(unloading.IsDone());
  EXPECT_FALSE(level);
  EXPECT_EQ(Scenes::Active(), map);
  EXPECT_EQ(world.News(), "map enabled\nlevel disabled\nin Map\n") << "woken again, not started again";
}

TEST_F(ScenesTest, TheOldOneMakesRoomBeforeTheNewOneWakes) {
  Load("Map");
  auto moon = Moon::Instance;
  world.News();
  // The old scene is disabled before the new one wakes, which leaves the place of the Mayor free
  // for the new one.
  auto level = Load("Level");
  EXPECT_EQ(world.News(),
            "map disabled\nin Level\nlevel awake\nmayor of Level\nlevel enabled\nlevel start\n"
            "Level loaded after 1 updates\n");
  EXPECT_EQ(Mayor::Instance->object->Parent(), level);
  auto next = Load("Level");
  EXPECT_FALSE(level);
  EXPECT_EQ(Mayor::Instance->object->Parent(), next);

  Load("Map");
  EXPECT_TRUE(moon) << "outlives scenes";
  EXPECT_EQ(Moon::Instance, moon);
  EXPECT_EQ(Scenes::FindAll<Moon>().size(), 1u) << "the second one's object went";
  EXPECT_EQ(Scenes::Count(), 1);
}

TEST_F(ScenesTest, OneLoadsAfterAnotherAndAFailureBlocksNone) {
  // The failed load stays in its own task, and the one queued behind it still gets its turn.
  auto missing = Scenes::Load("Nowhere");
  auto map = Scenes::Load("Map");
  EXPECT_LT(Scenes::Progress(), 1);
  world.Frames(10);
  EXPECT_TRUE(missing.HasFailed());
  EXPECT_EQ(map.Result()->Name, "Map");
  EXPECT_EQ(Scenes::Progress(), 1);
  EXPECT_THROW(missing.Result(), std::runtime_error);
}
