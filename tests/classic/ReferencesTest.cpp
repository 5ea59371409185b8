#include "classic/PrefabReferencesManager.h"
#include "engine/Test.h"

TEST(ClassicReferences, FindByTheNamesOfBalls) {
  TestWorld world;
  world.Define("test/Water", R"({ "name": "Water" })");
  world.Define("test/Rocket", R"({ "name": "Rocket" })");
  auto references = world.Load<PrefabReferencesManager>(R"({ "PrefabReferencesManager": {
    "SpecialBallPrefabs": ["test/Rocket", "", "", "", "", "", "", "", "test/Rocket"],
    "MissionBallPrefabs": ["", "", "", "", "", "", "", "", "test/Water"],
    "DiscoBallSprites": ["special_disco_red", "special_disco_blue", "special_disco_pink"],
    "missionCollectScriptableObjs": [
      { "AmountToDestroy": 3, "Sprites": ["ball_rock_1", "ball_rock_2", "ball_rock_3"], "InOutSprite": "ball_boulder" },
      { "AmountToDestroy": 1, "Sprites": ["ball_carrot"], "InOutSprite": "ball_boulder" }] } })");
  auto find = [&](BallType type, SpecialBallType special, MissionBallType mission, NormalBallType color) {
    return references->FindPrefabBasedOnBallType(type, {}, {}, special, mission, color, false).ToText();
  };
  auto water = MissionBallType::ColoredCollectWater;
  EXPECT_EQ(find(BallType::Mission, {}, water, NormalBallType::Blue), "test/Water");
  EXPECT_EQ(find(BallType::Mission, {}, water, NormalBallType::Blank), "test/Water");
  EXPECT_EQ(find(BallType::Mission, {}, water, NormalBallType::Red), "") << "the list ends before";
  EXPECT_EQ(find(BallType::Special, SpecialBallType::Rocket, {}, {}), "test/Rocket");
  EXPECT_EQ(find(BallType::Special, SpecialBallType::CrossRocket, {}, {}), "");

  auto disco = [&](NormalBallType color) {
    return references->GetSpecialBallSpriteBasedOnSpecialBallType(SpecialBallType::Disco, color).ToText();
  };
  EXPECT_EQ(disco(NormalBallType::Blue), "special_disco_blue");
  EXPECT_EQ(disco(NormalBallType::Blank), "special_disco_pink");

  auto collect = [&](int variant, bool isFlying) {
    return references->GetMissionBallSpriteBasedOnMissionBallTypeAndEnum(MissionBallType::Collect, variant, 0, isFlying)
        .ToText();
  };
  EXPECT_EQ(collect(1, false), "ball_rock_3");
  EXPECT_EQ(collect(1, true), "ball_boulder");
  EXPECT_EQ(collect(2, true), "ball_carrot");
  EXPECT_EQ(collect(0, false), "");
}
