#include "level/balls/ColoredObstacle.h"

#include "level/balls/BallInfo.h"
#include "level/balls/BallPermissions.h"

DESCRIBE(ColoredObstacleInfoSO, MainTypeGetAffectedFrom, SubTypeGetAffectedFrom, ObstacleSprite)
DESCRIBE(ColoredObstacle, ObstacleSR)

class ApplyColoredObstacleSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<ColoredObstacle>();
    auto info = InfoOf<ColoredObstacleInfoSO>(*ball);
    if (!info) return false;
    ball->Wear(*info);
    Get<OnGetAffectedPermissionByBallTypes>()->TypesToAccept.push_back(
        {info->MainTypeGetAffectedFrom, {info->SubTypeGetAffectedFrom}});
    ball->SetName();
    return true;
  }
};
DESCRIBE(ApplyColoredObstacleSO)
