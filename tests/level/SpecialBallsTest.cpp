/*
 * Puts special balls into a small world, sets them off with Explode and looks at what is left
 * after some frames or seconds. BallActionData::ByPlayer() marks a tap of the player's, a plain
 * BallActionData() a hit by something else, and several tests differ in just that. A Ref turns
 * false once its ball is gone, while isDestroyed can already be true on a ball that still waits
 * for its effect. The parameterised tests begin a step earlier, with a group of red balls whose
 * tap leaves a special ball. The last test pulls particles to a target and needs no balls.
 */
#include "BallKinds.h"
#include "level/balls/special/RocketFly.h"
#include "level/view/LevelFieldsManager.h"
#include "level/view/OnGameFieldIndexChangeActions.h"

struct SpecialBalls : BallKinds {};

TEST_F(SpecialBalls, RocketPopsItsColumnUpToAWall) {
  auto rocket = Put("Rocket", "Normal", {0, 0});
  auto left = Put("Normal", "Red", {-0.9f, 5}), right = Put("Normal", "Red", {0.9f, 5});
  auto below = Put("Normal", "Blue", {0, -3}), beside = Put("Normal", "Blue", {1.7f, 0});
  // It shares the column at x 0 with below, so its isVisible flag, cleared further down, is what
  // spares it.
  auto outOfSight = Put("Normal", "Blue", {0, -5});
  // At x 0.6 and y 2.5 the wall stands between the rocket and right, while left, as far out on the
  // other side, has a free path.
  world.Load(R"({ "at": [0.6, 2.5], "layer": "TerminationWall", "BoxCollider": { "Size": [0.6, 0.2] } })");
  world.Frames(2);
  outOfSight->isVisible = false;
  rocket->Explode(BallActionData::ByPlayer());
  world.Play(1);
  EXPECT_FALSE(rocket);
  EXPECT_FALSE(left);
  EXPECT_FALSE(below);
  EXPECT_TRUE(outOfSight);
  EXPECT_TRUE(right) << "the wall stops this half";
  EXPECT_NE(world.Read("AudioManager.controlNumberForPitch"), "0") << "the balls pop aloud";
  EXPECT_TRUE(beside);
  world.Play(2);
  EXPECT_TRUE(Scenes::FindAll<RocketFly>().empty());
}

TEST_F(SpecialBalls, OnlyTheNextBoosterGoesOff) {
  // All four lie at x 0. Near is turned by 90 degrees, so its own flight leaves the column and
  // can't be what reaches the bomb at y 2.
  auto rocket = Put("Rocket", "Normal", {0, -4});
  auto far = Put("Rocket", "Normal", {0, 5.5f}), near = Put("Rocket", "Normal", {0, -1});
  auto bomb = Put("Bomb", "Normal", {0, 2});
  world.Frames(2);
  near->object->SetRotation(90);  // flies to the sides
  rocket->Explode(BallActionData::ByPlayer());
  world.Play(3);
  EXPECT_FALSE(near);
  EXPECT_FALSE(bomb);
  EXPECT_TRUE(far);
}

TEST_F(SpecialBalls, BombGrowsStepByStep) {
  auto bomb = Put("Bomb", "Normal", {0, 0});
  // Sorted by distance from the bomb: 1.3, 1.8, 2.4 and 2.7. The loop below relies on this order.
  Ref<BallBase> ring[]{Put("Normal", "Red", {1.3f, 0}), Put("Normal", "Red", {0, 1.8f}),
                       Put("Normal", "Red", {-2.4f, 0}), Put("Normal", "Red", {0, -2.7f})};
  // About 1.84 from the bomb, nearer than the ball at 2.4 that does go. The wall halfway between
  // them is what saves it.
  auto hidden = Put("Normal", "Blue", {1.3f, -1.3f});
  world.Load(R"({ "at": [0.7, -0.7], "layer": "TerminationWall", "BoxCollider": { "Size": [0.3, 0.3] } })");
  world.Frames(2);
  bomb->Explode(BallActionData::ByPlayer());
  // The check comes before the frame, so step 0 sees what Explode did at once. In step 1, for
  // example, balls 0 and 1 must be hit and balls 2 and 3 not yet.
  for (int step = 0; step < 3; ++step, world.Frames())
    for (int i = 0; i < 4; ++i)
      EXPECT_EQ(!ring[i] || ring[i]->isDestroyed, i <= step) << "ball " << i << " in step " << step;
  EXPECT_TRUE(ring[3]);
  EXPECT_TRUE(hidden && !hidden->isDestroyed) << "by a wall";
}

