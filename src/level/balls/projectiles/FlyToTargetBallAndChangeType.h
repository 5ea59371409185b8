// A splash of paint that gives a coloured ball its sender's colour.
#pragma once
#include "level/balls/projectiles/FlySteeredToTargetBall.h"

class FlyToTargetBallAndChangeType : public FlySteeredToTargetBall {
 public:
  void SetData(std::string mainType, std::string subType);  // of the ball that sends it
  BallActionData actionData;

 private:
  Ref<BallBase> FindSuitableBall() override;
  Routine Fly() override;
};
