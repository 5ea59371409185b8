/*
 * Follows a rocket that lies out of sight until it has flown back to where it can be used. The
 * times played are chosen to stop before, during and after the flight, because the collider is off
 * only on the way.
 */
#include "BallKinds.h"
#include "level/balls/special/IOnSpecialBallStuck.h"

struct StuckSpecialBalls : BallKinds {
  Ref<BallBase> PutOutOfSight() {
    auto rocket = Put("Rocket", "Normal", {0, -30});
    rocket->isVisible = false;
    return rocket;
  }
};

TEST_F(StuckSpecialBalls, FlyToABallInSight) {
  auto seen = Put("Normal", "Red", {2, 3});
  auto rocket = PutOutOfSight();
  // The stops are at 2.9, 3.2 and 3.6 seconds: still waiting, in flight, and landed beside the red
  // ball.
  world.Play(2.9f);
  EXPECT_FLOAT_EQ(rocket->object->Position().y, -30);
  world.Play(0.3f);
  EXPECT_FALSE(rocket->Collider->IsEnabled());
  world.Play(0.4f);
  EXPECT_LT(Distance(rocket->object->Position(), seen->object->Position()), 1.1f);
  EXPECT_TRUE(rocket->Collider->IsEnabled());
}

TEST_F(StuckSpecialBalls, FlyWhereTheyAreSent) {
  auto rocket = Put("Rocket", "Normal", {0, -30});
  // The 1 is the delay in seconds: nothing moves at 0.9, and at 1.6 the rocket has arrived.
  rocket->Get<IOnSpecialBallStuck>()->StartMoveToPlaceWithAnimation({2, 3}, 1);
  world.Play(0.9f);
  EXPECT_FLOAT_EQ(rocket->object->Position().y, -30);
  world.Play(0.7f);
  EXPECT_LT(Distance(rocket->object->Position(), {2, 3}), 0.5f);
  EXPECT_TRUE(rocket->Collider->IsEnabled());
}

TEST_F(StuckSpecialBalls, AreSolidAgainWhenTheCheckBeginsAnew) {
  Put("Normal", "Red", {2, 3});
  auto rocket = PutOutOfSight();
  world.Play(3.2f);
  ASSERT_FALSE(rocket->Rigidbody->IsSimulated);
  // Called in mid-flight, it must give back the collider and the simulation that the flight took
  // away.
  rocket->Get<IOnSpecialBallStuck>()->CheckVisibilityAndFindPlace();
  EXPECT_TRUE(rocket->Collider->IsEnabled());
  EXPECT_TRUE(rocket->Rigidbody->IsSimulated);
}
