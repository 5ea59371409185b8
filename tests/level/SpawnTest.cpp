/*
 * Lets balls come from two spawn points and checks how many, which and where. The points name a
 * group, the group's entries hold limits and weights, and a condition swaps group A for B. Tests
 * change the level's text before it opens or the live groups afterwards, then count balls by
 * colour. Balls that lie in the level from the start count towards the same limits.
 */
#include "OpenLevel.h"
#include "engine/Input.h"
#include "level/core/SpawnPointManager.h"
#include "level/goals/MissionsManager.h"

struct Spawning : OpenLevel {
  // Two spawn points that name group A; `entry` is more of its entry. Group B has the same balls.
  void OpenWith(std::string_view entry, std::string_view balls = "") {
    // `entry` comes last in the entry, so a key given there replaces the same key before it:
    // "MaxAmount": 3 takes the place of 30.
    auto group = [&](const char* name) {
      return Format(R"({ "SpawnGroupDataName": "{0}", "Entries": [{ "MainType": "Normal", "MaxAmount": 30,
        "ShouldCheckMission": false, "SubTypesWithSliders": [{ "SubType": "Red", "Percentage": 1 }, { "SubType": "Blue" },
        { "SubType": "Pink" }]{1} }] })",
                    name, entry);
    };
    Open(
        balls,
        Format(
            R"(, "SpawnData": { "Datas": [{0}, {1}] }, "SpawnConditions": { "Datas": [{ "ConditionTriggerName": "Mission/Normal/Green",
           "SwapDatas": [{ "ChangeFromSpawnGroupDataName": "A", "ChangeToSpawnGroupDataName": "B" }] }] })",
            group("A"), group("B")),
        R"(, "spawnPoints": [{ "Position": [-2, 5], "SpawnData": { "AssignedSpawnGroupDataName": "A" } },
                              { "Position": [2, 5], "SpawnData": { "AssignedSpawnGroupDataName": "A" } }])");
  }
  // This is the live entry and not a copy: a test that writes its MaxAmount changes how many balls
  // may come.
  SpawnGroupDataEntry& Entry(const char* name) {
    SpawnGroup group;
    SpawnPointManager::Instance->TryGetSpawnPointGroupData(name, group);
    return group->Entries[0];
  }
  int Count(const char* colour) {
    return int(BallManager::Instance->GetBallsByMainAndSubType("Normal", colour).size());
  }
};

TEST_F(Spawning, NeverGoesOverTheAmountThatIsShared) {
  OpenWith("", "Green 0 0, Green 0 1, Green 0 2, Green 0 3");
  int most = 0;
  // The count is taken at each frame, so that even a short excess by two points spawning together
  // is seen. 30 less the 4 Greens leaves 26 for Red.
  for (int i = 0; i < 100; ++i, world.Frames()) most = std::max(most, Balls());
  EXPECT_EQ(most, 30) << "with those that lay there";
  EXPECT_EQ(Count("Red"), 26) << "the others have no weight";

  BallManager::Instance->GetBallByMainTypeAsList("Normal")[10]->Destroy();
  world.Frames();
  EXPECT_EQ(Balls(), 29);
  world.Frames(4);
  EXPECT_EQ(Balls(), 30);
}

TEST_F(Spawning, TakesWeightsOfAnySize) {
  // Each weight fits an int, but their sum of 3000000000 doesn't, and both colours still have to
  // come.
  OpenWith(R"(, "SubTypesWithSliders": [{ "SubType": "Red", "Percentage": 1500000000 },
                                        { "SubType": "Blue", "Percentage": 1500000000 }])");
  world.Play(2);
  for (auto* colour : {"Red", "Blue"}) EXPECT_GT(Count(colour), 0) << colour;
}

TEST_F(Spawning, BeginsAboveTheViewOfALongScreen) {
  OpenWith("");
  auto place = [] {
    Ref<SpawnPoint> point;
    SpawnPointManager::Instance->TryGetSpawnPointForStuckBall(0, point);
    return point->GetSpawnPosition().y;
  };
  auto endOfView = [] { return Scenes::Find("Game camera")->Get<Camera>()->Seen().max.y; };
  // The distance from the spawn place to the top of the view is kept; on the long screen both have
  // to move up together.
  float usual = endOfView() - place();
  EXPECT_FLOAT_EQ(place(), 5);
  Screen::SetSize({1080, 2400});
  world.Frames();
  EXPECT_NEAR(endOfView() - place(), usual, 0.01f);
}

