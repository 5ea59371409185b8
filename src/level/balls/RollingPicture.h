// The picture of a long thing turns with its ball. Those of round ones stay upright: see BallLook.
#pragma once
#include "engine/Component.h"

class RollingPicture : public Component {
 public:
  float Lean = 0;  // degrees that the thing leans in its picture, away from the ball's long side

 private:
  void OnLateUpdate() override;
};
