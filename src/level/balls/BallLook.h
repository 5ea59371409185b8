// Keeps a ball's picture nearly upright, so that light and emblem stay readable. It gives way when the ball lands or is
// hit.
#pragma once
#include "engine/Component.h"
#include "level/balls/BallAction.h"

class BallBase;

class BallLook : public Component {
 public:
  void Refuse();                        // shakes: a tap on this ball does nothing
  void SpringBack(float from = 1.14f);  // to its size

  float MostLean = 14;      // degrees
  float RightingSpeed = 3;  // part of the lean that goes in a second
  float SpeedThatSquashes = 3, SquashPart = 0.08f;

 private:
  void OnEnabled() override;
  void OnLateUpdate() override;
  bool Land(const BallActionData& data);
  Routine Squash();
  bool TakeHit(const BallActionData& data);
  Routine Shake();

  Ref<BallBase> ball;
  float lean = 0;
  float lastTurn = 0, lastSize = 1;  // of the ball
  Running squash, shake;
};