TEST_F(SpecialBalls, GetReadyOneByOneButForThePlayer) {
  auto first = Put("Bomb", "Normal", {-4, 0}), second = Put("Bomb", "Normal", {4, 0}),
       third = Put("Rocket", "Normal", {0, 4});
  world.Frames(2);
  first->Explode(BallActionData());
  // This call is dropped, not queued: second has to be set off again below, once first has gone.
  second->Explode(BallActionData());
  EXPECT_TRUE(first->isDestroyed);
  EXPECT_FALSE(second->isDestroyed) << "another one is getting ready";
  // A tap neither waits for first nor needs time to get ready, so one frame is enough.
  third->Explode(BallActionData::ByPlayer());
  world.Frames();
  EXPECT_FALSE(third);
  EXPECT_TRUE(first) << "it still waits";
  world.Play(0.4f);
  EXPECT_FALSE(first);
  second->Explode(BallActionData());
  EXPECT_TRUE(second->isDestroyed);
}

TEST_F(SpecialBalls, WaitForTheCameraUnlessThePlayerTapsThem) {
  auto& cameraMoves = LevelFieldsManager::Instance->Get<OnGameFieldIndexChangeActions>()->OnScreenChangeCor;
  auto hit = Put("Rocket", "Normal", {-3, 0}), tapped = Put("Rocket", "Normal", {3, 0});
  world.Frames(2);
  cameraMoves.Raise(true);
  // Unlike a call made while another ball gets ready, this one is kept: hit goes off by itself
  // after Raise(false).
  hit->Explode(BallActionData());
  tapped->Explode(BallActionData::ByPlayer());
  world.Play(1);
  EXPECT_TRUE(hit);
  EXPECT_FALSE(tapped);
  cameraMoves.Raise(false);
  world.Play(0.2f);
  EXPECT_FALSE(hit);
}

TEST_F(SpecialBalls, NeighboursLightTntOnlyForThePlayer) {
  auto tnt = Put("TNT", "Normal", {0, 0});
  world.Frames(2);
  tnt->GetAffectedByNeighborWithPermission(BallActionData());
  EXPECT_FALSE(tnt->isDestroyed);
  tnt->GetAffectedByNeighborWithPermission(BallActionData::ByPlayer());
  world.Play(0.6f);
  EXPECT_FALSE(tnt);
}

using LargeGroup = std::pair<int, const char*>;
struct LargeGroups : OpenLevel, testing::WithParamInterface<LargeGroup> {};

TEST_P(LargeGroups, LeaveSpecialBallsThatATapSetsOff) {
  auto [size, kind] = GetParam();
  std::string row;
  // The row begins at x -4, so five balls end at 0, seven at 2 and nine at 4. Each size has a ball
  // at 0 0 for the tap.
  for (int i = 0; i < size; ++i) row += Format("{0}Red {1} 0", i ? ", " : "", i - 4);
  Open(row);
  Tap(0, 0);
  world.Frames(5);
  ASSERT_EQ(Balls(), 1);
  auto [index, ball] = *BallManager::Instance->BallsByIndex.begin();
  EXPECT_EQ(ball->MainType, kind);
  // Held where it is, so that the second tap at 0 0 still finds it after a second of play.
  ball->Pin();
  world.Play(1);
  EXPECT_EQ(Moves(), 19);
  Tap(0, 0);
  world.Play(1.5f);
  EXPECT_FALSE(ball);
  EXPECT_EQ(Moves(), 18);
}
INSTANTIATE_TEST_SUITE_P(Of, LargeGroups,
                         testing::Values(LargeGroup(5, "Rocket"), LargeGroup(7, "CrossRocket"),
                                         LargeGroup(9, "BombBomb")));

TEST_F(SpecialBalls, ParticlesArePulledToTheirTarget) {
  // Speed 0 leaves the pull as the one thing that can move the particles from 0 0 to the goal at x
  // 6.
  auto pulled = world.Load(R"({ "name": "Sparks", "ParticlesToTarget": { "Target": "Goal" },
    "Particles": { "PlaysAtOnce": false, "Burst": 5, "Duration": 0.1, "Speed": { "from": 0, "to": 0 } },
    "children": [{ "name": "Goal", "at": [6, 0] }] })");
  world.Frames(2);
  world.Call("ParticlesToTarget.MoveParticles");
  auto farthest = [&] {
    float most = 0;
    // Returning the place unchanged makes this walk a mere measurement.
    pulled->Get<Particles>()->MoveEach([&](Vector2 at, float) {
      most = std::max(most, Distance(at, {6, 0}));
      return at;
    });
    return most;
  };
  EXPECT_GT(farthest(), 5);
  world.Play(0.5f);
  // Without live particles farthest() would give 0, and the next check would pass for nothing.
  EXPECT_EQ(pulled->Get<Particles>()->LiveCount(), 5);
  EXPECT_LT(farthest(), 1);

  // With no target the component switches itself off.
  auto empty = world.Load(R"({ "ParticlesToTarget": {} })");
  world.Frames(2);
  EXPECT_FALSE(empty->Get<Component>()->IsEnabled());
}
