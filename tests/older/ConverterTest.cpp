/*
 * Turns levels of the older format into today's with ConvertLevel and checks the outcome both as
 * data and in play. Convert reads the result back as a ScriptableLevel and also puts it on the
 * shelf as ScriptableLevel1, which Play then opens, so Convert has to come first. The tests follow
 * what falls in and how much of it, the new names of balls and locks, and the conditions that
 * change what a spawn point brings. The last one compares levels of the game itself with their
 * older files.
 */
#include <regex>

#include "OlderLevel.h"
#include "devtools/LevelConverter.h"
#include "level/balls/ContainerBalls.h"
#include "level/core/SpawnPointManager.h"
#include "level/files/AdditionalData.h"
#include "level/files/ScriptableLevel.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/locks/Padlock.h"
#include "platform/delivery/ContentDelivery.h"

struct ConvertedLevel : OlderLevel {
  // Wraps a record in the little that these levels share: one field, 20 moves and a goal of 30
  // reds. What is in record goes inside classicLevel, while more goes beside it and so has to
  // begin with a comma. Format fills only the numbered places; the other braces stay as they are.
  ScriptableLevel Convert(std::string_view record, std::string_view more = "") {
    text = Format(
        R"({ "levelInfo": { "LevelNumber": 9990, "FieldPositions": { "IndexPositions": [{}] } }, "classicLevel": {
          "moves": 20, "collectibleInfo": { "normalBallTypeList": [{ "normalBallType": "Red", "amount": 30 }] }, {0} }{1} })",
        record, more);
    auto converted = ConvertLevel(text, 1);
    // The same text has to come out twice, so nothing random and nothing left over from an earlier
    // run may get into a file.
    EXPECT_EQ(converted, ConvertLevel(text, 1));
    shelf.files["ScriptableLevel1"] = converted;
    return FromJson<ScriptableLevel>(converted);
  }
  void Play(float seconds) {
    Scenes::Load("LevelCommon").Forget();
    world.Play(seconds);
  }
  // Shortens a group to its name and the amount and kind of each entry, as in "Balls: 21 Red 3
  // Rock". An exclamation mark follows entries that look at the missions. Only the first sub type
  // is read, so each entry needs at least one.
  static std::string Summary(const SpawnGroupData& group) {
    std::string all = group.SpawnGroupDataName + ":";
    for (auto& entry : group.Entries)
      all += Format(" {0} {1}{2}", entry.MaxAmount, entry.SubTypesWithSliders[0].SubType,
                    entry.ShouldCheckMission ? "!" : "");
    return all;
  }
  std::string text;
};

TEST_F(ConvertedLevel, HoldsAsManyBallsAsTheOlderOne) {
  auto level =
      Convert(R"("firstlBallSpawnInfo": [{ "BallSpawnCount": 20, "normalBallTypeList": [{ "normalBallType": "Red" }],
                                                   "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 3 }] }],
       "normalBallSpawnInfo": [{ "BallSpawnCount": 20, "normalBallTypeList": [{ "normalBallType": "Red" }],
                                 "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 2 }] }])",
              R"(, "levelBalls": [{ "MainType": "Normal", "SubType": "Blue", "isPinned": true, "Position": [3, 3] },
                                           { "MainType": "Rock", "SubType": "Rock", "isPinned": true, "Position": [-3, 3] }],
                            "spawnPoints": [{ "Position": [0, 0] }, { "Position": [2, 0] }])");
  EXPECT_FALSE(level.classicLevel.IsGiven());
  // Two of the three first rocks are also in the lasting list. With the placed one they make 3 in
  // "Balls", and the one left over goes to "First balls". In the same way 20 reds and the placed
  // blue make 21.
  EXPECT_EQ(Summary(level.levelInfo.SpawnData.Datas[0]), "First balls: 1 Rock");
  EXPECT_EQ(Summary(level.levelInfo.SpawnData.Datas[1]), "Balls: 21 Red 3 Rock") << "the placed ones come on top";
  Play(6);
  EXPECT_EQ(Count("Normal"), 21);
  // 3 of "Balls", the placed one among them, and 1 of "First balls".
  EXPECT_EQ(Count("Rock"), 4);
}

// Rocks that take several hits are never counted with those that fall in: these don't.
TEST_F(ConvertedLevel, BringsNoMoreForRocksThatTakeSeveralHits) {
  auto level = Convert(
      R"("hardLevel": true, "normalBallSpawnInfo": [{ "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 2 }] }])",
      R"(, "levelBalls": [{ "MainType": "Rock", "SubType": "Rock", "AdditionalData": "{\"AmountToDestroy\": 2}" }],
           "spawnPoints": [{}])");
  // The amount stays at 2, whereas a placed rock of a single hit raised it to 3 in the test above.
  EXPECT_EQ(Summary(level.levelInfo.SpawnData.Datas[0]), "Balls: 2 Rock");
  EXPECT_TRUE(level.levelInfo.IsHardLevel);
}

