// Pops a coloured ball and puts a special one in its place, which goes off there at once or when told.
#pragma once
#include "level/balls/projectiles/BallReplacement.h"
#include "level/balls/projectiles/FlyStraightToTargetBall.h"

class FlyToTargetBallAndReplaceBall : public FlyStraightToTargetBall {
 public:
  FlyToTargetBallAndReplaceBall() : FlyStraightToTargetBall("FlyToTargetAndReplace") { FlightSpeed = 15; }
  void SetData(BallReplacement data) { replacement = std::move(data); }
  Ref<BallBase> spawnedBall;

 private:
  Ref<BallBase> FindSuitableBall() override { return replacement.FindTarget(); }
  Ref<BallBase> Arrive() override;
  void ExplodeTarget() override;
  void OnDestroyed() override;
  BallReplacement replacement;
};

Ref<FlyToTargetBallAndReplaceBall> SendReplacingLight(Template light, Vector2 from, BallReplacement replacement);
