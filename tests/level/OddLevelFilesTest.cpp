// Obstacles whose part of the level file is empty, broken or names what isn't there. The level opens and is played.
#include "OpenLevel.h"
#include "level/obstacles/LevelObjsManager.h"

// The parameter is the text put into AdditionalData, the part of the file that an obstacle reads
// by its own keys.
struct OddLevelFiles : OpenLevel, testing::WithParamInterface<const char*> {};

TEST_P(OddLevelFiles, LeaveTheLevelPlayable) {
  std::string objects;
  // All seventeen share one place and one text, so each text also reaches obstacles that know none
  // of its keys. Name and type are equal, which lets a text refer to "Lock" or "Chain" by name.
  for (auto* type : {"Lock", "UnLock", "SpecialLock", "SpecialUnLock", "Chain", "ImpenetrableChain", "Water", "Glass",
                     "ImpenetrableWall", "IronBar", "ImpenetrableIronBar", "Lid", "Scissor", "TeleportManager",
                     "WindGenerator", "Windmill", "LineCollectLine"}) {
    LevelObjSaveData data;
    data.LevelObjType = data.LevelObjName = type;
    data.Position = Vector2{4, 3};
    data.AdditionalData = GetParam();
    objects += (objects.empty() ? "" : ",") + ToJson(data);
  }
  // The two Reds touch and go with one tap; Blue has another colour and stays, so one ball is left
  // if play goes on as usual.
  Open("Red 0 0, Red 1 0, Blue -1 0", "", Format(R"(, "levelObjects": [{0}])", objects));
  Tap(0, 0);
  world.Play(5);
  EXPECT_EQ(Balls(), 1) << world.Log();
  EXPECT_EQ(State(), GameState::Play);
  for (auto& [name, levelObj] : LevelObjsManager::Instance->LevelObjsByName)
    EXPECT_TRUE(std::isfinite(levelObj->object->Position().Length())) << name;
}
// 2000000000 still fits an int, whose greatest value is 2147483647, but twice as much doesn't. As
// a float, 1e30 is finite and its square isn't, which the check of positions would show.
INSTANTIATE_TEST_SUITE_P(
    Data, OddLevelFiles,
    testing::Values("", "{}", "nonsense", R"({ "LockedObjName": "Nobody", "NeededCollectionAmount": 0 })",
                    R"({ "LockedObjName": "Lock", "FirstPositionConnectObjName": "Chain" })",
                    R"({ "SizeX": 0, "SizeY": 0, "WaterScaleX": 0, "WaterScaleY": 0, "MaxCollectAmount": 0,
                         "WindAreaSizeX": 0, "WindAreaSizeY": 0, "ChainConnectionStrengthOffset": -9,
                         "Spline": [{ "position": [0, 0] }] })",
                    R"({ "ChainLastPosition": [1e30, 0], "WaterScaleX": 30000, "WindAreaSizeX": 30000, "SizeX": 30000,
                         "MaxCollectAmount": 2000000000, "NeededCollectionAmount": 2000000000,
                         "Spline": [{ "position": [-1e30, 0] }, { "position": [30000, 0] }] })"));

TEST_F(OpenLevel, HasTheStepsOfItsSceneWhateverItsFileSays) {
  Open("Red 0 0, Red 1 0", R"(, "GameMode": "MiniGame")");
  EXPECT_EQ(State(), GameState::Play) << world.Log();
}

TEST_F(OpenLevel, IsDecoratedWithWhatTheGameHas) {
  Open(
      "Red 0 0, Red 1 0", "",
      R"(, "DecorationSaveDatas": [{ "DecorationType": "Fountain" }, { "DecorationType": "Mole", "Position": [3, -4] }])");
  auto mole = Scenes::Find("Mole");
  ASSERT_TRUE(mole);
  EXPECT_EQ(mole->Position(), Vector2(3, -4));
  auto isOut = [&] { return mole->Child("Mole")->LocalScale().x > 0.5f; };
  world.Play(1);
  EXPECT_TRUE(isOut());
  world.Play(4);
  EXPECT_FALSE(isOut());
  int times = 0;
  // The first look comes before any time has passed, when the mole has just been found hidden. The
  // other eight come 1 to 8 seconds later, and one of them has to catch it.
  for (int i = 0; i < 9; ++i, world.Play(1)) times += isOut();
  EXPECT_GT(times, 0) << "it looks out again";
}

TEST_F(OpenLevel, SurvivesBallsThatMakeNoSense) {
  std::string balls;
  float x = -9;
  for (auto* mainType : {"Rock",
                         "Ice",
                         "IceLayered",
                         "Chest",
                         "ColoredBox",
                         "ColoredWaterBalloon",
                         "ColorConvert",
                         "InfectedBallSource",
                         "Disco",
                         "DiscoBomb",
                         "MissionCollect",
                         "MissionColoredCollect",
                         "MissionBoulderCollect",
                         "MissionPowerUpCollect",
                         "MissionFragileCollect",
                         "HarvestBasket",
                         "MissionOpenCloseCollect",
                         "MissionUnderCollect",
                         "MissionLineCollect",
                         "LineInBush",
                         "LineInEgg"}) {
    BallSaveData data;
    // Places begin at -7.9 and are 1.1 apart, a little more than the 1.08 at which balls touch.
    data.MainType = mainType, data.SubType = "Nobody", data.Position = Vector2{x += 1.1f, 0};
    data.AdditionalData = R"({ "AmountToDestroy": 2000000000, "MaxDivisionAmount": 2000000000, "CrackCounter": -9 })";
    balls += (balls.empty() ? "" : ",") + ToJson(data);
  }
  Open("", "", Format(R"(, "levelBalls": [{0}])", balls));
  std::vector<Ref<BallBase>> placed;
  // The balls are copied out first because explosions take entries from BallsByIndex, which must
  // not happen while it is being walked through. A Ref to a ball that is gone turns false, so
  // later rounds skip it.
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex) placed.push_back(ball);
  EXPECT_EQ(placed.size(), 21u);
  for (int hit = 0; hit < 3; ++hit, world.Play(1))
    for (auto& ball : placed)
      if (ball) ball->Explode(BallActionData::ByPlayer());
  EXPECT_EQ(State(), GameState::Play);
}