TEST_F(ConvertedLevel, AsksForBallsByTheirNewNames) {
  auto level = FromJson<ScriptableLevel>(
      ConvertLevel(R"({ "levelInfo": { "FieldPositions": { "IndexPositions": [{}] } }, "classicLevel": {
      "collectibleInfo": { "specialBallTypeList": [{ "specialBallType": "Bomb", "amount": 1 }, { "specialBallType": "Disco", "amount": 1 }] } },
      "levelObjects": [{ "LevelObjType": "SpecialLock", "AdditionalData": "{\"MainMatchType\": \"Bomb\", \"SubMatchType\": \"Normal\"}" }],
      "levelBalls": [{ "MainType": "Chest", "SubType": "Normal", "AdditionalData": "{\"MainTypeToSpawn\": \"Disco\", \"SubTypeToSpawn\": \"Red\"}" }] })",
                   1));
  auto& goals = level.levelInfo.MissionEntries.Entries;
  // Bomb becomes CrossRocket and Disco becomes BombBomb, and that in goals, locks and chests
  // alike. A name changed in only one of these places would leave a goal or a lock that nothing
  // can fill.
  EXPECT_TRUE(goals[0].CheckTypeSimilarity("CrossRocket", "Normal"));
  EXPECT_TRUE(goals[1].CheckTypeSimilarity("BombBomb", "Normal"));
  EXPECT_EQ(ReadAdditionalData<LevelObjLockData>(level.levelObjects[0].AdditionalData).MainMatchType, "CrossRocket");
  auto inChest = ReadAdditionalData<BallChestData>(level.levelBalls[0].AdditionalData);
  // The colour of the Disco is lost on the way: Red turns into Normal.
  EXPECT_EQ(inChest.MainTypeToSpawn + inChest.SubTypeToSpawn, "BombBombNormal");
}

// A level file says of each one that it places what is in it.
TEST_F(ConvertedLevel, HasNoChestsThatFallIn) {
  auto level = Convert(
      R"("normalBallSpawnInfo": [{ "missionBallTypeList": [{ "missionBallType": "Chest", "amount": 1 },
         { "missionBallType": "PowerUpCollect", "amount": 2 }, { "missionBallType": "LineInBush", "amount": 1 }] }],
         "spawnCondition": { "spawnInfoList": [{ "referenceNormalBallType": "Red", "spawnInfoList": [{
           "missionBallTypeList": [{ "missionBallType": "Chest", "amount": 1 }, { "missionBallType": "PowerUpCollect", "amount": 3 }] }] }] })",
      R"(, "spawnPoints": [{}])");
  auto& groups = level.levelInfo.SpawnData.Datas;
  // The summaries are joined without a gap, hence "HayAfter". Chests and bushes are left out of
  // both groups, and PowerUpCollect comes as Hay with its own amount in each.
  EXPECT_EQ(Summary(groups[0]) + Summary(groups[1]), "Balls: 2 HayAfter Mission/Normal/Red: 3 Hay");
}

