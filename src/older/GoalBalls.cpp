// What goal balls do otherwise in levels of the older kind.
#include "engine/Physics.h"
#include "level/balls/OnActionBase.h"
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

// A hive takes the ground around it along. Its own honey is enough for this move.
class OnExplodeHive : public OnActionBase {
  bool OnAction(const BallActionData&) override {
    static constexpr float reach = 1;  // metres
    GameLooperManager::Instance->LooperData.isAnyInfectedExploded = true;
    for (auto& collider : Physics::Circle(object->Position(), reach, {"Ball"}))
      if (auto ball = BallOf(collider); ball && ball->MainType == "MissionUnderCollect")
        ball->Explode(BallActionData());
    return true;
  }
};
DESCRIBE(OnExplodeHive)
