#include "level/balls/ColoredObstacle.h"

#include "level/core/BallPermissions.h"
#include "level/core/BallTypesDataManager.h"

DESCRIBE(ColoredObstacleInfoSO, MainTypeGetAffectedFrom, SubTypeGetAffectedFrom, ObstacleSprite)
DESCRIBE(ColoredObstacle, ObstacleSR)

class ApplyColoredObstacleSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<ColoredObstacle>();
    auto catalogue = BallTypesDataManager::Instance;
    Ref<BaseBallInfoAsset> found;
    if (!catalogue || !catalogue->TryGetBallInfoAssetByType(ball->MainType, ball->SubType, found)) return false;
    auto& info = dynamic_cast<ColoredObstacleInfoSO&>(*found);
    ball->Wear(info);
    Get<OnGetAffectedPermissionByBallTypes>()->TypesToAccept.push_back(
        {info.MainTypeGetAffectedFrom, {info.SubTypeGetAffectedFrom}});
    ball->SetName();
    return true;
  }
};
DESCRIBE(ApplyColoredObstacleSO)
