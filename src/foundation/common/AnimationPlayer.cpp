/*
 * Starts the animator's first state by its name, and does nothing if there are no states.
 */
#include "foundation/common/AnimationPlayer.h"

#include "engine/Animator.h"

DESCRIBE(AnimationPlayer, Play)

void AnimationPlayer::Play() {
  auto animator = Get<Animator>();
  if (!animator->States.empty()) animator->Play(animator->States[0].Name);
}
