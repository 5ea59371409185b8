// A special ball moves a little now and then, so that the player remembers it.
#include "foundation/common/Objects.h"
#include "level/balls/OnActionBase.h"
#include "level/balls/special/SpecialBall.h"

class SpecialBallIdleAnimation : public OnActionBase {
 public:
  float _minWaitTime = 0, _maxWaitTime = 0;  // seconds between two movements

 private:
  bool OnAction(const BallActionData&) override {
    Run(MoveNowAndThen());
    return true;
  }

  Routine MoveNowAndThen() {
    co_await Seconds(Random::Range(_minWaitTime, _maxWaitTime));
    while (!AttachedBall()->isDestroyed) {
      co_await PlayClip(Get<SpecialBall>()->GetAnimator(), "Idle");
      co_await Seconds(Random::Range(_minWaitTime, _maxWaitTime));
    }
  }
};
DESCRIBE(SpecialBallIdleAnimation, _minWaitTime, _maxWaitTime)
