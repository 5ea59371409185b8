// Dresses balls of one kind: puts on what the catalogue has for their sub type. Templates call it when that changes.
#pragma once
#include "level/balls/BallInfo.h"
#include "level/balls/OnActionBase.h"

template <class Ball, class Info> class ApplyBallInfo : public OnActionBase {
  virtual void Apply(Ref<Ball> ball, Ref<Info> info) = 0;

  bool OnAction(const BallActionData&) final {
    auto ball = Get<Ball>();
    auto info = InfoOf<Info>(*ball);
    if (!info) return false;
    Apply(ball, info);
    ball->SetName();
    return true;
  }
};
