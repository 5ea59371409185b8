// What single balls do otherwise in levels of the older kind.
#include "foundation/remote/EditorClassInitializer.h"
#include "level/balls/BallNormal.h"
#include "level/balls/OnGetAffectedExplodeBall.h"
#include "level/core/GameLooperManager.h"

class OnStartShowPin : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    if (auto pin = object->Child("Pin")) pin->SetActive(true);
    return true;
  }
};
DESCRIBE(OnStartShowPin)

// A plant lies loose on its soil after the first hit.
class OnExplodeComeLoose : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    AttachedBall()->UnPin();
    return true;
  }
};
DESCRIBE(OnExplodeComeLoose)

// A ball in honey explodes as if it popped, though it only loses that.
class OnGetAffectedExplodeHoney : public OnGetAffectedExplodeBall {
  bool OnAction(const BallActionData& data) override {
    auto ball = Get<BallNormal>();
    if (ball->IsHasHoney()) ball->Explode(data);
    else ball->RemoveIce();
    return true;
  }
};
DESCRIBE(OnGetAffectedExplodeHoney)

// A flask scores once more for its paint, and twice if a coloured ball has broken it.
class OnExplodeScorePaint : public OnActionBase {
  bool OnAction(const BallActionData& data) override {
    auto& worth = EditorClassInitializer::Instance->Scores();
    int times = data.LastInteractedBallMainType == "Normal" ? 2 : 1;
    AttachedBall()->Score = worth.singleScore + times * worth.colorConvertObstacle;
    return true;
  }
};
DESCRIBE(OnExplodeScorePaint)

// Clears all ground in sight within its reach, not only what it touches. A ball in ice only loses that.
class OnExplodeClearGround : public OnActionBase {
 protected:
  bool OnAction(const BallActionData&) override {
    static constexpr float reach = 1;  // metres
    if (AttachedBall()->IsHeldBy(BallHold::Ice)) return false;
    for (auto& collider : Physics::Circle(object->Position(), reach, {"Ball"}))
      if (auto ball = BallOf(collider); ball && ball->isVisible && ball->MainType == "MissionUnderCollect")
        ball->Explode(BallActionData());
    return true;
  }
};
DESCRIBE(OnExplodeClearGround)

// A hive does, too. Its own honey is enough for this move.
class OnExplodeHive : public OnExplodeClearGround {
  bool OnAction(const BallActionData& data) override {
    GameLooperManager::Instance->LooperData.isAnyInfectedExploded = true;
    return OnExplodeClearGround::OnAction(data);
  }
};
DESCRIBE(OnExplodeHive)
