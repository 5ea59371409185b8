/*
 * Sends projectiles from ball to ball and checks what they aim at, hold back and leave behind. A
 * flight needs its data first, then its start; the target goes only when the projectile is told to
 * explode it.
 */
#include "BallKinds.h"
#include "level/balls/projectiles/FlyToTargetBallAndExplodeBall.h"
#include "level/balls/projectiles/FlyToTargetBallAndReplaceBall.h"

struct Projectiles : BallKinds {
  // The template is made on the spot, with one component of the same name as itself.
  template <class T> Ref<T> Make(const char* name, Vector2 at = {}) {
    world.Define(name, Format(R"({ "{0}": {} })", name));
    return Template(name).Create<T>(at);
  }
};

TEST_F(Projectiles, WaitOnTheirBallsUntilTold) {
  auto near = Put("Normal", "Red", {2, 0}), far = Put("Normal", "Red", {4, 3});
  Put("Normal", "Blue", {1, 0});
  world.Frames(2);
  std::vector<Ref<FlyToTargetBallAndExplodeBall>> sent;
  for (int i = 0; i < 3; ++i) {
    sent.push_back(Make<FlyToTargetBallAndExplodeBall>("FlyToTargetBallAndExplodeBall"));
    sent.back()->SetData("Disco", "Red");
    sent.back()->StartFlight();
  }
  // Two Reds for three projectiles: the third finds no free target and is gone, so two
  // interactions stay open until their balls explode.
  world.Play(1);
  EXPECT_FALSE(sent[2]) << "each ball is sought once";
  EXPECT_EQ(world.Read("InteractionManager.TotalInteractionCount"), "2");
  sent[0]->TryExplodeTargetBall();
  sent[1]->TryExplodeTargetBall();
  world.Frames(2);
  EXPECT_FALSE(near);
  EXPECT_FALSE(far);
  EXPECT_EQ(world.Read("InteractionManager.TotalInteractionCount"), "0");
}

TEST_F(Projectiles, PutSpecialBallsInTheirPlace) {
  auto popped = Put("Normal", "Red", {0, 6}), ball = Put("Normal", "Red", {3, 0});
  world.Frames(2);
  auto sent = Make<FlyToTargetBallAndReplaceBall>("FlyToTargetBallAndReplaceBall");
  BallReplacement rocket;
  rocket.normalBallSubTypesToChange = "Red";
  rocket.mainTypeToChangeTo = "Rocket", rocket.subTypeToChangeTo = "Normal";
  rocket.isFromUserInput = true, rocket.zRotation = 90;
  sent->SetData(rocket);
  sent->StartFlight();
  world.Frames(3);
  // This takes one of the two Reds away in mid-flight, which leaves the one at 3, 0 to be
  // replaced.
  popped->Destroy();
  world.Play(1);
  EXPECT_FALSE(ball) << "it flew on to the next one";
  ASSERT_TRUE(sent->spawnedBall);
  EXPECT_NEAR(sent->spawnedBall->object->Rotation(), 90, 0.01f);
  sent->TryExplodeTargetBall();
  world.Frames(2);
  EXPECT_FALSE(sent->spawnedBall);
}