TEST_F(ConvertedLevel, BringsOnceWhatOnlyComesAtFirst) {
  Convert(
      R"("firstlBallSpawnInfo": [
        { "BallSpawnCount": 4, "normalBallTypeList": [{ "normalBallType": "Red" }, { "normalBallType": "Blue" }] },
        { "BallSpawnCount": 2, "normalBallTypeList": [{ "normalBallType": "Green" }], "obstacleTypeList": [{ "obstacleType": "Rock", "amount": 3 }] }],
       "normalBallSpawnInfo": [{ "BallSpawnCount": 5, "normalBallTypeList": [{ "normalBallType": "Blue" }] }],
       "spawnCondition": { "spawnInfoList": [{ "lockIndex": 0, "BallSpawnCount": 9, "spawnInfoList": [{ "normalBallTypeList": [{ "normalBallType": "Blue" }] }] }] })",
      R"(, "levelObjects": [{ "LevelObjType": "Lock", "LevelObjName": "Lock_0" }], "spawnPoints": [{}, { "Position": [2, 0] }])");
  Play(3);
  auto counts = [] {
    auto count = [](auto colour) { return BallManager::Instance->GetBallsByMainAndSubType("Normal", colour).size(); };
    return Format("{0} {1} {2}", count("Red"), count("Green"), Count("Rock"));
  };
  // The first four are shared by red and blue, two each, and two greens follow with three rocks.
  // The lasting list keeps five blues, the first two among them, so 2 + 2 + 5 = 9 balls are there.
  EXPECT_EQ(counts(), "2 2 3");
  EXPECT_EQ(Count("Normal"), 9);
  // The points change to another group here, which must not bring the reds, greens and rocks of
  // the beginning a second time.
  SpawnPointManager::Instance->TryChangeSpawnFromCondition("Lock_0", 0);
  world.Play(3);
  EXPECT_EQ(counts(), "2 2 3");
}

// Two tests share these. The conversion renames A_7 to Lock_0, B_8 to Lock_1 and C_9 to UnLock_0,
// and whatever refers to them has to follow. The list of spawn points must stay the only [{}] in
// here, since one test replaces that text to get a second point.
static constexpr const char* padlocks =
    R"(, "levelObjects": [{ "LevelObjType": "Lock", "LevelObjName": "A_7", "AdditionalData": "{\"LockedObjName\": \"Bomb_Normal_5\"}" },
         { "LevelObjType": "Lock", "LevelObjName": "B_8", "OrderIndex": 1 }, { "LevelObjType": "UnLock", "LevelObjName": "C_9", "OrderIndex": 1 },
         { "LevelObjType": "Windmill" },
         { "LevelObjType": "ImpenetrableChain", "LevelObjName": "D", "AdditionalData": "{\"LastPositionConnectObjName\": \"B_8\"}" }],
       "levelBalls": [{ "MainType": "Bomb", "SubType": "Normal", "Index": 5, "FieldIndex": 0 }], "spawnPoints": [{}])";

TEST_F(ConvertedLevel, KeepsTheTurnsOfLocksAndWhatTheyHold) {
  auto level = Convert(
      R"("lockInfos": [{ "LockIndex": 9, "CollectionType": "Pink", "MaxCollectionAmount": 3, "UnlockIndex": 1 }],
                          "normalBallSpawnInfo": [{}])",
      padlocks);
  Play(1);
  std::string active, held;
  for (auto& [name, levelObj] : LevelObjsManager::Instance->LevelObjsByName)
    if (auto lock = levelObj->Get<Padlock>(); lock && lock->IsActive()) active += name;
  // A_7 gives no order and so comes before the two with order 1. It is the only one active until
  // it opens; then both others have their turn together.
  EXPECT_EQ(active, "Lock_0");
  auto find = [](const char* name) { return LevelObjsManager::Instance->GetLevelObjByName(name)->Get<Padlock>(); };
  // The lock still finds the ball it holds, though that was called Bomb_Normal_5 in the older
  // file.
  EXPECT_TRUE(BallManager::Instance->GetBallByName("CrossRocket_Normal_5")->IsHasLock());
  find("Lock_0")->IncreaseCurrentAmountAndCheckLock(99);
  world.Play(2);
  EXPECT_TRUE(find("Lock_1")->IsActive() && find("UnLock_0")->IsActive());
  // The amount comes from the record with LockIndex 9, which belongs to C_9 by the number in its
  // name.
  EXPECT_EQ(find("UnLock_0")->AmountLeft(), 3);
  EXPECT_EQ(find("UnLock_0")->LockData.LockedObjName, "") << "not the obstacle without a name";
  // The chain was tied to B_8, so its data has to name Lock_1 now.
  EXPECT_NE(level.levelObjects[4].AdditionalData.find(R"("Lock_1")"), std::string::npos);
  EXPECT_EQ(level.levelObjects[4].LevelObjType, "ImpenetrableChain");
}

