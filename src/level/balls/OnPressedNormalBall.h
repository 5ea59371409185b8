// A tap on a coloured ball pops it with all balls of its colour that hang together, if they are enough.
#pragma once
#include "level/balls/BallPress.h"

class OnPressedNormalBall : public SceneSingleton<OnPressedNormalBall, BallPress> {
  void Press(Ref<BallBase> ball) override;
};
