// Marks a coloured ball of the disco ball's colour and pops it when told.
#pragma once
#include "level/balls/projectiles/FlyStraightToTargetBall.h"

class FlyToTargetBallAndExplodeBall : public FlyStraightToTargetBall {
 public:
  FlyToTargetBallAndExplodeBall() : FlyStraightToTargetBall("DiscoFlyParticle") {}
  void SetData(std::string mainType, std::string subType);  // of the ball that sends it
  BallActionData actionData;

 private:
  Ref<BallBase> FindSuitableBall() override;
  Ref<BallBase> Arrive() override { return BallToFlyTo; }
  void ExplodeTarget() override;
};
