// Steps that act on all balls in a pass.
#include "level/balls/BallManager.h"
#include "level/balls/BallNormal.h"
#include "level/balls/projectiles/FlyToTargetNormalBallAndActivateHoney.h"
#include "level/core/GameLooperManager.h"

// Goes through the registry type by type and passes over empty references, then ends without
// waiting for a frame.
class TickCallGameTickOnBalls : public TickBase {
  Routine Tick() override {
    for (auto& [type, balls] : BallManager::Instance->BallsByTypes)
      for (auto& [index, ball] : balls)
        if (ball) ball->GameTick();
    co_return;
  }
};
DESCRIBE(TickCallGameTickOnBalls)

// Nothing uses it today.
class TickCallTypeChangeOnAllPresentBalls : public TickBase {
  bool willWait() const override { return false; }
  Routine Tick() override {
    for (auto& [type, balls] : BallManager::Instance->BallsByTypes)
      for (auto& [index, ball] : balls)
        if (ball) ball->RefreshCurrentType();
    co_return;
  }
};
DESCRIBE(TickCallTypeChangeOnAllPresentBalls)

// After a tap that took no honey off, honey spreads by one ball.
class TickCheckAndSpreadHoney : public TickBase {
  // Takes one pair at most, so several honey balls still send out a single particle per step. The
  // honey isn't set here: the particle gets the target and flies from the source's position.
  Routine Tick() override {
    // BallNormal::RemoveHoney sets this flag, whatever took the honey off.
    if (GameLooperManager::Instance->LooperData.isAnyInfectedExploded) co_return;
    auto [from, to] = FindFirstPair();
    if (!to) co_return;
    HoneyParticleTemplate.Create<FlyToTargetNormalBallAndActivateHoney>(from->object->Position())->StartFlight(to);
  }

  // Ice keeps honey out, and a ball that is already going is no target.
  static bool IsFree(const BallNormal& ball) { return !ball.IsHasHoney() && !ball.IsHasIce() && !ball.isDestroyed; }

  // The first match in the order of the list and then of the neighbours wins, not the nearest.
  // Without any, both references are empty, which Tick tests by the second.
  static std::pair<Ref<BallBase>, Ref<BallBase>> FindFirstPair() {
    for (auto& ball : BallManager::Instance->GetBallByMainTypeAsList("Normal")) {
      auto source = ball->Get<BallNormal>();
      // Honey under ice doesn't spread, so such a ball is passed over as a source.
      if (!source || !source->IsHasHoney() || source->IsHasIce()) continue;
      for (auto& [otherIndex, other] : source->Neighboors)
        if (auto target = other ? other->Get<BallNormal>() : nullptr; target && IsFree(*target)) return {ball, other};
    }
    return {};
  }

 public:
  Template HoneyParticleTemplate;
};
DESCRIBE(TickCheckAndSpreadHoney, HoneyParticleTemplate)

class TickTurnBallsIsCheckedTrueToFalse : public TickBase {
  Routine Tick() override {
    BallManager::Instance->TurnBallsIsCheckedTrueToFalse();
    co_return;
  }
};
DESCRIBE(TickTurnBallsIsCheckedTrueToFalse)
