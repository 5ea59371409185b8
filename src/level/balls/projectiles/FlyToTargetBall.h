// A projectile that picks a ball, flies to it and does something to it there. If its ball goes it picks another one; if
// there is none, it goes too. Create it, give it its data, then start its flight.
#pragma once
#include "level/balls/BallBase.h"

class FlyToTargetBall : public Component {
 public:
  void StartFlight();

  Ref<BallBase> BallToFlyTo;
  float MaxFlightTime = 3, CurrentFlightTime = 0;  // seconds
  float CheckDistance = 0.2f;                      // metres at which it has arrived

 protected:
  virtual Ref<BallBase> FindSuitableBall() = 0;  // and reserves it
  virtual Routine Fly() = 0;

  virtual Vector2 TargetPoint() const { return BallToFlyTo->object->Position(); }
  bool IsOnItsWay();        // false once it is there, or late, or without a ball to fly to
  bool HasReached() const;  // the ball itself, or nearly
};
