/*
 * Plays older levels with two fields, one twenty metres above the other, and checks which balls
 * each gets. OpenFields puts the level on the shelf and starts its scene; play begins in the upper
 * field, index 1, and DecreaseCurrentFieldIndexByOne moves the view down to field 0. The tests
 * then count balls by kind or by height. There are two spawn systems, chosen by a flag on
 * BallSpawnManager that can be set only once that object exists, so those tests step frame by
 * frame until it does.
 */
#include "OlderLevel.h"
#include "level/view/LevelFieldsManager.h"
#include "older/spawn/BallSpawnManager.h"

struct OlderFields : OlderLevel {
  // Two fields, each with a floor and spawn points of its own.
  void OpenFields(const char* record) {
    // The record continues classicLevel and has to begin with a comma. The upper field has two
    // spawn points and a placed piece of ice, the lower one has a single point and nothing in it.
    shelf.files["ScriptableLevel1"] = Format(R"({ "levelInfo": { "LevelNumber": 1, "FieldPositions": { "IndexPositions":
          [{}, { "FieldIndex": 1, "_fieldCenterPosition": [0, 20] }] } },
        "classicLevel": { "moves": 20, "collectibleInfo": { "normalBallTypeList": [{ "normalBallType": "Pink", "amount": 90 }] }{0} },
        "simplifiedTerrains": [{1}, {2}],
        "levelBalls": [{ "MainType": "Ice", "SubType": "Ice", "Position": [4, 20], "FieldIndex": 1 }],
        "spawnPoints": [{ "Position": [0, 4] }, { "Position": [1, 24], "SpawnData": { "AssignedFieldIndex": 1 } },
                        { "Position": [-1, 24], "SpawnData": { "AssignedFieldIndex": 1 } }] })",
                                             record, FloorAt(-4), FloorAt(16));
    Scenes::Load("LevelCommon").Forget();
  }
  // Four corners make a slab ten wide and one thick: FloorAt(-4) reaches from -4 down to -5.
  static std::string FloorAt(float y) {
    return Format(R"({ "TerrainType": "Farm", "PathData": { "Points": [[-5, {0}, "Corner"], [5, {0}, "Corner"],
                      [5, {1}, "Corner"], [-5, {1}, "Corner"]] } })",
                  y, y - 1);
  }
  // The fields are centred at 0 and 20, so a count above 10 gives the balls of the upper one.
  static int CountAbove(float y) {
    int count = 0;
    for (auto& ball : BallManager::Instance->GetBallByMainTypeAsList("Normal")) count += ball->object->Position().y > y;
    return count;
  }
};

// Field 1 has an entry of its own but no lists in it, and field 0 has no entry. Both fall back on
// the lists of the level. There is no comma in front; the test adds it.
static constexpr const char* twenty =
    R"("firstlBallSpawnInfo": [{ "BallSpawnCount": 20, "normalBallTypeList": [{ "normalBallType": "Red" }],
    "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 2 }] }],
  "normalBallSpawnInfo": [{ "BallSpawnCount": 20, "normalBallTypeList": [{ "normalBallType": "Red" }] }],
  "spawnInfosPerGameField": [{ "gameFieldIndex": 1 }])";

TEST_F(OlderFields, BeginWithTheirFirstBallsAndKeepAsMany) {
  OpenFields(Format(", {0}", twenty).c_str());
  world.Frames(20);
  EXPECT_EQ(Count("Normal"), 0) << "they wait for the view";
  EXPECT_EQ(Count("Rock"), 2);
  auto placed = BallManager::Instance->GetBallByMainTypeAsList("Ice").front();
  EXPECT_NEAR(placed->object->Position().y, 20, 0.05f) << "it waits, too";
  float seconds = 0;
  // Ten seconds are the limit, so a level that never begins fails the test instead of hanging it.
  for (; State() != GameState::Play && seconds < 10; seconds += 0.1f) world.Play(0.1f);
  EXPECT_GT(seconds, 1);
  // Looks at each step of these four seconds, since a surplus that was there only for a while
  // wouldn't show at the end.
  for (int i = 0; i < 20; ++i) {
    world.Play(0.2f);
    ASSERT_LE(Count("Normal"), 20);
  }
  EXPECT_EQ(CountAbove(10), 20);
  EXPECT_LT(placed->object->Position().y, 18);
  // Whatever goes has to be replaced, and by a ball alone: the rocks stay at two.
  BallManager::Instance->GetBallByMainTypeAsList("Normal")[3]->Destroy();
  world.Play(0.5f);
  EXPECT_EQ(Count("Normal"), 20);
  EXPECT_EQ(Count("Rock"), 2);

  LevelFieldsManager::Instance->DecreaseCurrentFieldIndexByOne();
  world.Play(4);
  EXPECT_EQ(CountAbove(10), 0);
  EXPECT_EQ(Count("Normal"), 20);
  EXPECT_EQ(Count("Rock"), 2) << "they were for the field above";
}

