// What projectiles put in the place of a coloured ball.
#pragma once
#include <optional>

#include "level/balls/BallBase.h"
#include "level/balls/special/ExplosionAreas.h"
#include "level/balls/special/ISpecialMergeMainAndSubTypes.h"

struct BallReplacement {
  BallReplacement() {}
  std::string normalBallSubTypesToChange;  // the colour whose balls are replaced
  std::string mainTypeToChangeTo, subTypeToChangeTo;
  bool isFromUserInput = false;  // how the new ball explodes, and after how long
  float waitTime = 0;
  bool explodeBall = false;  // at once
  float zRotation = 0;       // degrees; rockets stand upright at 0
  std::optional<RocketBallExplosionAreaProperties> rocketBallExplosionAreaProperties;
  std::optional<BombBallExplosionAreaProperties> bombBallExplosionAreaProperties;

  // By one of the lights that a disco ball sends out. What they make goes off one after the other.
  static BallReplacement ByLight(int number, float pause, std::string colour, const MainAndSubType& kind);
  void MakeRocket(const RocketBallExplosionAreaProperties& area, float verticalChance);

  Ref<BallBase> FindTarget() const;              // and reserves it
  Ref<BallBase> Create(Vector2 position) const;  // none if there is no such kind
  void Explode(BallBase& created) const;
};
