// A box that only balls of its colour can break.
#include "app/audio/AudioManager.h"
#include "engine/View.h"
#include "level/core/BallInfo.h"
#include "level/core/BallPermissions.h"
#include "level/core/Interaction.h"

class ColoredBoxBallInfoSO : public BaseBallInfoAsset {
 public:
  std::string MainTypeGetAffectedFrom, SubTypeGetAffectedFrom;
  Sprite ColoredBoxSprite;
};
DESCRIBE(ColoredBoxBallInfoSO, MainTypeGetAffectedFrom, SubTypeGetAffectedFrom, ColoredBoxSprite)

class BallColoredBox : public BallBase {
 public:
  Ref<Picture> ColoredBoxSR;
};
DESCRIBE(BallColoredBox, ColoredBoxSR)

class ApplyColoredBoxBallSO : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<BallColoredBox>();
    auto info = InfoOf<ColoredBoxBallInfoSO>(*ball);
    if (!info) return false;
    ball->ColoredBoxSR->Sprite = info->ColoredBoxSprite;
    Get<OnGetAffectedPermissionByBallTypes>()->TypesToAccept.push_back(
        {info->MainTypeGetAffectedFrom, {info->SubTypeGetAffectedFrom}});
    ball->SetName();
    return true;
  }
};
DESCRIBE(ApplyColoredBoxBallSO)

class OnExplodeColoredBox : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    AttachedBall()->isDestroyed = true;
    Run(Break());
    return true;
  }
  Routine Break() {
    Interaction game("Game");
    AudioManager::Instance->PlaySound(GameAudioNames::ColoredBoxExp);
    co_await EndOfFrame();
    AttachedBall()->Destroy();
  }
};
DESCRIBE(OnExplodeColoredBox)
