// Flies from the top bar into the field and puts a special ball in the place of a coloured one.
#pragma once
#include "level/balls/projectiles/BallReplacement.h"
#include "level/balls/projectiles/FlySteeredToTargetBall.h"

class FlyToTargetBallAndReplaceBallOnUILayer : public FlySteeredToTargetBall {
 public:
  void SetData(BallReplacement data) { replacement = std::move(data); }
  void Land();                // now, wherever it is
  float MinimumVelocity = 1;  // along each axis

 private:
  Ref<BallBase> FindSuitableBall() override;
  Routine Fly() override;
  Vector2 TargetPoint() const override { return target; }  // as seen from the top bar when it was chosen
  Vector2 FirstDirection() const override;
  Vector2 Adjusted(Vector2 velocity) const override;
  void Replace();

  BallReplacement replacement;
  Vector2 target;
};
