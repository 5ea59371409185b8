// Plays the running level by taps on the screen, as somebody does who waits until the balls lie still.
#pragma once
#include "devtools/AnimalSupports.h"
#include "engine/Ref.h"
#include "engine/Time.h"

class BallBase;

class LevelPlayer {
 public:
  enum class Taps { WhatGoalsNeed, LargestGroup, Anything };

  explicit LevelPlayer(Taps taps = Taps::WhatGoalsNeed) : taps(taps) {}
  bool MustWait() const;  // the balls still move
  void Tap();

 private:
  using Group = std::vector<Ref<BallBase>>;
  Ref<BallBase> BestBall();
  int Worth(const Group& group);
  int WorthForGoals(const Group& group) const;
  int WorthOfSpecial(const BallBase& ball);

  Taps taps;
  Dice dice;
  double lastTap = 0;
  int worthOfRocket = 0;  // now
  AnimalSupports supports;
};