TEST_F(ConvertedLevel, ChangesWhatFallsInAtEachPoint) {
  auto level = Convert(
      R"("normalBallSpawnInfo": [{ "BallSpawnCount": 7, "normalBallTypeList": [{ "normalBallType": "Red" }] },
                                 { "normalBallTypeList": [{ "normalBallType": "Blue" }], "missionBallTypeList": [{ "missionBallType": "PowerUpCollect", "amount": 2 }] }],
         "spawnCondition": { "spawnInfoList": [
           { "lockIndex": 8, "BallSpawnCount": 5, "spawnInfoList": [{ "normalBallTypeList": [{ "normalBallType": "Green" }] }] },
           { "lockIndex": 7, "spawnInfoList": [{}] }, { "lockIndex": 9 },
           { "referenceNormalBallType": "Red", "BallSpawnCount": 4, "spawnInfoList": [{ "normalBallTypeList": [{ "normalBallType": "Pink" }] }] }] })",
      std::regex_replace(padlocks, std::regex(R"(\[\{\}\])"), R"([{}, { "Position": [2, 0] }])"));
  std::string groups, triggers;
  for (auto& group : level.levelInfo.SpawnData.Datas) groups += Summary(group) + "\n";
  for (auto& condition : level.levelInfo.SpawnConditions.Datas)
    triggers += Format("{0} {1}\n", condition.ConditionTriggerName, condition.SwapDatas.size());
  // Two points share each amount, and an odd one is left to the second: 7 gives 3 and 4, 5 gives 2
  // and 3, 4 gives 2 and 2. Where there are two lists, each point gets its own, so the Hay comes
  // only from the second.
  EXPECT_EQ(
      groups,
      "Balls 1: 3 Red\nBalls 2: 4 Blue 2 Hay\nAfter Mission/Normal/Red 1: 2 Pink\nAfter Mission/Normal/Red 2: 2 Pink\n"
      "After Lock_1 1: 2 Green\nAfter Lock_1 2: 3 Green\n");
  // Each condition has 2 points * 2 groups that a point may have at that time = 4 swaps. Lock
  // indexes 7 and 9 leave no condition at all.
  EXPECT_EQ(triggers, "Mission/Normal/Red 4\nLock_1 4\n")
      << "from either of the others; what a lock has held never changes it";
  Play(3);
  SpawnPointManager::Instance->TryChangeSpawnFromCondition("Lock_1", 0);
  // Comes second, so the points have to change from the group of the lock and not only from the
  // one they began with.
  SpawnPointManager::Instance->TryChangeSpawnFromCondition("Mission/Normal/Red", 0);
  for (int i = 0; i < 2; ++i)
    EXPECT_EQ(SpawnPointManager::Instance->PointsOf(0)[std::size_t(i)]->Data.AssignedSpawnGroupDataName,
              Format("After Mission/Normal/Red {0}", i + 1));
}

TEST_F(ConvertedLevel, FailsIfItIsNoOlderOne) {
  // Without classicLevel there is nothing to convert, and that has to be an exception rather than
  // an empty level.
  EXPECT_THROW(ConvertLevel(R"({ "levelInfo": {} })", 1), std::exception);
}

// The game's own have been made anew since their older ones changed. Moves and stars are theirs.
TEST(ConvertedLevels, AreOnTheMapAsTheOlderOnesAre) {
  TestWorld world;
  auto fileOf = [](int level) { return ContentDelivery::Instance->Load(Format("ScriptableLevel{0}", level)); };
  // Takes out the key, its number, the comma and the space behind it. It is used on both sides, so
  // files may differ in these values but in nothing else, not even in the order of their keys.
  static const std::regex own(R"~("(MoveLimit|StarScore.)": \d+,?\s*)~");
  auto plain = [](const std::string& file) { return std::regex_replace(file, own, ""); };
  for (auto [older, level] : {std::pair{9994, 71}, {9995, 72}, {9996, 73}})
    EXPECT_EQ(plain(fileOf(level)), plain(ConvertLevel(fileOf(older), level)));
}