TEST_F(OlderFields, CountTheObstaclesThatComeAlong) {
  OpenFields(R"(, "spawnInfosPerGameField": [
      { "gameFieldIndex": 1, "firstSpawnInfo": [{ "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 2 }] }] },
      { "gameFieldIndex": 0, "firstSpawnInfo": [{ "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 3 }] }] }])");
  world.Play(5);
  EXPECT_EQ(Count("Rock"), 2);
  LevelFieldsManager::Instance->DecreaseCurrentFieldIndexByOne();
  world.Play(4);
  // Two rocks came down from the field above, so only one is added to reach 3. Without counting
  // those there would be 2 + 3 = 5.
  EXPECT_EQ(Count("Rock"), 3);
}

struct OlderSystems : OlderFields {
  // Runs one level through either system. The upper field may hold 6, and most is how many
  // coloured balls that leaves: 6 in the new system, but 4 in the old one, which takes off the ice
  // and one place that stays free.
  void PlayBoth(bool isNew, int most) {
    OpenFields(R"(, "spawnInfosPerGameField": [
      { "gameFieldIndex": 1, "firstSpawnInfo": [{ "BallSpawnCount": 6, "normalBallTypeList": [{ "normalBallType": "Red" }] }],
        "spawnInfo": [{ "BallSpawnCount": 6, "normalBallTypeList": [{ "normalBallType": "Red" }] }] },
      { "gameFieldIndex": 0, "firstSpawnInfo": [{ "BallSpawnCount": 9, "normalBallTypeList": [{ "normalBallType": "Blue" }] }],
        "spawnInfo": [{ "BallSpawnCount": 9, "NormalBallSpawnType": "OrderedRandom", "normalBallTypeList":
          [{ "normalBallType": "Green" }, { "normalBallType": "Blue" }, { "normalBallType": "Red" }] }] }])");
    while (!BallSpawnManager::Instance) world.Frames();
    // Set in the first frame in which the manager is there, so that the level doesn't begin in one
    // system and go on in the other.
    BallSpawnManager::Instance->UseNewSpawnSystem = isNew;
    world.Play(8);
    EXPECT_EQ(CountAbove(10), most);
    LevelFieldsManager::Instance->DecreaseCurrentFieldIndexByOne();
    world.Play(4);
    EXPECT_EQ(CountOf("Red"), most) << "they came along";
    EXPECT_GT(CountOf("Blue"), 0);
    EXPECT_EQ(CountAbove(10), 0);
    EXPECT_LE(Count("Normal"), 9);
    BallManager::Instance->GetBallByMainTypeAsList("Normal")[0]->Destroy();
    world.Play(1);
    // Green is only in the spawnInfo of field 0, so one of them shows that the lasting list of
    // this field is in use and not that of the field above.
    EXPECT_GT(CountOf("Green"), 0);
  }
  static int CountOf(const char* colour) {
    return int(BallManager::Instance->GetBallsByMainAndSubType("Normal", colour).size());
  }
};
TEST_F(OlderSystems, NewOneFollowsTheListsOfEachField) { PlayBoth(true, 6); }
TEST_F(OlderSystems, OldOneFollowsTheListsOfEachField) { PlayBoth(false, 4); }

TEST_F(OlderFields, BringSpecialBallsInTheOldSystem) {
  OpenFields(R"(, "firstlBallSpawnInfo": [{ "BallSpawnCount": 4, "normalBallTypeList": [{ "normalBallType": "Red" }],
      "specialBallTypeList": [{ "specialBallType": "Rocket", "amount": 2 }, { "specialBallType": "Disco", "DiscoBallType": "Blue", "amount": 1 }] }],
    "normalBallSpawnInfo": [{ "BallSpawnCount": 5, "normalBallTypeList": [{ "normalBallType": "Red" }],
      "specialBallTypeList": [{ "specialBallType": "Bomb", "amount": 1 }] }])");
  while (!BallSpawnManager::Instance) world.Frames();
  BallSpawnManager::Instance->UseNewSpawnSystem = false;
  world.Play(9);
  EXPECT_EQ(Count("Rocket"), 2);
  EXPECT_EQ(BallManager::Instance->GetBallsByMainAndSubType("Disco", "Blue").size(), 1u);
  EXPECT_EQ(Count("Bomb"), 0) << "it comes with the first ball that replaces another";
  BallManager::Instance->GetBallByMainTypeAsList("Normal")[0]->Destroy();
  world.Play(2);
  EXPECT_EQ(Count("Bomb"), 1);
}

TEST_F(OlderFields, CountObstaclesWithTheFirstBallsInTheOldSystem) {
  OpenFields(R"(, "firstlBallSpawnInfo": [{ "BallSpawnCount": 6, "normalBallTypeList": [{ "normalBallType": "Red" }] }],
    "normalBallSpawnInfo": [{ "BallSpawnCount": 6, "normalBallTypeList": [{ "normalBallType": "Red" }] }])");
  while (!BallSpawnManager::Instance) world.Frames();
  BallSpawnManager::Instance->UseNewSpawnSystem = false;
  BallManager::Instance->CreateBall("Unbreakable", "Unbreakable", Vector2{-3, 20});
  world.Play(8);
  // 6 - 1 ice - 1 Unbreakable - 1 free place = 3.
  EXPECT_EQ(Count("Normal"), 3) << "with the ice, and one place stays free";
}

TEST_F(OlderFields, FillThemselvesInTheOldSystemIfNoColouredBallsComeFirst) {
  OpenFields(R"(, "firstlBallSpawnInfo": [{ "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 2 }] }],
    "normalBallSpawnInfo": [{ "BallSpawnCount": 5, "normalBallTypeList": [{ "normalBallType": "Red" }] }])");
  while (!BallSpawnManager::Instance) world.Frames();
  BallSpawnManager::Instance->UseNewSpawnSystem = false;
  world.Play(8);
  // The full 5 come here: neither the ice and the rocks nor a free place are taken off, unlike
  // where the first list has coloured balls.
  EXPECT_EQ(Count("Normal"), 5);
}
