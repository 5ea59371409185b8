/*
 * Lets the list of pictures decide how many hits a ball takes. ApplyMissionCollectSO copies the
 * list, derives AmountToDestroy from its length and fits collider and rolling picture to the
 * shape. Each hit then either steps to the next picture or, with no hits left, destroys the ball.
 * AmountToDestroy doubles as the index of the picture shown.
 */
#include "level/goals/BallMissionCollect.h"

#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/OnActionBase.h"
#include "level/balls/OnUpdateStabilizeGivenObjects.h"
#include "level/balls/RollingPicture.h"
#include "level/balls/ShowBriefly.h"
#include "level/core/Interaction.h"

DESCRIBE(FruitShape, Size, Offset, Lean)
DESCRIBE(MissionCollectBallInfoSO, Shape, MissionCollectSprites, MissionCollectExplodeParticle)
DESCRIBE(BallMissionCollect, AmountToDestroy, MissionCollectSR)

int BallMissionCollect::Worth(const ScoresEditorClass& scores) const { return scores.normalCollect; }
void BallMissionCollect::ShowHitsLeft() const {
  int last = int(MissionCollectSprites.size()) - 1;
  // The clamp keeps the index inside the list. An empty list leaves the present picture alone.
  if (last >= 0) MissionCollectSR->Sprite = MissionCollectSprites[std::clamp(AmountToDestroy, 0, last)];
}

void BallMissionCollect::TakeShape(const FruitShape& shape) {
  if (auto capsule = Get<CapsuleCollider>()) {
    capsule->Size = shape.Size;
    capsule->Offset = shape.Offset;
  }
  if (auto rolling = MissionCollectSR->Get<RollingPicture>()) {
    rolling->Lean = shape.Lean;
    // A long shape has a width below 0.85 of its height. The default of 1.04 by 1.04 is not long,
    // so its RollingPicture is off.
    rolling->SetEnabled(shape.IsLong());
  }
}

class ApplyMissionCollectSO : public ApplyBallInfo<BallMissionCollect, MissionCollectBallInfoSO> {
  void Apply(Ref<BallMissionCollect> ball, Ref<MissionCollectBallInfoSO> info) override {
    ball->MissionCollectSprites = info->MissionCollectSprites;
    ball->MissionCollectExplodeParticleTemplate = info->MissionCollectExplodeParticle;
    // Three pictures give 2: two hits count down to 0 and the third collects. The list must be
    // copied before this and before ShowHitsLeft, which reads both.
    ball->AmountToDestroy = int(ball->MissionCollectSprites.size()) - 1;
    ball->ShowHitsLeft();
    ball->TakeShape(info->Shape);
    if (std::ranges::count(missionCollectSubTypesToNotStabilize, ball->SubType) > 0)
      if (auto stabilizer = Get<OnUpdateStabilizeGivenObjects>()) object->Destroy(stabilizer);
  }

 public:
  std::vector<std::string> missionCollectSubTypesToNotStabilize;  // these roll
};
DESCRIBE(ApplyMissionCollectSO, missionCollectSubTypesToNotStabilize)

class OnExplodeMissionCollect : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    Interaction game("Game");
    auto ball = Get<BallMissionCollect>();
    ShowBriefly(ball->MissionCollectExplodeParticleTemplate, object->Position());
    // Tested before the count goes down, so a ball at 0 still takes this one hit. Only the hit
    // that destroys it returns true.
    ball->isDestroyed = ball->AmountToDestroy < 1;
    if (ball->isDestroyed) {
      ball->Destroy();
      return true;
    }
    --ball->AmountToDestroy;
    ball->ShowHitsLeft();
    return false;
  }
};
DESCRIBE(OnExplodeMissionCollect)