TEST_F(Spawning, SaysWhyABallNeverComes) {
  OpenWith(R"(, "MainType": "Nromal")");
  EXPECT_NE(world.News().find("Spawn group A has balls of an unknown type : Nromal"), std::string::npos);
  EXPECT_EQ(Balls(), 0);
}

TEST_F(Spawning, CanWaitUntilAllAreGone) {
  // Taken in order, three balls are one of each colour, written as the digits 111, even though the
  // counter starts below zero. Without the Red one, two stay and nothing follows; only when all
  // are gone do three come again.
  OpenWith(R"(, "MaxAmount": 3, "SpawnTriggerType": "DestroyAll", "SpawnType": "Ordered", "OrderedCounter": -6)");
  world.Play(0.5f);
  EXPECT_EQ(Count("Blue") * 100 + Count("Pink") * 10 + Count("Red"), 111);
  for (auto& ball : BallManager::Instance->GetBallsByMainAndSubType("Normal", "Red")) ball->Destroy();
  world.Play(0.5f);
  EXPECT_EQ(Balls(), 2);
  for (auto& ball : BallManager::Instance->GetBallByMainTypeAsList("Normal")) ball->Destroy();
  world.Play(0.5f);
  EXPECT_EQ(Balls(), 3);
}

TEST_F(Spawning, ChangesItsGroupsAndSharesTheBalls) {
  OpenWith(R"(, "MaxAmount": 0)", "Red 0 0, Red 0 1, Red 0 2, Red 0 3, Red 0 4");
  EXPECT_EQ(Entry("A").CurrentAmount, 5);
  auto manager = SpawnPointManager::Instance;
  EXPECT_FALSE(manager->TryChangeSpawnFromCondition("Stop", 0));
  EXPECT_FALSE(manager->TryChangeSpawnFromCondition("Mission/Normal/Green", 1));
  // Only one of the two points moves to B. Reconnecting then splits the five balls between the
  // groups, 4 and 1.
  manager->object->GetInChildren<SpawnPoint>()->Data.AssignedSpawnGroupDataName = "B";
  manager->TryReconnectAllBallsWithRelevantSpawnPoints();
  EXPECT_EQ(Entry("B").CurrentAmount, 4) << "its half, rounded up, and one more";
  EXPECT_EQ(Entry("A").CurrentAmount, 1);
  // The limit equals the five balls that are there. If the swap let balls come before it had
  // counted these for B, there would be more than five.
  Entry("B").MaxAmount = 5;
  EXPECT_TRUE(manager->TryChangeSpawnFromCondition("Mission/Normal/Green", 0));
  EXPECT_EQ(Entry("A").CurrentAmount, 0);
  EXPECT_EQ(Entry("B").CurrentAmount, 5);
  EXPECT_EQ(Balls(), 5) << "it counts before it lets more come";
}

TEST_F(Spawning, ChangesItsGroupsWhenAGoalIsMet) {
  OpenWith("");
  auto goals = MissionsManager::Instance;
  // Green needs two, so the first increase leaves group A and the second brings B. The goal for
  // Blue stays unmet.
  goals->MissionEntries->Entries = {{"Normal", "Green", 0, 2}, {"Normal", "Blue", 0, 1}};
  auto& group = SpawnPointManager::Instance->object->GetInChildren<SpawnPoint>()->Data.AssignedSpawnGroupDataName;
  for (const char* expected : {"A", "B"}) {
    goals->TryIncreaseToMissions("Normal", "Green", {});
    world.Play(2);
    EXPECT_EQ(group, expected);
  }
}

TEST_F(Spawning, BringsGoalBallsLate) {
  SpawnPoint::CanMissionSpawnMore.Add(BallManager::Instance.Get(), [](std::string, std::string) { return true; });
  // The text closes the first entry and begins a second one for Green. Two points with a pause of
  // one second bring 2 Reds at once and 4 after it, half of the 8, and from then on Green may
  // come.
  OpenWith(R"(, "MaxAmount": 8, "SpawnCooldown": 1 }, { "MainType": "Normal", "MaxAmount": 5,
    "SubTypesWithSliders": [{ "SubType": "Green", "Percentage": 1 }])");
  EXPECT_EQ(Count("Red"), 2);
  EXPECT_EQ(Count("Green"), 0);
  world.Play(1);
  EXPECT_EQ(Count("Red"), 4);
  EXPECT_GT(Count("Green"), 0) << "half of the others are there";
}
