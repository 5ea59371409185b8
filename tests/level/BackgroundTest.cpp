/*
 * Checks which landscape the gameplay background takes for a scene, a ground, a level and snow,
 * and then how a landscape is put together and moves. Background::Load comes first in both tests:
 * it defines the scene and the templates, waits for the scene and fills in rig and manager. After
 * that the tests either ask the manager for its choice or raise SceneLoaded and look at the
 * objects it has made.
 */
#include "app/scenes/SceneManagement.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/Test.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/files/ScriptableLevelLoader.h"
#include "level/view/CameraSizeManager.h"
#include "level/view/GameplayBackgroundManager.h"

struct Background : testing::Test {
  TestWorld world;
  Ref<GameplayBackgroundManager> manager;
  Ref<Object> rig;

  // The screen is half as wide as it is high, so a camera 20 high sees 10 across. The scene loads
  // in the background, and the five frames let it finish before CameraSizeManager::Instance is
  // asked for its rig.
  void Load(const char* sceneName, const char* manages) {
    world.Define(Format("scenes/{0}", sceneName), Format(R"({ "name": "{0}", "children": [{ "name": "Rig", "children": [
        { "name": "Camera", "Camera": { "Height": 20 }, "CameraSizeManager": { "rink": "Area" },
          "children": [{ "name": "Area", "Picture": { "Size": [10, 20] } }] }] }] })",
                                                         sceneName));
    world.Define("Cloud", R"({ "name": "Cloud" })");
    world.Define("Thing", R"({ "name": "Thing", "children": [{ "name": "Picture", "Picture": {} },
        { "name": "Mirrored", "at": [10, 0], "scale": [-1, 1], "Picture": {} }] })");
    Screen::SetSize({1000, 2000});
    Scenes::Load(sceneName).Forget();
    world.Frames(5);
    rig = CameraSizeManager::Instance->Rig();
    manager = world.Load<GameplayBackgroundManager>(manages);
  }
};

TEST_F(Background, IsThatOfTheMap) {
  // On Farm in the normal level scene the level number decides, and snow turns the result to
  // winter. Coast stays coast with or without snow. The mini game scene ignores the level: 41
  // gives farm there, not blossom.
  const struct {
    const char *scene, *ground;
    int level;
    bool hasSnow;
    const char* landscape;
  } cases[] = {
      {"LevelCommon", "Farm", 40, false, "farm"},     {"LevelCommon", "Farm", 41, false, "blossom"},
      {"LevelCommon", "Farm", 100, false, "farm"},  // of the lake there is nothing yet
      {"LevelCommon", "Farm", 161, false, "winter"},  {"LevelCommon", "Farm", 9994, false, "farm"},
      {"LevelCommon", "Coast", 41, false, "coast"},   {"LevelCommon", "Coast", 41, true, "coast"},
      {"LevelCommon", "Farm", 41, true, "winter"},    {"MiniGameCommon", "Farm", 41, false, "farm"},
      {"MiniGameCommon", "Farm", 41, true, "winter"},
  };
  for (auto& c : cases) {
    Load(c.scene, R"({ "use": "level/hud/Backgrounds" })");
    auto file = std::make_shared<ScriptableLevel>();
    file->simplifiedTerrains.emplace_back().TerrainType = c.ground;
    // Both handlers refer to the file and the case of this round. Their owner, the manager, is
    // destroyed before the round ends, and the next Load makes a new one.
    ScriptableLevelLoader::StartedLevel.Add(manager.Get(), [&] { return file; });
    GameplayBackgroundManager::HasMapSnow.Add(manager.Get(), [&] { return c.hasSnow; });
    StaticPlayerPref::SetCurrentLevel(c.level);
    EXPECT_EQ(manager->ChooseLandscape(), c.landscape)
        << c.scene << " " << c.ground << " " << c.level << " " << c.hasSnow;
    manager->object->DestroyNow();
  }
}

TEST_F(Background, IsPutTogetherByChanceAndFollowsTheCameraByItsDepth) {
  Load("LevelCommon", R"({ "GameplayBackgroundManager": {
      "ParallaxLayerDifference": 0.25, "CloudMoveSpeedRandomization": 0, "CloudMoveSpeed": 1,
      "Landscapes": { "farm": {
        "BackgroundLayer0": [{ "Template": "Thing", "At": [2, 1], "Color": "#FF0000" }],
        "BackgroundLayer1": [{ "Template": "Cloud" }, { "Template": "Cloud" }],
        "BackgroundLayer3": [{ "Template": "Thing" }] } } } })");
  // Indexed by how many clouds a landscape has. Layer 1 offers two, so the counts are 0, 1 or 2.
  int clouds[3]{}, things = 0;
  for (int i = 0; i < 200; ++i) {
    SceneManagement::SceneLoaded.Raise(SceneType::Level);
    auto& all = manager->BackgroundObjectsReferences;
    int count = int(std::ranges::count(all, "Cloud", [](auto& each) { return each->Name; }));
    ++clouds[count];
    // The one taken off is the Thing of layer 0, which is there in each round. What is left is the
    // Thing of layer 3, which comes about every other time.
    things += int(all.size()) - count - 1;
  }
  EXPECT_EQ(clouds[0], 0);
  // With even chances 200 rounds give 100, spread by about 7, so a tolerance of 40 hardly ever
  // fails by bad luck.
  for (int often : {clouds[1], clouds[2], things}) EXPECT_NEAR(often, 100, 40);

  auto land = manager->BackgroundObjectsReferences[0], cloud = manager->BackgroundObjectsReferences[1];
  EXPECT_EQ(land->Child("Picture")->LocalPosition(), Vector2(2, 1));
  // The place [2, 1] is added to each picture, but along x it counts backwards for the mirrored
  // one: 10 - 2 = 8.
  EXPECT_EQ(land->Child("Mirrored")->LocalPosition(), Vector2(8, 1));
  EXPECT_EQ(land->Child("Mirrored")->Get<Picture>()->Color, Color(1, 0, 0, 1));
  float start = rig->Position().y;
  rig->SetPosition({0, start + 10});
  world.Frames(1);
  EXPECT_NEAR(land->Position().y, start + 10, 0.01f);
  // The land in layer 0 goes the whole 10 with the camera. The cloud, one layer further, goes 10 /
  // 1.25 = 8.
  EXPECT_NEAR(cloud->Position().y, start + 8, 0.01f);

  // A cloud comes back from the other side: the screen is 10 wide, and as much again is beside it.
  float least = 0, most = 0;
  // At a speed of 1 the cloud travels 25, more than the 20 from one side to the other, so it
  // reaches both ends. It is looked at once a second, hence the tolerance of just over 1.
  for (int i = 0; i < 25; ++i) {
    world.Play(1);
    least = std::min(least, cloud->Position().x);
    most = std::max(most, cloud->Position().x);
  }
  EXPECT_NEAR(least, -10, 1.1f);
  EXPECT_NEAR(most, 10, 1.1f);
}
