/*
 * Dresses an obstacle in the sprite of its info and lets it be hit by the one pair of types named
 * there. The pair is added to the types already accepted and doesn't replace them.
 */
#include "level/balls/ColoredObstacle.h"

#include "level/balls/ApplyBallInfo.h"
#include "level/balls/BallPermissions.h"

DESCRIBE(ColoredObstacleInfoSO, MainTypeGetAffectedFrom, SubTypeGetAffectedFrom, ObstacleSprite)
DESCRIBE(ColoredObstacle, ObstacleSR)

class ApplyColoredObstacleSO : public ApplyBallInfo<ColoredObstacle, ColoredObstacleInfoSO> {
  void Apply(Ref<ColoredObstacle> ball, Ref<ColoredObstacleInfoSO> info) override {
    ball->Wear(*info);
    Get<OnGetAffectedPermissionByBallTypes>()->TypesToAccept.push_back(
        {info->MainTypeGetAffectedFrom, {info->SubTypeGetAffectedFrom}});
  }
};
DESCRIBE(ApplyColoredObstacleSO)
