// In the ring of a teleport's exit: a ball that comes to rest there is let out once more.
#include "level/balls/BallBase.h"
#include "level/obstacles/teleports/LevelObjTeleportExit.h"
#include "level/obstacles/teleports/LevelObjTeleportManager.h"

class StuckBallController : public Component {
  void OnOverlapStay(Ref<Collider> other) override {
    static constexpr float fastest = 0.15f;  // metres a second
    auto ball = other->Get<BallBase>();
    if (ball && ball->CanBeTeleported() && ball->Rigidbody && ball->Rigidbody->Velocity.Length() <= fastest)
      teleportExit->GetTeleportManager()->ForceTeleportExit(ball->object);
  }

  Ref<LevelObjTeleportExit> teleportExit;
};
DESCRIBE(StuckBallController, teleportExit)
