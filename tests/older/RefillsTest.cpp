/*
 * Checks which balls the spawn points of an older level bring, how many and when, and what makes
 * them switch to other balls. OpenWith writes a level file with three spawn points above a basin,
 * loads it and lets the first balls arrive; the tests then destroy balls with Collect and count
 * the refill. OlderSwaps builds on this with two swaps that share one trigger: a test sets off the
 * trigger, and ExpectPurples empties the basin to see what comes next. Goals and spawn entries
 * live in shared managers, so each step starts from what the previous one left.
 */
#include "OlderLevel.h"
#include "level/goals/MissionsManager.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/locks/Padlock.h"
#include "level/obstacles/water/LevelObjWater.h"
#include "older/spawn/BallSpawnManager.h"

// Set isNewSystem before calling OpenWith, which hands it to the spawn manager before the first
// two seconds are played.
struct OlderRefills : OlderLevel {
  // `running` is an entry that all spawn points share.
  void OpenWith(const char* goals, const char* running, const char* swaps = "", const char* more = "") {
    // The file has to be on the shelf before the scene loads. Its terrain is a basin with the
    // floor at y -4 between x -5 and 5, below the spawn points at y 4.
    shelf.files["ScriptableLevel1"] =
        Format(R"({ "levelInfo": { "LevelNumber": 1, "FieldPositions": { "IndexPositions": [{}] } },
             "classicLevel": { "moves": 20, "collectibleInfo": { {0} }, "normalBallSpawnInfo": [{ {1} }],
                               "spawnCondition": { "spawnInfoList": [{2}] } },
             "spawnPoints": [{ "Position": [-3, 4] }, { "Position": [0, 4] }, { "Position": [3, 4] }],
             "simplifiedTerrains": [{ "TerrainType": "Farm", "PathData": { "Points": [[-5, 0, "Corner"], [-5, -4, "Corner"],
                [5, -4, "Corner"], [5, 0, "Corner"], [6, 0, "Corner"], [6, -6, "Corner"], [-6, -6, "Corner"], [-6, 0, "Corner"]] } }]{3} })",
               goals, running, swaps, more);
    // Loading runs on by itself, so frames are played until the manager exists. The choice of
    // system is made right then, ahead of the balls that the next two seconds bring.
    Scenes::Load("LevelCommon").Forget();
    while (!BallSpawnManager::Instance) world.Frames();
    BallSpawnManager::Instance->UseNewSpawnSystem = isNewSystem;
    world.Play(2);
  }
  bool isNewSystem = true;
  static MissionEntry& Goal() { return MissionsManager::Instance->MissionEntries->Entries[0]; }
  // Works on a copy of the list, so destroying balls can't shift the ones still to come. At least
  // `count` balls must be there, as the index isn't checked.
  static void Collect(const char* mainType, int count) {
    auto balls = BallManager::Instance->GetBallByMainTypeAsList(mainType);
    for (int i = 0; i < count; ++i) balls[std::size_t(i)]->Destroy();
  }
  // Looks every 0.05 seconds and keeps the highest count, which shows a surplus ball even if it is
  // gone again by the end.
  int MostFor(const char* mainType, float seconds) {
    int most = 0;
    for (; seconds > 0; seconds -= 0.05f) {
      world.Play(0.05f);
      most = std::max(most, Count(mainType));
    }
    return most;
  }
  static int Purples() { return int(BallManager::Instance->GetBallsByMainAndSubType("Normal", "Purple").size()); }
};

static constexpr const char* tenRocks = R"("obstacleTypeList": [{ "obstacleType": "Rock", "amount": 10 }])";

// The goal is 10 rocks with 5 on the board. After 5 are collected, 5 more are needed and the board
// fills up again; after 7, the 3 still lying there are enough; after 10, none come.
TEST_F(OlderRefills, BringNoMoreThanTheGoalsStillNeed) {
  OpenWith(tenRocks, R"("BallSpawnCount": 3, "normalBallTypeList": [{ "normalBallType": "Red" }],
                        "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 5 }])");
  EXPECT_EQ(Count("Rock"), 5);
  Collect("Rock", 5);
  world.Play(1);
  EXPECT_EQ(Count("Rock"), 5);
  Collect("Rock", 2);
  EXPECT_EQ(MostFor("Rock", 1), 3);
  EXPECT_EQ(Goal().CurrentAmount, 7);
  Collect("Rock", 3);
  EXPECT_EQ(MostFor("Rock", 1), 0);
}

