// Behaviours by which goal balls tell the goals that they come into play, change and are collected.
#include "level/balls/OnStartCheckVisibility.h"
#include "level/core/InteractionManager.h"
#include "level/goals/BallMissionFragileCollect.h"
#include "level/goals/MissionsManager.h"
#include "level/goals/OnObjDisableTryCountForMission.h"

DESCRIBE(OnObjDisableTryCountForMission)

bool OnObjDisableTryCountForMission::OnAction(const BallActionData&) {
  auto ball = AttachedBall();
  auto goals = MissionsManager::Instance;
  // The ball's position is where the picture will set off from. Without a manager nothing counts,
  // and the action still reports true.
  if (goals) goals->TryIncreaseToMissions(ball->MainType, ball->SubType, object->Position());
  return true;
}

// Only what doesn't split any further.
class OnObjDisableFragileTryCountForMission : public OnObjDisableTryCountForMission {
  bool OnAction(const BallActionData& data) override {
    // A ball that still has hits left isn't collected yet, so the count has to be at 0 or below
    // before the base class reports it.
    if (Get<BallMissionFragileCollect>()->MissionFragileCollectData.AmountToDestroy > 0) return false;
    return OnObjDisableTryCountForMission::OnAction(data);
  }
};
DESCRIBE(OnObjDisableFragileTryCountForMission)

// --- what is in play
class OnObjDisableRemoveFromMissionCurrentInGame : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = AttachedBall();
    if (auto goals = MissionsManager::Instance)
      goals->TryDecreaseCurrentlyInGame(ball->MainType, ball->SubType, ball->Index);
    return true;
  }
};
DESCRIBE(OnObjDisableRemoveFromMissionCurrentInGame)

// Nothing uses it today.
class OnStartTryIncreaseMissionsCurrentInGame : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    auto ball = AttachedBall();
    if (auto goals = MissionsManager::Instance)
      goals->TryIncreaseCurrentlyInGame(ball->MainType, ball->SubType, ball->Index);
    return true;
  }
};
DESCRIBE(OnStartTryIncreaseMissionsCurrentInGame)

static void ChangeInGame(const BallBase& ball, const std::string& previousSubType, int times) {
  auto goals = MissionsManager::Instance;
  if (!goals) return;
  // Takes the ball back under its old sub type, then adds it under the new one. With 3 times, a
  // goal for the old sub type loses 3 and one for the new gains 3, while a goal for all sub types
  // ends where it was. The order matters there: if the ball hadn't been added yet, the decreases
  // are refused and the increases count it; the other way round they would cancel out.
  for (int i = 0; i < times; ++i) goals->TryDecreaseCurrentlyInGame(ball.MainType, previousSubType, ball.Index);
  for (int i = 0; i < times; ++i) goals->TryIncreaseCurrentlyInGame(ball.MainType, ball.SubType, ball.Index);
}

class OnTypeChangeCheckForMission : public OnActionBase {
  bool OnAction(const BallActionData& data) override {
    ChangeInGame(*AttachedBall(), data.PreviousSubType, 1);
    return true;
  }
};
DESCRIBE(OnTypeChangeCheckForMission)

class OnTypeChangeCheckForFragileMission : public OnActionBase {
  bool OnAction(const BallActionData& data) override {
    // Such a ball stands for as many things as AmountToDestroy() says, so it moves that many from
    // one sub type to the other; 0 moves none.
    ChangeInGame(*AttachedBall(), data.PreviousSubType, Get<BallMissionFragileCollect>()->AmountToDestroy());
    return true;
  }
};
DESCRIBE(OnTypeChangeCheckForFragileMission)

// --- while two disco balls merge, nothing else may break
class OnTypeChangeFragileSetInteractable : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    // The action returns at once, and the routine goes on over the following frames.
    Run(WaitForMerge());
    return true;
  }
  Routine WaitForMerge() {
    auto ball = AttachedBall();
    // The hold is set anew in each frame of the merge. If no merge is running, the loop is skipped
    // and the hold is released right away.
    for (; InteractionManager::IsAnyInteractionRunning("DiscoDiscoMerge"); co_await NextFrame())
      ball->SetIsHeld(BallHold::DiscoDiscoMerge, true);
    ball->SetIsHeld(BallHold::DiscoDiscoMerge, false);
  }
};
DESCRIBE(OnTypeChangeFragileSetInteractable)

// --- a goal that can't be seen is reported each time
class OnStartCheckMissionBallVisibility : public OnStartCheckVisibility {
  void EventSender(const VisibilityCheckData& ball) override { Reported.Raise(ball, true); }
};
DESCRIBE(OnStartCheckMissionBallVisibility)
