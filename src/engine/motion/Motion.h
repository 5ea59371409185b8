// Moves all tweens, then all animators.
#pragma once
#include "engine/Animator.h"
#include "engine/Tween.h"

class Motion {
 public:
  ~Motion();
  void Move();                                              // by the time of this frame
  void WhenDone(const Tween& tween, Function<void()> job);  // also when it is stopped or its object goes

  void Play(const std::shared_ptr<Movement>& movement);  // from the next moment on
  void StopAll(const Object* object);
  void Add(Animator& animator);

 private:
  void MoveTweens();
  void MoveAnimators();
  std::vector<std::shared_ptr<Movement>> playing;  // in the order in which they began
  std::vector<Ref<Animator>> animators;            // in the order of enabling
};
