/*
 * Runs a two-step collectable whose only state is AmountToDestroy. ApplyMissionColorCollectSO sets
 * that count, the pictures and effects, and tells the ball's permission which type may affect it.
 * OnExplodeMissionColorCollect chooses its effects by the count as it stood before the hit, then
 * lowers it and destroys the ball below 1.
 */
#include "level/goals/BallMissionColorCollect.h"

#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/BallPermissions.h"
#include "level/balls/OnActionBase.h"
#include "level/balls/ShowBriefly.h"
#include "level/core/Interaction.h"
#include "level/files/AdditionalData.h"

DESCRIBE(MissionColorCollectBallInfoSO, MainTypeGetAffectedFrom, SubTypeGetAffectedFrom, MissionColorCollectSprite,
         MissionColorCollectSoilSprite, MissionColorCollectExplodeParticle, MissionColorCollectSoilParticle)
DESCRIBE(BallMissionColorCollectData, AmountToDestroy, MainTypeGetAffectedFrom, SubTypeGetAffectedFrom)
DESCRIBE(BallMissionColorCollect, MissionColorCollectData, MissionColorCollectSR, MissionColorCollectSoilSR)

int BallMissionColorCollect::Worth(const ScoresEditorClass& scores) const { return scores.coloredCollect; }
void BallMissionColorCollect::ReadOwnData(const std::string& json) {
  MissionColorCollectData = ReadAdditionalData<BallMissionColorCollectData>(json);
}
std::string BallMissionColorCollect::OwnData() const { return ToJson(MissionColorCollectData); }

// Every one takes two hits, whatever its level says.
class ApplyMissionColorCollectSO : public ApplyBallInfo<BallMissionColorCollect, MissionColorCollectBallInfoSO> {
  void Apply(Ref<BallMissionColorCollect> ball, Ref<MissionColorCollectBallInfoSO> info) override {
    // Puts the count back to its default of 2 and empties both type names, which the next lines
    // fill from the info. Values read from a level before this do not last.
    ball->MissionColorCollectData = {};
    ball->MissionColorCollectData.MainTypeGetAffectedFrom = info->MainTypeGetAffectedFrom;
    ball->MissionColorCollectData.SubTypeGetAffectedFrom = info->SubTypeGetAffectedFrom;
    ball->MissionColorCollectSR->Sprite = info->MissionColorCollectSprite;
    ball->MissionColorCollectSoilSR->Sprite = info->MissionColorCollectSoilSprite;
    ball->MissionColorCollectExplodeParticleTemplate = info->MissionColorCollectExplodeParticle;
    ball->MissionColorCollectSoilParticleTemplate = info->MissionColorCollectSoilParticle;
    // A ball without this permission component keeps the type names in its data but gets no entry
    // here.
    if (auto permission = Get<OnGetAffectedPermissionByBallTypes>())
      permission->TypesToAccept.push_back({info->MainTypeGetAffectedFrom, {info->SubTypeGetAffectedFrom}});
  }
};
DESCRIBE(ApplyMissionColorCollectSO)

class OnExplodeMissionColorCollect : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    Interaction game("Game");
    auto ball = Get<BallMissionColorCollect>();
    // A reference, so the count that goes down below is the one that OwnData writes.
    int& hitsLeft = ball->MissionColorCollectData.AmountToDestroy;
    if (hitsLeft >= 2) ShowBriefly(ball->MissionColorCollectSoilParticleTemplate, object->Position());
    // Exactly 2, so that with a higher count the soil would throw particles but stay until the
    // count has come down to 2.
    if (hitsLeft == 2) ball->MissionColorCollectSoilSR->object->SetActive(false);
    if (hitsLeft == 1) ShowBriefly(ball->MissionColorCollectExplodeParticleTemplate, object->Position());
    // Must follow the effects, which go by the old count. From 2, the first hit hides the soil and
    // leaves 1, and the second shows the explosion, leaves 0 and destroys the ball. Both return
    // true.
    --hitsLeft;
    ball->isDestroyed = hitsLeft < 1;
    if (ball->isDestroyed) ball->Destroy();
    return true;
  }
};
DESCRIBE(OnExplodeMissionColorCollect)
