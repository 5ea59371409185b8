/*
 * Shoots a projectile off along its own rotation, then bends its course towards the target every
 * frame until the base class says the flight is over.
 */
#include "level/balls/projectiles/FlySteeredToTargetBall.h"

DESCRIBE(FlySteeredToTargetBall, FirstImpulseSpeed, ObjRB)

Vector2 FlySteeredToTargetBall::FirstDirection() const { return Vector2{0, 1}.Turned(object->Rotation()); }

Routine FlySteeredToTargetBall::Steer() {
  // Impulse divided by mass is speed: 8 at a mass of 2 starts at 4.
  Vector2 velocity = FirstDirection() * (FirstImpulseSpeed / ObjRB->Mass);
  while (IsOnItsWay()) {
    velocity = Adjusted(flight.Steer(velocity, TargetPoint() - object->Position(), Time::Delta()));
    ObjRB->Velocity = velocity;
    CurrentFlightTime += Time::Delta();
    co_await EndOfFrame();
  }
}
