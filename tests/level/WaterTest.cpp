/*
 * Plays levels with two water obstacles and checks how coloured balloons fill them, how the
 * surface follows and how balls float. Open loads the level that OpenPonds writes as JSON, Put
 * adds single balls, and Pond, Surface and Balloons look things up afresh at each call. Water
 * fills over several frames, so the tests let time pass between an action and its result. The
 * amount collected and the height of the surface are checked apart, as the amount can be complete
 * while the surface still rises.
 */
#include "OpenLevel.h"
#include "app/audio/AudioManager.h"
#include "level/core/InteractionManager.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/water/LevelObjWater.h"

struct Water : OpenLevel {
  // Two ponds of 5 metres in different fields. The surface is at y = 0 while they are empty.
  void OpenPonds(int balloons, std::string_view header = "", std::string_view more = "") {
    // The count of balloons becomes MaxCollectAmount, and full water stands 5 higher than empty
    // water. With 10 balloons each one therefore lifts the surface by 0.5, with 1 balloon by the
    // whole 5.
    auto pond = [&](const char* name, int field) {
      return Format(R"({ "LevelObjType": "Water", "LevelObjName": "{0}", "FieldIndex": {1}, "AdditionalData":
        "{\"WaterScaleY\": 6, \"Distance\": 5, \"MaxCollectAmount\": {2}, \"WaterForceAmount\": 3}" })",
                    name, field, balloons);
    };
    Open("", header, Format(R"(, "levelObjects": [{0}, {1}]{2})", pond("Pond", 0), pond("Elsewhere", 1), more));
  }
  Ref<BallBase> Put(const char* mainType, const char* subType, Vector2 at) {
    auto ball = BallManager::Instance->CreateBall(mainType, subType, at);
    world.Frames();
    return ball;
  }
  Ref<LevelObjWater> Pond(const char* name = "Pond") const {
    return LevelObjsManager::Instance->GetLevelObjByName(name)->Get<LevelObjWater>();
  }
  float Surface() const { return Pond()->object->Position().y; }
  std::vector<Ref<BallBase>> Balloons() const {
    return BallManager::Instance->GetBallByMainTypeAsList("ColoredWaterBalloon");
  }
};

TEST_F(Water, RisesWithTheBalloonsOfItsField) {
  OpenPonds(10);
  EXPECT_TRUE(AudioManager::LevelHasWater.Ask());
  auto balloon = Put("ColoredWaterBalloon", "BalloonRed", {0, 4});
  for (auto* colour : {"Blue", "Red", "Red"}) {  // the wrong one, the right one, and again in the same moment
    auto hit = BallActionData::ByPlayer();
    hit.SetLastInteractedBall("Normal", colour);
    balloon->GetAffectedByNeighborWithPermission(hit);
  }
  // A few frames are enough for the balloon to go, but the water has not finished its interaction
  // by then.
  world.Frames(3);
  EXPECT_FALSE(balloon);
  EXPECT_TRUE(InteractionManager::IsAnyInteractionRunning("Water")) << "the pass waits";
  world.Play(1);
  EXPECT_FALSE(InteractionManager::IsAnyInteractionRunning("Water"));
  // One balloon of 10 over a distance of 5 gives 0.5. The second red hit in the same moment must
  // not count again, or this would be 1.
  EXPECT_FLOAT_EQ(Surface(), 0.5f);
  EXPECT_EQ(Pond("Elsewhere")->CurrentAmount, 0);

  Pond()->IncreaseWaterAmount(1);
  world.Frames(3);
  // 1 + 30 is far more than the 10 it can take, so the amount stops at 10 and the surface at 5.
  Pond()->IncreaseWaterAmount(30);  // while it still rises
  world.Play(6);
  EXPECT_FLOAT_EQ(Surface(), 5);
  EXPECT_EQ(Pond()->CurrentAmount, 10);
  // Each interaction that was begun has to be ended, also when one rise overtakes another. A count
  // left above 0 would mean that something still waits.
  EXPECT_EQ(world.Read("InteractionManager.TotalInteractionCount"), "0");
}

TEST_F(Water, LeavesTheBalloonsOfTheFieldsBelowToTheWaterThere) {
  OpenPonds(1);
  Put("ColoredWaterBalloon", "BalloonRed", {0, 4})->FieldIndex = 0;
  // The pond takes a single balloon, and one that lies unburst in its field already covers that.
  // The other pond has field 1, where there is none.
  EXPECT_FALSE(Pond()->IsWaterNeedsMoreColoredWaterBalloons());
  EXPECT_TRUE(Pond("Elsewhere")->IsWaterNeedsMoreColoredWaterBalloons());
}

