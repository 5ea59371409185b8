// What coloured balls do: how they look, pop, and take the pops of others.
#include "app/audio/AudioManager.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/BallNormal.h"
#include "level/balls/BallPermissions.h"
#include "level/balls/NormalBallInfoSO.h"
#include "level/balls/OnGetAffectedExplodeBall.h"
#include "level/core/Interaction.h"

// Puts on the pictures of the ball's colour.
class ApplyNormalBallSO : public ApplyBallInfo<BallNormal, NormalBallInfoSO> {
  void Apply(Ref<BallNormal> ball, Ref<NormalBallInfoSO> info) override { ball->ApplyInfo(info); }
};
DESCRIBE(ApplyNormalBallSO)

// Takes the honey off, or else the ice. Only a ball without covers pops; if a booster did it, its neighbours are hit.
class OnExplodeNormalBall : public OnActionBase {
  bool OnAction(const BallActionData& data) override {
    auto ball = Get<BallNormal>();
    ball->isDestroyed = !ball->IsHasHoney() && !ball->IsHasIce();
    Run(Explode(data));
    return true;
  }

  Routine Explode(BallActionData data) {
    Interaction game("Game");
    co_await EndOfFrame();
    auto ball = Get<BallNormal>();
    if (ball->IsHasHoney() || ball->IsHasIce()) {
      ball->TakeOneCoverOff();
      ball->isDestroyed = false;
      co_return;
    }
    if (data.isFromBoosterInput) HitNeighbours(data);
    if (!data.isFromUserInput) AudioManager::Instance->SmallPopSound();  // a tapped group sounds as one
    ball->Destroy();
  }

  void HitNeighbours(BallActionData data) {
    auto ball = AttachedBall();
    data.SetLastInteractedBall(ball->MainType, ball->SubType);
    auto asTapped = BallActionData::ByPlayer();  // neighbours that are choosy are hit as by a tap
    asTapped.SetLastInteractedBall(ball->MainType, ball->SubType);

    auto neighbours = ball->Neighboors;  // as they are now, whatever the hits do
    for (auto& [index, neighbour] : neighbours) {
      if (!neighbour || neighbour == ball || !neighbour->Get<OnGetAffectedExplodeBall>()) continue;
      if (neighbour->Get<OnGetAffectedPermissionByBallTypes>())
        neighbour->GetAffectedByNeighborWithPermission(asTapped);
      else neighbour->GetActionByName("OnGetAffectedByNeighbor").Raise(data);
    }
  }
};
DESCRIBE(OnExplodeNormalBall)

// The pop of a neighbour takes one cover off, and never pops the ball.
class OnGetAffectedExplodeNormalBall : public OnGetAffectedExplodeBall {
  bool OnAction(const BallActionData&) override {
    Get<BallNormal>()->TakeOneCoverOff();
    return true;
  }
};
DESCRIBE(OnGetAffectedExplodeNormalBall)
