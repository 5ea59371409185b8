// A behaviour of the ball on its object: acts in the slots that its template names, while it is enabled. Templates list
// it after the ball, so that it still hears when the ball goes.
#pragma once
#include "level/balls/BallBase.h"

class OnActionBase : public Component {
 public:
  std::vector<std::string> ActionNamesToBeCalled;

 protected:
  virtual void OnInitialize() {}  // once, when it wakes
  virtual bool OnAction(const BallActionData& data) = 0;
  Ref<BallBase> AttachedBall();

  void OnAwake() override { OnInitialize(); }
  void OnEnabled() override;

 private:
  Ref<BallBase> attachedBall;
};
