/*
 * Marks the ball as destroyed at once, but calls Break, which subclasses may replace, only at the
 * end of the frame.
 */
#include "level/balls/OnExplodeBreak.h"

#include "app/audio/AudioManager.h"
#include "level/core/Interaction.h"

DESCRIBE(OnExplodeBreak, ExplosionSound)

bool OnExplodeBreak::OnAction(const BallActionData&) {
  AttachedBall()->isDestroyed = true;
  Run(BreakWithFrame());
  return true;
}

Routine OnExplodeBreak::BreakWithFrame() {
  Interaction game("Game");
  AudioManager::Instance->PlaySound(ExplosionSound);
  co_await EndOfFrame();
  Break();
}
