// A behaviour of the ball on its object: acts in the slots that its template names.
#pragma once
#include "level/core/BallBase.h"

class OnActionBase : public Component {
 public:
  std::vector<std::string> ActionNamesToBeCalled;

 protected:
  virtual bool OnAction(const BallActionData& data) = 0;
  void OnEnabled() override;
  Ref<BallBase> AttachedBall();

 private:
  Ref<BallBase> attachedBall;
};
