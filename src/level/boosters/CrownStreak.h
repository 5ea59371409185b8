// The crowns of levels won in a row, and the special ball that each brings into the next level. Those still to win are
// pale.
#pragma once
#include "engine/View.h"

class CrownStreak : public Component {
 public:
  static bool IsOpen();             // the player has come so far that wins bring crowns
  std::vector<Ref<Object>> Crowns;  // each with its parts Crown, Glow and Ball
  Sprite Missing;

 private:
  void OnEnabled() override;
};

// The highest crown, on the lamb's head: a new one drops onto it.
class CrownAnimationController : public Component {
 public:
  void CrownAnimationPlay(int crownLevel, bool isNew);
  void DeActiveCrownAnimator();
  Ref<Animator> CrownAnimator;
  Ref<Picture> Crown;

 private:
  void OnEnabled() override;
  Routine CheckCrownImage();
};