TEST_F(Water, StaysAsItIsWhileThePlayerCheers) {
  OpenPonds(10);
  GameStateManager::Instance->SetGameState(GameState::Win);
  Pond()->IncreaseWaterAmount(1);
  EXPECT_EQ(Pond()->CurrentAmount, 0);
}

// Three spawn points at once would bring more than it takes.
TEST_F(Water, GetsExactlyTheBalloonsThatFillIt) {
  // The first group drops balloons and the second normal balls, each with at most 4 at a time. The
  // condition named after the pond swaps the first for the second.
  static constexpr const char* group =
      R"({ "SpawnGroupDataName": "{0}", "Entries": [{ "MainType": "{1}", "MaxAmount": 4,
    "ShouldCheckMission": false, "SubTypesWithSliders": [{ "SubType": "{2}", "Percentage": 1 }] }] })";
  static constexpr const char* point =
      R"({ "Position": [{0}, 7], "SpawnData": { "AssignedSpawnGroupDataName": "Balloons" } })";
  OpenPonds(
      6,
      Format(R"(, "SpawnData": { "Datas": [{0}, {1}] }, "SpawnConditions": { "Datas": [{
              "ConditionTriggerName": "Pond", "SwapDatas": [{ "ChangeFromSpawnGroupDataName": "Balloons",
              "ChangeToSpawnGroupDataName": "Balls" }] }] })",
             Format(group, "Balloons", "ColoredWaterBalloon", "BalloonRed"), Format(group, "Balls", "Normal", "Pink")),
      Format(R"(, "spawnPoints": [{0}, {1}, {2}])", Format(point, -3), Format(point, 0), Format(point, 3)));
  world.Play(1);
  // The pond lacks 6, but MaxAmount holds the number on the field at 4.
  ASSERT_EQ(Balloons().size(), 4u);
  // The list is fetched again in each pass, so the indices 0, 1 and 2 reach three different
  // balloons only as long as a burst one stays listed until frames run.
  for (int burst = 0; burst < 3; ++burst) Balloons()[burst]->Explode();  // by one bomb
  world.Play(1);
  EXPECT_EQ(Pond()->CurrentAmount, 3);
  // With 3 of 6 collected, 3 more are needed. One balloon was left over, so just two new ones may
  // come, although MaxAmount would allow three.
  EXPECT_EQ(Balloons().size(), 3u);
  EXPECT_TRUE(BallManager::Instance->GetBallByMainTypeAsList("Normal").empty())
      << "it still lacked more than there were";
  for (auto& balloon : Balloons()) balloon->Explode();
  world.Play(1);
  EXPECT_TRUE(Pond()->IsWaterDone());
  EXPECT_TRUE(Balloons().empty());
  // Once the water is full the group has been swapped, and the normal balls fill up to their own
  // limit of 4.
  EXPECT_EQ(BallManager::Instance->GetBallByMainTypeAsList("Normal").size(), 4u) << "other balls come instead";
}

TEST_F(Water, CarriesBallsThatStillTakeTaps) {
  OpenPonds(10);
  auto ball = Put("Normal", "Red", {0, 3}), other = Put("Normal", "Red", {0.6f, 4});
  auto rider = Put("Normal", "Blue", {-3, 2});
  world.Play(6);
  // The surface of the empty pond is at 0, so floating balls must come to rest between -0.63 and
  // -0.03, just below it.
  for (auto& each : {ball, other, rider}) EXPECT_NEAR(each->object->Position().y, -0.33f, 0.3f);
  auto before = ball->object->Position();
  world.Frames(2);
  EXPECT_LT(Distance(before, ball->object->Position()), 0.05f) << "calmly";
  // The two reds are set side by side at the height where they float, so that the tap finds a pair
  // wherever they had drifted.
  ball->object->SetPosition({0, -0.3f}), other->object->SetPosition({1.05f, -0.3f});
  world.Frames(3);
  world.Tap(Scenes::Find("Game camera")->Get<Camera>()->ToScreen(ball->object->Position()));
  world.Frames(3);
  EXPECT_FALSE(ball || other);
  EXPECT_EQ(Moves(), 19);
}
