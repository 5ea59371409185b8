// A projectile that is shot upwards and curves towards its ball.
#pragma once
#include "level/balls/projectiles/FlyToTargetBall.h"
#include "level/balls/projectiles/SteeredFlight.h"

class FlySteeredToTargetBall : public FlyToTargetBall {
 public:
  float FirstImpulseSpeed = 8;

 protected:
  Routine Steer();  // until it has arrived
  virtual Vector2 FirstDirection() const;
  virtual Vector2 Adjusted(Vector2 velocity) const { return velocity; }

  SteeredFlight flight;
  Ref<Body> ObjRB;
};
