// What projectiles put in the place of a coloured ball.
#pragma once
#include <optional>

#include "level/balls/BallBase.h"
#include "level/balls/special/ExplosionAreas.h"

struct BallReplacement {
  BallReplacement() {}
  std::string normalBallSubTypesToChange;  // the colour whose balls are replaced
  std::string mainTypeToChangeTo, subTypeToChangeTo;
  bool isFromUserInput = false;  // how the new ball explodes, and after how long
  float waitTime = 0;
  bool explodeBall = false;  // at once
  float zRotation = 0;       // degrees; a rocket's direction
  std::optional<RocketBallExplosionAreaProperties> rocketBallExplosionAreaProperties;
  std::optional<BombBallExplosionAreaProperties> bombBallExplosionAreaProperties;

  Ref<BallBase> FindTarget() const;              // and reserves it
  Ref<BallBase> Create(Vector2 position) const;  // none if there is no such kind
  void Explode(BallBase& created) const;
};
