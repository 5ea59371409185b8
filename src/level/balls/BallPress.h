// What both kinds of taps on balls have in common: which ball was tapped, and how its pass begins.
#pragma once
#include "level/balls/BallManager.h"

class BallPress : public Component {
 public:
  Ref<BallBase> LastClickedBall;
  static Ref<BallBase> BallUnder(const std::vector<Hit>& tap);  // none if something else takes it

 protected:
  virtual void Press(Ref<BallBase> ball) = 0;  // one that takes taps, while no pass is running
  // The level's first tap is paid for, and the loop data tells the steps what to explode: the tapped ball first.
  void FillLooperData(std::vector<Ref<BallBase>> balls);
  static void Refuse(Ref<BallBase> ball);  // shows that a tap on it does nothing

 private:
  void OnEnabled() override;
  void TakeClick(const std::vector<Hit>& hits);
};
