// The lamb on its bale of hay, in the top bar. It idles, and feels with the player. Its animator has a state for each
// movement; Look changes its face.
#pragma once
#include "engine/View.h"

enum class LambReaction {
  LickPowerUps,
  LickBooster,
  WorriedIdle,
  LoseGame,
  Cry,
  WinWorried,
  MoveOut,
  MoveIn,
  SadToWorried
};

class TopBarAnimationManager : public SceneSingleton<TopBarAnimationManager> {
 public:
  void TopBarAnimations();  // a level begins: idles
  void TopBarAnimation(LambReaction reaction);
  static void React(LambReaction reaction);  // if there is a top bar
  void Look(Sprite face);                    // for its movements
  Vector2 LeaveHay();                        // at once, for a window that shows it; from where

  bool isWorriedIdle = false;  // few moves are left

 private:
  void OnAwake() override;
  void OnEnabled() override;
  void OnLateUpdate() override;
  Routine IdleCycle();
  Routine WorriedCycle();
  Routine Play(std::string movement);
  Routine Perform(LambReaction reaction);
  void Resume(Routine& cycle);

  Ref<Animator> skeletonAnimation;
  Ref<Picture> Body;
  std::vector<Ref<Group>> Figure;  // all of it, without the bale
  Routine idle, worried;           // each goes on where it was stopped
  Running cycle, performance;
  Dice dice;  // play draws from another one
};
