// How balls get into the registry, and how they know whom they touch.
#include "level/core/BallManager.h"
#include "level/core/OnActionBase.h"

class OnStartAddToBallManager : public OnActionBase {
  bool OnAction(const BallActionData&) override { return BallManager::Instance->TryAddBall(AttachedBall()); }
};
DESCRIBE(OnStartAddToBallManager)

class OnDisableRemoveFromBallManager : public OnActionBase {
  // The manager may be gone before its balls when a scene ends, so it is checked here.
  bool OnAction(const BallActionData&) override {
    return BallManager::Instance && BallManager::Instance->TryRemoveBall(AttachedBall());
  }
};
DESCRIBE(OnDisableRemoveFromBallManager)

static Ref<BallBase> BallOf(const BallActionData& data) {
  // The ball is looked up on the collider's body. A collider without a body, or a body without a
  // BallBase, gives null and never becomes a neighbour.
  auto body = data.ColliderData ? data.ColliderData->GetBody() : nullptr;
  return body ? body->Get<BallBase>() : nullptr;
}

class OnOverlapEnterAddNeighboor : public OnActionBase {
  bool OnAction(const BallActionData& data) override {
    auto other = BallOf(data);
    // Keyed by Index, so a repeated enter overwrites the entry instead of adding a second, and a
    // single exit removes it.
    if (other) AttachedBall()->Neighboors[other->Index] = other;
    return bool(other);
  }
};
DESCRIBE(OnOverlapEnterAddNeighboor)

class OnOverlapExitRemoveNeighboor : public OnActionBase {
  bool OnAction(const BallActionData& data) override {
    auto other = BallOf(data);
    return other && AttachedBall()->Neighboors.Remove(other->Index);
  }
};
DESCRIBE(OnOverlapExitRemoveNeighboor)
