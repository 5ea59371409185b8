// A tap on a coloured ball pops it with all balls of its colour that hang together, if they are enough.
#pragma once
#include "level/core/BallManager.h"

class OnPressedNormalBall : public SceneSingleton<OnPressedNormalBall> {
 public:
  int MinimumMatchAmount = 3;

 private:
  void OnEnabled() override;
  void Press(const std::vector<Hit>& hits);
  Routine PlayPops(int groupSize);

  Sound PopSound;
};