TEST_F(OlderRefills, WaitUntilAllAreGoneWhereTheListSaysSo) {
  OpenWith(
      tenRocks,
      R"("BallSpawnCount": 3, "MissionBallSpawnType": "DestroyAll", "normalBallTypeList": [{ "normalBallType": "Red" }],
                        "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 4 }, { "obstacleType": "Ice", "amount": 2 }])");
  // In each round 4 rocks come and none is replaced while one is left. Two rounds make 8 of the
  // 10, so the next batch is 2 and not 4.
  for (int round = 0; round < 2; ++round) {
    ASSERT_EQ(Count("Rock"), 4) << round;
    Collect("Rock", 3);
    EXPECT_EQ(MostFor("Rock", 1), 1) << round;
    Collect("Rock", 1);
    world.Play(1);
  }
  EXPECT_EQ(Count("Rock"), 2) << "the goal needs no more";
  // Ice is refilled after a single loss, although the list says DestroyAll.
  Collect("Ice", 1);
  world.Play(1);
  EXPECT_EQ(Count("Ice"), 2) << "no goal asks for these";
}

TEST_F(OlderRefills, BringTheLastFragileOnesOneAtATime) {
  OpenWith(
      R"("missionBallTypeList": [{ "missionBallType": "FragileCollect", "fragileCollectEnum": "Mushroom", "amount": 10 }])",
      R"("BallSpawnCount": 3, "normalBallTypeList": [{ "normalBallType": "Red" }],
              "missionBallTypeList": [{ "missionBallType": "FragileCollect", "fragileCollectEnum": "Mushroom", "amount": 3 }])");
  EXPECT_EQ(Count("MissionFragileCollect"), 3);
  // Sets the amount directly, which brings the goal near its end without six mushrooms being
  // collected first.
  Goal().CurrentAmount = 6;
  Collect("MissionFragileCollect", 3);
  EXPECT_EQ(MostFor("MissionFragileCollect", 1), 1);
}

TEST_F(OlderRefills, CountPlacedBallsOnTopOfTheOthers) {
  OpenWith(
      R"("normalBallTypeList": [{ "normalBallType": "Pink", "amount": 9 }])",
      R"("BallSpawnCount": 3, "normalBallTypeList": [{ "normalBallType": "Red" }],
              "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 3 }, { "obstacleType": "ColorConvert", "ColorConvertColor": "Red", "amount": 1 },
                                   { "obstacleType": "ColorConvert", "ColorConvertColor": "Blue", "amount": 1 }],
              "missionBallTypeList": [{ "missionBallType": "InfectedBallSource", "amount": 1 }, { "missionBallType": "PowerUpCollect", "amount": 2 }])",
      "",
      R"(, "levelBalls": [{ "MainType": "Rock", "SubType": "Rock" }, { "MainType": "Rock", "SubType": "Rock", "Position": [2, 0] }])");
  // Two placed rocks and 3 from the entry make 5. Stopping and starting again must neither count
  // the placed ones toward the 3 nor bring a second set.
  for (int round = 0; round < 2; ++round) {  // the same after spawning has begun anew
    EXPECT_EQ(Count("Rock"), 5);
    EXPECT_EQ(Count("ColorConvert"), 2) << "one of each colour";
    // One digit for each kind: 12 is one hive and two power-ups.
    EXPECT_EQ(Count("InfectedBallSource") * 10 + Count("MissionPowerUpCollect"), 12);
    SpawnPointManager::Instance->TryStopSpawnsForCurrentField();
    SpawnPointManager::Instance->TryStartSpawnsForCurrentField();
    world.Play(1);
  }
}

// Obstacles wait for a first pop in this system, while power-ups come at once. Destroying one
// normal ball serves as that pop; then the 3 rocks join the placed one and the TNT arrives, which
// makes 41.
TEST_F(OlderRefills, ComeAfterThePlayersFirstPopInTheOldSystem) {
  isNewSystem = false;
  OpenWith(R"("normalBallTypeList": [{ "normalBallType": "Pink", "amount": 90 }])",
           R"("BallSpawnCount": 14, "normalBallTypeList": [{ "normalBallType": "Red" }],
              "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 3 }, { "obstacleType": "TNT", "amount": 1 }],
              "missionBallTypeList": [{ "missionBallType": "PowerUpCollect", "amount": 2 }])",
           "", R"(, "levelBalls": [{ "MainType": "Rock", "SubType": "Rock" }])");
  world.Play(1);
  EXPECT_EQ(Count("Normal"), 14);
  EXPECT_EQ(Count("Rock") + Count("TNT"), 1) << "one is placed: the others wait";
  EXPECT_EQ(Count("MissionPowerUpCollect"), 2);
  Collect("Normal", 1);
  world.Play(1.5f);
  EXPECT_EQ(Count("Rock") * 10 + Count("TNT"), 41);
  EXPECT_EQ(Count("MissionPowerUpCollect"), 2);
}

// --- other balls from now on
static constexpr const char* purple =
    R"("BallSpawnCount": 8, "spawnInfoList": [{ "BallSpawnCount": 99, "normalBallTypeList": [{ "normalBallType": "Purple" }] }])";

