/*
 * Dresses a patch of ground with the pictures of its kind, hands the ivy template on to the
 * GroundIvy among its children, and takes the patch's worth from the scores.
 */
#include "level/goals/BallMissionUnderCollect.h"

#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/OnExplodeBreak.h"
#include "level/goals/GroundIvy.h"

DESCRIBE(MissionUnderCollectBallInfoSO, UnderCollectBackFillTexture, UnderCollectTexture, IvyTemplateObj)
DESCRIBE(BallMissionUnderCollect, UnderCollectSR, UnderCollectTextureSR)

int BallMissionUnderCollect::Worth(const ScoresEditorClass& scores) const { return scores.underCollect; }

class ApplyMissionUnderCollectSO : public ApplyBallInfo<BallMissionUnderCollect, MissionUnderCollectBallInfoSO> {
  void Apply(Ref<BallMissionUnderCollect> ball, Ref<MissionUnderCollectBallInfoSO> info) override {
    ball->UnderCollectSR->Sprite = info->UnderCollectBackFillTexture;
    // GroundIvy ignores balls while its template is unset, so one that begins to overlap before
    // this has run gets no ivy.
    if (auto ivy = ball->object->GetInChildren<GroundIvy>()) ivy->IvyTemplateObj = info->IvyTemplateObj;
    if (ball->UnderCollectTextureSR) ball->UnderCollectTextureSR->Sprite = info->UnderCollectTexture;
  }
};
DESCRIBE(ApplyMissionUnderCollectSO)

class OnExplodeUnderCollect : public OnExplodeBreak {
 public:
  OnExplodeUnderCollect() : OnExplodeBreak(GameAudioNames::Blank) {}
};
DESCRIBE(OnExplodeUnderCollect)
