// Marks a coloured ball of the disco ball's colour and pops it when told, or as soon as it is there.
#pragma once
#include "level/balls/projectiles/FlyStraightToTargetBall.h"

class FlyToTargetBallAndExplodeBall : public FlyStraightToTargetBall {
 public:
  FlyToTargetBallAndExplodeBall() : FlyStraightToTargetBall("DiscoFlyParticle") {}
  void SetData(std::string mainType, std::string subType);  // of the ball that sends it
  BallActionData actionData;
  bool PopsOnArrival = false;

 private:
  Ref<BallBase> FindSuitableBall() override;
  Ref<BallBase> Arrive() override;
  void ExplodeTarget() override;
};
