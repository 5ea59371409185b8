/*
 * Flies straight to the ball in fixed steps, then follows the ball that Arrive returns. The game
 * interaction lasts from the start until TryExplodeTargetBall, the flight's own one only until
 * arrival.
 */
#include "level/balls/projectiles/FlyStraightToTargetBall.h"

DESCRIBE(FlyStraightToTargetBall, FlightSpeed, reachParticle)

Routine FlyStraightToTargetBall::Fly() {
  game = std::make_unique<Interaction>("Game");
  {
    Interaction flight(flightGroup);
    while (IsOnItsWay()) {
      Vector2 way = TargetPoint() - object->Position();
      // Never more than the way that is left, so it can't overshoot. At speed 8 a step of 0.02
      // seconds covers 0.16.
      float step = std::min(way.Length(), FlightSpeed * Time::Delta());
      object->SetPosition(object->Position() + way * (step / way.Length()));
      CurrentFlightTime += Time::Delta();
      co_await NextFixedStep();
    }
  }
  if (reachParticle) reachParticle->SetActive(true);
  for (auto ball = Arrive(); ball; co_await NextFrame()) object->SetPosition(ball->object->Position());
}

void FlyStraightToTargetBall::TryExplodeTargetBall() {
  static constexpr float secondsToLive = 0.5f;
  ExplodeTarget();
  game.reset();
  object->SetActive(false);
  object->Destroy(secondsToLive);
}
