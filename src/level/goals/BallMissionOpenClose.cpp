/*
 * Switches balls between open and closed and lets a hit collect one only while it can be
 * interacted with. The state of a ball is its BallHold::Closed hold, and GameRelevantDatas keeps a
 * shared copy for balls that start later. A game tick flips each ball and stores the result,
 * whereas TickSetOpenCloseState flips the shared copy alone.
 */
#include "level/goals/BallMissionOpenClose.h"

#include "foundation/remote/ScoresEditorClass.h"
#include "level/balls/ApplyBallInfo.h"
#include "level/balls/OnActionBase.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/Interaction.h"
#include "level/core/TickBase.h"

DESCRIBE(MissionOpenCloseBallInfoSO, OpenCloseButterflyBodySprite, OpenCloseButterflyWingSprite)
DESCRIBE(BallMissionOpenClose, OpenCloseAnimator, ButterflyBody, ButterflyWingLeft, ButterflyWingRight)

int BallMissionOpenClose::Worth(const ScoresEditorClass& scores) const { return scores.openCloseCollect; }
void BallMissionOpenClose::SetIsOpen(bool isOpen) {
  // The hold is the state itself, with no flag beside it, and IsOpen reads it back. Closed is what
  // holds, hence the negation.
  SetIsHeld(BallHold::Closed, !isOpen);
  if (OpenCloseAnimator) OpenCloseAnimator->Trigger(isOpen ? "Open" : "Close");
}

class ApplyMissionOpenCloseSO : public ApplyBallInfo<BallMissionOpenClose, MissionOpenCloseBallInfoSO> {
  void Apply(Ref<BallMissionOpenClose> ball, Ref<MissionOpenCloseBallInfoSO> info) override {
    ball->ButterflyBody->Sprite = info->OpenCloseButterflyBodySprite;
    ball->ButterflyWingLeft->Sprite = ball->ButterflyWingRight->Sprite = info->OpenCloseButterflyWingSprite;
  }
};
DESCRIBE(ApplyMissionOpenCloseSO)

// All of a level are open at the same time, those too that come later.
class OnGameTickMissionOpenClose : public OnActionBase {
  void OnStart() override {
    auto play = GameRelevantDatas::Instance;
    // A newcomer takes over the shared state. Without GameRelevantDatas it starts closed.
    Get<BallMissionOpenClose>()->SetIsOpen(play && play->OpenCloseCurrentState);
  }
  bool OnAction(const BallActionData&) override {
    auto ball = Get<BallMissionOpenClose>();
    ball->SetIsOpen(!ball->IsOpen());
    // Stores the ball's new state and does not flip the shared one. With two balls opening, true
    // is written twice, while two flips would cancel out.
    if (auto play = GameRelevantDatas::Instance) play->OpenCloseCurrentState = ball->IsOpen();
    return true;
  }
};
DESCRIBE(OnGameTickMissionOpenClose)

class OnExplodeMissionOpenClose : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = AttachedBall();
    // Comes before the Interaction, so a hit on a ball that is not interactable changes nothing
    // and reports false.
    if (!ball->isInteractable()) return false;
    Interaction game("Game");
    ball->isDestroyed = true;
    ball->Destroy();
    return true;
  }
};
DESCRIBE(OnExplodeMissionOpenClose)

// Only older levels begin with it.
class TickSetOpenCloseState : public TickBase {
  Routine Tick() override {
    auto play = GameRelevantDatas::Instance;
    // Touches no ball: those that start afterwards read the new value in their OnStart.
    play->OpenCloseCurrentState = !play->OpenCloseCurrentState;
    co_return;
  }
};
DESCRIBE(TickSetOpenCloseState)