struct OlderSwaps : OlderRefills {
  // The first swap gives a count of 2 but no balls, the second gives 8 purple ones, and the second
  // has to win. The texts from Format live until the call to OpenWith ends, which is long enough
  // for their c_str().
  void OpenFor(const std::string& trigger, const char* objects = "") {
    OpenWith(
        R"("normalBallTypeList": [{ "normalBallType": "Red", "amount": 3 }, { "normalBallType": "Pink", "amount": 9 }])",
        R"("BallSpawnCount": 6, "normalBallTypeList": [{ "normalBallType": "Red" }])",
        Format(R"({ {0}, "BallSpawnCount": 2 }, { {0}, {1} })", trigger, purple).c_str(),
        Format(R"(, "levelObjects": [{0}])", objects).c_str());
    EXPECT_EQ(Count("Normal"), 6);
    EXPECT_EQ(Purples(), 0);
  }
  // Call it once the trigger has gone off. It clears the red balls, as a swap only shows in new
  // ones, and expects the outer count of 8 and not the 99 of the nested entry.
  void ExpectPurples() {
    Collect("Normal", Count("Normal"));
    world.Play(3);
    EXPECT_EQ(Purples(), 8) << "as many as the swap says";
    EXPECT_EQ(Count("Normal"), 8);
  }
  // The name must be among the objects given to OpenFor, since the result is used without a check.
  template <class T> static Ref<T> Find(const char* name) {
    return LevelObjsManager::Instance->GetLevelObjByName(name)->Get<T>();
  }
};

TEST_F(OlderSwaps, FollowAGoalThatIsMet) {
  OpenFor(R"("referenceNormalBallType": "Red")");
  // Three destroyed red balls meet the Red goal of 3, while the Pink goal stays open.
  Collect("Normal", 3);
  world.Play(3);
  ExpectPurples();
}

TEST_F(OlderSwaps, FollowAGoalOfBaskets) {
  // Needs no level: the swap is written with the older name Collect and has to be found under
  // HarvestBasket.
  auto swaps = FromJson<SpawnCondition>(
      R"({ "spawnInfoList": [{ "referenceMissionBallType": "Collect", "spawnInfoList": [{}] }] })");
  EXPECT_TRUE(swaps.SwapOfGoal("HarvestBasket", "Flower"));
}

TEST_F(OlderSwaps, FollowALockThatHeldNothing) {
  OpenFor(R"("lockIndex": 3)", R"({ "LevelObjType": "Lock", "LevelObjName": "Lock_3", "Position": [4, 3] })");
  Find<Padlock>("Lock_3")->IncreaseCurrentAmountAndCheckLock(99);
  world.Play(3);
  ExpectPurples();
}

static constexpr const char* lockedChain =
    R"({ "LevelObjType": "Chain", "LevelObjName": "Chain_2", "AdditionalData":
         "{\"ChainFirstPosition\": {\"x\": -2, \"y\": 9}, \"ChainLastPosition\": {\"x\": 2, \"y\": 9}}" },
       { "LevelObjType": "Lock", "LevelObjName": "Lock_2", "Position": [0, 8], "AdditionalData": "{\"LockedObjName\": \"Chain_2\"}" })";

TEST_F(OlderSwaps, FollowAChainThatBreaksWithItsLock) {
  // The swap waits for the chain, but only the lock is opened. Lock_2 names Chain_2 as what it
  // holds, so the chain has to break with it.
  OpenFor(R"("chainIndex": 2)", lockedChain);
  Find<Padlock>("Lock_2")->IncreaseCurrentAmountAndCheckLock(99);
  world.Play(3);
  ExpectPurples();
}

TEST_F(OlderSwaps, DontFollowALockThatHeldSomething) {
  OpenFor(R"("lockIndex": 2)", lockedChain);
  Find<Padlock>("Lock_2")->IncreaseCurrentAmountAndCheckLock(99);
  world.Play(3);
  // Reads the running entry itself: had the swap been followed, its count would no longer be 6.
  EXPECT_EQ(BallSpawnManager::Instance->NormalBallSpawnInfoObjects[0].BallSpawnCount, 6);
}

TEST_F(OlderSwaps, FollowOneBalloonMoreThanTheWaterTakes) {
  OpenFor(R"("waterIndex": 0)", R"({ "LevelObjType": "Water", "LevelObjName": "Water_0", "Position": [0, -20],
                                     "AdditionalData": "{\"MaxCollectAmount\": 2, \"Distance\": 1}" })");
  auto water = Find<LevelObjWater>("Water_0");
  // The water takes 2, so this fills it exactly and the count stays 6. One more goes beyond that
  // and sets off the swap.
  water->IncreaseWaterAmount(2);
  world.Play(2);
  EXPECT_EQ(BallSpawnManager::Instance->NormalBallSpawnInfoObjects[0].BallSpawnCount, 6) << "it is only full";
  water->IncreaseWaterAmount(1);
  ExpectPurples();
}
