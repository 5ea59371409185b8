// A flask of paint. When it breaks, it colours balls of other colours.
#include "app/audio/AudioManager.h"
#include "engine/View.h"
#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/BallManager.h"
#include "level/balls/OnActionBase.h"
#include "level/balls/projectiles/FlyToTargetBallAndChangeType.h"

// The flask's cover and paint, kept in its info; ApplyColorConvertSO hands both to the ball.
class ColorConvertBallInfoSO : public BaseBallInfoAsset {
 public:
  Sprite ColorConvertCoverSprite;
  Template ColorConvertParticleTemplate;  // its paint on its way to a ball
};
DESCRIBE(ColorConvertBallInfoSO, ColorConvertCoverSprite, ColorConvertParticleTemplate)

class BallColorConvert : public BallBase {
  int Worth(const ScoresEditorClass& scores) const override { return scores.colorConvertObstacle; }

 public:
  Ref<Picture> ColorConvertCoverSR;
  // Comes from the info through Apply. OnExplodeColorConvert creates its flights from it, so Apply
  // has to run before the ball breaks.
  Template ColorConvertParticleTemplate;
};
DESCRIBE(BallColorConvert, ColorConvertCoverSR, ColorConvertParticleTemplate)

class ApplyColorConvertSO : public ApplyBallInfo<BallColorConvert, ColorConvertBallInfoSO> {
  void Apply(Ref<BallColorConvert> ball, Ref<ColorConvertBallInfoSO> info) override {
    ball->ColorConvertCoverSR->Sprite = info->ColorConvertCoverSprite;
    ball->ColorConvertParticleTemplate = info->ColorConvertParticleTemplate;
  }
};
DESCRIBE(ApplyColorConvertSO)

class OnExplodeColorConvert : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = Get<BallColorConvert>();
    // Set before anything else: in a chain of boosters OnExplodeImmediatelySpawnParticles shows
    // its effect only for a ball already marked.
    ball->isDestroyed = true;
    AudioManager::Instance->PlaySoundOneShot(GameAudioNames::ColorConvertBall);
    // Counted once, before any paint flies. With 3 targets and a limit of 5, three flights start;
    // with 8, five. Without targets none start, and the flask still goes.
    int targets = int(BallManager::Instance->GetBallByMainTypeAsList(MainBallTypeToTarget).size());
    for (int i = 0; i < std::min(MaxAmountOfBallsToExplode, targets); ++i) {
      auto paint = ball->ColorConvertParticleTemplate.Create<FlyToTargetBallAndChangeType>(object->Position());
      paint->object->SetRotation(Random::Range(-60.0f, 60.0f));  // they fan out
      // The paint carries the flask's own types, read while the flask still exists; that's why
      // Destroy comes after the loop.
      paint->SetData(ball->MainType, ball->SubType);
      paint->StartFlight();
    }
    ball->Destroy();
    return true;
  }

 public:
  int MaxAmountOfBallsToExplode = 5;
  std::string MainBallTypeToTarget = "Normal";
};
DESCRIBE(OnExplodeColorConvert, MaxAmountOfBallsToExplode, MainBallTypeToTarget)
