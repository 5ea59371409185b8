/*
 * Checks normal balls: their covers of honey and ice, how they find neighbours of their colour,
 * what they save and load, and how honey flies to them. Each test puts balls at exact places in a
 * world of managers without a level, and lets a frame or two pass so that touches and explosions
 * take effect. The registry counts the balls that remain and searches for groups.
 */
#include "engine/Test.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/balls/BallManager.h"
#include "level/balls/BallNormal.h"
#include "level/balls/projectiles/FlyToTargetNormalBallAndActivateHoney.h"
#include "level/core/GameLooperManager.h"
#include "level/core/ScoreManager.h"

// The balls of the game itself, floating where they are put.
struct NormalBalls : testing::Test {
  TestWorld world;
  Ref<Object> level = world.Load(R"({
    "BallManager": {}, "InteractionManager": {}, "GameLooperManager": {}, "ScoreManager": {},
    "GameStateManager": {},
    "children": [{ "use": "level/balls/BallTypes" }] })");
  Ref<BallManager> registry = BallManager::Instance;

  Ref<BallNormal> Make(Vector2 position, const char* color = "Red") {
    auto ball = Template("level/balls/Normal").Create<BallNormal>(position, level);
    // Without gravity the balls stay where they are put, so the distances in a test decide which
    // ones touch.
    ball->Get<Body>()->GravityScale = 0;
    ball->ChangeToType(color);
    ball->isVisible = true;
    return ball;
  }
  int Count() { return int(registry->BallsByIndex.Count()); }
};

TEST_F(NormalBalls, LoseHoneyThenIceThenPop) {
  auto ball = Make({});
  ball->AddIce();
  ball->SetHoney();
  // Honey doesn't pile up: the single explosion below removes it although it was set twice.
  ball->SetHoney();
  world.Frames();
  // Honey keeps the ball from being tapped. Ice alone doesn't, as the check after the first
  // explosion shows.
  EXPECT_FALSE(ball->canAcceptInput());
  EXPECT_EQ(ball->SaveData().AdditionalData, R"({"isHasIce":true,"isHasHoney":true})");

  // Each explosion takes one layer, honey before ice, and only a bare ball pops.
  ball->Explode();
  world.Frames(2);
  EXPECT_FALSE(ball->IsHasHoney());
  EXPECT_TRUE(ball->IsHasIce());
  EXPECT_TRUE(ball->canAcceptInput());
  EXPECT_TRUE(GameLooperManager::Instance->LooperData.isAnyInfectedExploded);
  ball->Explode();
  world.Frames(2);
  EXPECT_FALSE(ball->IsHasIce());
  ball->GetAffectedByNeighborWithPermission();
  world.Frames(2);
  EXPECT_EQ(Count(), 1) << "neighbours never pop it";
  ball->Explode();
  world.Frames(2);
  EXPECT_FALSE(ball);
  EXPECT_EQ(Count(), 0);
  // The two explosions that removed covers scored nothing, so the total is that of one ball.
  EXPECT_EQ(ScoreManager::Instance->GameScore(), EditorClassInitializer::Instance->Scores().singleScore);
}

TEST_F(NormalBalls, HangTogetherByColourUntilACover) {
  auto first = Make({0, 0});
  auto second = Make({1.05f, 0}), third = Make({2.1f, 0});
  Make({0, 1.05f}, "Blue");
  Make({0, -1.3f});  // too far
  world.Frames(2);
  // The second red ball and the blue one, both 1.05 away. The red one at 1.3 is out of reach.
  EXPECT_EQ(first->Neighboors.Count(), 2u);
  EXPECT_EQ(registry->GetAllSimilarBallsWithSameSubType(first), (std::vector<Ref<BallBase>>{first, second, third}));
  // The search marks the balls it has visited. The marks have to be cleared, or the next search
  // would skip them.
  registry->TurnBallsIsCheckedTrueToFalse();

  second->AddIce();
  // The ice cuts the chain, so the third ball is lost to the group as well, though it is bare
  // itself.
  EXPECT_EQ(registry->GetAllSimilarBallsWithSameSubType(first), (std::vector<Ref<BallBase>>{first}));
  registry->TurnBallsIsCheckedTrueToFalse();

  second->RemoveIce();
  third->Destroy();
  world.Frames(2);
  EXPECT_EQ(second->Neighboors.Count(), 1u) << "the one that went is forgotten";
}

TEST_F(NormalBalls, HitTheirNeighboursOnlyForABooster) {
  auto tapped = Make({-1.05f, 0}), iced = Make({0, 0}, "Blue"), boosted = Make({1.05f, 0});
  iced->AddIce();
  world.Frames(2);
  auto data = BallActionData::ByPlayer();
  tapped->Explode(data);
  world.Frames(2);
  EXPECT_FALSE(tapped);
  EXPECT_TRUE(iced->IsHasIce());
  // The same data as for the first tap except for this flag, so it alone makes the explosion reach
  // the iced neighbour.
  data.isFromBoosterInput = true;
  boosted->Explode(data);
  world.Frames(2);
  EXPECT_FALSE(iced->IsHasIce());
}

TEST_F(NormalBalls, TakeUnreadableDataAsNone) {
  BallSaveData data;
  data.MainType = "Normal", data.SubType = "Pink";
  // Not valid JSON. Loading has to go on without covers, and the same ball must still take good
  // data afterwards.
  data.AdditionalData = "isHasIce";
  auto ball = Make({});
  ball->LoadData(data);
  EXPECT_FALSE(ball->IsHasIce());
  data.AdditionalData = R"({"isHasIce":true})";
  ball->LoadData(data);
  EXPECT_TRUE(ball->IsHasIce());
  EXPECT_FALSE(ball->IsHasHoney());
}

TEST_F(NormalBalls, HoneyFliesOnWhenItsTargetPops) {
  // Once the target is gone only the last of these can take honey: the first has it already and
  // the second is under ice.
  auto source = Make({0, 0}), iced = Make({1.1f, 0}), target = Make({4, 0}), next = Make({-3, 2});
  source->SetHoney();
  iced->AddIce();
  world.Frames();
  auto drop = Template("level/balls/HoneyDrop").Create<FlyToTargetNormalBallAndActivateHoney>({});
  drop->StartFlight(target);
  world.Play(0.1f);
  // Happens in mid-flight, so the drop has to choose a new target by itself.
  target->Destroy();
  world.Play(3);
  EXPECT_TRUE(next->IsHasHoney());
  EXPECT_FALSE(iced->IsHasHoney());
  EXPECT_FALSE(drop);

  auto useless = Template("level/balls/HoneyDrop").Create<FlyToTargetNormalBallAndActivateHoney>({});
  // By now two balls have honey and the third has ice, so the drop finds no other target and
  // removes itself within a frame.
  useless->StartFlight(nullptr);
  world.Frames();
  EXPECT_FALSE(useless) << "nothing is left to cover";
}
