// The game's own goal balls: how many hits each takes, and what it tells the goals.
#include "engine/Test.h"
#include "level/balls/BallManager.h"
#include "level/balls/BallTypesDataManager.h"
#include "level/goals/MissionsManager.h"

// Each test places one ball from the game's own templates, hits it and reads what its goal has
// counted. Place loads a level with a single goal for that kind, so the first entry is the one to
// look at.
struct GoalBalls : testing::Test {
  TestWorld world;
  Ref<MissionsManager> goals = world.Load<MissionsManager>(
      R"({ "GameStateManager": {}, "GameLooperManager": {}, "BallManager": {}, "InteractionManager": {},
           "GameRelevantDatas": {}, "MissionsManager": {}, "children": [{ "use": "level/balls/BallTypes" }] })");
  // Without gravity a ball stays where it was made, and nothing but the hits can change it.
  GoalBalls() { Physics::SetGravity({}); }

  Ref<BallBase> Place(std::string mainType, std::string subType, int needed = 5, std::string data = {}) {
    auto level = std::make_shared<LevelInfo>();
    level->MissionEntries.Entries = {{mainType, subType, 0, needed}};
    goals->OnLevelDataLoaded(level);
    auto made = BallTypesDataManager::Instance->GetBallTemplateByType(mainType);
    auto ball = made.Create<BallBase>({}, BallManager::Instance->object);
    BallSaveData saved;
    saved.MainType = mainType, saved.SubType = subType;
    saved.AdditionalData = data;
    // The ball gets its data the way a saved one does, and the goals are loaded after it, when it
    // can already be counted as being in the game.
    ball->LoadData(saved);
    goals->LoadMissions();
    world.Frames(2);
    return ball;
  }
  int Collected() { return goals->MissionEntries->Entries[0].CurrentAmount; }
  int HitsUntilGone(Ref<BallBase> ball) {
    int hits = 0;
    // The reference turns false when the ball is gone. Twenty is a limit for one that stays, which
    // then fails the comparison instead of running on without end.
    for (; ball && hits < 20; ++hits) {
      ball->Explode();
      world.Frames(3);
    }
    return hits;
  }
};

TEST_F(GoalBalls, TakeTheirHitsAndCountOnce) {
  // AmountToDestroy isn't simply the number of hits: 5 gives two hits for the apple, and 2 gives
  // four for the stone. Data that can't be read leaves a stone that goes with one hit.
  const struct {
    const char *mainType, *subType, *data;
    int hits;
  } cases[] = {
      {"MissionCollect", "Carrot", "", 1},
      {"MissionColoredCollect", "Apple", R"({ "AmountToDestroy": 5 })", 2},
      {"MissionBoulderCollect", "Stone", R"({ "AmountToDestroy": 2 })", 4},
      {"MissionBoulderCollect", "Stone", "not what it should be", 1},
      {"MissionUnderCollect", "GrassBlue", "", 1},
  };
  for (auto& c : cases) {
    EXPECT_EQ(HitsUntilGone(Place(c.mainType, c.subType, 5, c.data)), c.hits) << c.mainType;
    EXPECT_EQ(Collected(), 1) << c.mainType;
  }
}

TEST_F(GoalBalls, SplitAsLongAsTheirGoalNeedsThem) {
  // One mushroom becomes two pieces and these become four, so it fills a goal of 4 from the start.
  auto whole = Place("MissionFragileCollect", "Mushroom", 4);
  EXPECT_EQ(goals->MissionEntries->Entries[0].CurrentlyInGame, 4) << "what it can still become";
  whole->Explode();
  world.Frames(40);
  auto pieces = BallManager::Instance->GetBallByMainTypeAsList("MissionFragileCollect");
  ASSERT_EQ(pieces.size(), 2u);
  EXPECT_FLOAT_EQ(pieces[0]->ScaleX, 1.1f);
  EXPECT_EQ(Collected(), 0);
  // The first round splits the two pieces into four and collects nothing; the second pops those
  // four. The list is fetched anew for each round because the pieces have changed.
  for (int round = 0; round < 2; ++round) {
    for (auto& piece : BallManager::Instance->GetBallByMainTypeAsList("MissionFragileCollect")) piece->Explode();
    world.Frames(40);
  }
  EXPECT_EQ(Collected(), 4);

  Place("MissionFragileCollect", "Mushroom", 1)->Explode();
  world.Frames(40);
  // A goal of 1 needs no second piece, so the explosion leaves one ball and not two.
  EXPECT_EQ(BallManager::Instance->GetBallByMainTypeAsList("MissionFragileCollect").size(), 1u);
}

TEST_F(GoalBalls, GiveAFlowerForEachHit) {
  auto basket = Place("HarvestBasket", "Flower", 3);
  for (int hit = 1; hit <= 3; ++hit) {
    basket->Explode();
    // No frame passes between the hit and the check, so a flower has to count at once. The basket
    // itself goes after the third.
    EXPECT_EQ(Collected(), hit);
  }
  world.Play(1);
  EXPECT_FALSE(basket);
}

TEST_F(GoalBalls, HideWhileTheyAreClosed) {
  // Begins closed, when a hit does nothing to it. One game tick opens it, and the same hit then
  // collects it.
  auto butterfly = Place("MissionOpenCloseCollect", "Butterfly_Red");
  butterfly->Explode();
  world.Frames(2);
  EXPECT_TRUE(butterfly);
  butterfly->GameTick();
  EXPECT_EQ(world.Read("GameRelevantDatas.OpenCloseCurrentState"), "true");
  butterfly->Explode();
  world.Frames(2);
  EXPECT_FALSE(butterfly);
  EXPECT_EQ(Collected(), 1);
}

TEST_F(GoalBalls, LieAsTheirPicturesDo) {
  for (auto [fruit, isLong] : {std::pair("Carrot", true), std::pair("Tomato", false)}) {
    auto ball = Place("MissionCollect", fruit);
    auto size = ball->Get<CapsuleCollider>()->Size;
    // A long fruit has a collider less than half as wide as it is high, a round one doesn't.
    EXPECT_EQ(size.x < size.y / 2, isLong);
    ball->object->SetRotation(90);
    world.Frames(2);
    // The carrot's picture follows its body, 90 degrees and 40 more for its own lean. The tomato's
    // stays nearly upright while its body has turned.
    float turned = ball->object->Child("Look/Fruit")->Rotation();
    if (isLong) EXPECT_NEAR(turned, 130, 0.5f) << "it leans in its picture";
    else EXPECT_LT(std::abs(turned), 15);
  }
}
