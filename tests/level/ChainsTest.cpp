#include "OpenLevel.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/chains/LevelObjChain.h"

struct Chains : OpenLevel {
  void Open(std::string_view balls, std::string_view objects) {
    shelf.files["ScriptableLevel1"] = Format(
        R"({ "levelInfo": { "LevelNumber": 1, "MoveLimit": 20, "FieldPositions": { "IndexPositions": [{}] } },
             "levelBalls": [{0}], "levelObjects": [{1}] })",
        balls, objects);
    Scenes::Load("LevelCommon").Forget();
    world.Frames(10);
  }
  static std::string Chain(std::string name, float from, float to, std::string more = "") {
    return Format(R"({ "LevelObjType": "Chain", "LevelObjName": "{0}", "AdditionalData":
        "{\"ChainFirstPosition\": {\"x\": {1}, \"y\": 0}, \"ChainLastPosition\": {\"x\": {2}, \"y\": 0}{3}}" })",
                  name, from, to, more);
  }
  static std::string Ball(int index, float x, float y, bool isPinned = false) {
    return Format(
        R"({ "Index": {0}, "MainType": "Normal", "SubType": "Red", "Position": [{1}, {2}], "isPinned": {3} })", index,
        x, y, isPinned ? "true" : "false");
  }
  Ref<LevelObjChain> Find(std::string name) {
    auto found = LevelObjsManager::Instance->GetLevelObjByName(name);
    return found ? found->Get<LevelObjChain>() : nullptr;
  }
  Ref<BallBase> BallAt(int index) {
    auto* ball = BallManager::Instance->BallsByIndex.Find(index);
    return ball ? *ball : nullptr;
  }
};

TEST_F(Chains, HaveLinksForTheirLength) {
  Open("", Chain("3.0", -1.5f, 1.5f) + "," + Chain("3.1", -1.55f, 1.55f) + "," + Chain("0", 2, 2));
  EXPECT_EQ(Find("3.0")->GetChainLinks().size(), 5u);
  EXPECT_EQ(Find("3.1")->GetChainLinks().size(), 6u);
  EXPECT_EQ(Find("0")->GetChainLinks().size(), 2u) << "both ends in one place";
  EXPECT_EQ(world.Log().find("can't be"), std::string::npos);
}

TEST_F(Chains, CarryBallsUntilTheBallAtTheirEndPops) {
  Open(Ball(1, 0, 0.6f) + "," + Ball(2, 3, 0, true),
       Chain("Tied", -3, 3, R"(, \"LastPositionConnectObjName\": \"Normal_Red_2\")"));
  auto carried = BallAt(1), tied = BallAt(2);
  world.Play(2);
  EXPECT_NEAR(carried->object->Position().y, 0.52f, 0.1f);
  EXPECT_LT(carried->Rigidbody->Velocity.Length(), 0.05f);
  EXPECT_TRUE(tied->IsConnectedToAnyChain());

  tied->Explode();
  world.Frames(3);
  auto chain = Find("Tied");
  EXPECT_EQ(chain->Attached->Links().size(), 8u) << "it breaks at the last link";
  world.Play(1.1f);
  EXPECT_FALSE(Find("Tied"));
  EXPECT_LT(carried->object->Position().y, -2);
}
