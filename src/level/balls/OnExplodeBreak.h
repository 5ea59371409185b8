// A hit breaks the ball at the end of the frame: until then further hits count as the same one.
#pragma once
#include "app/audio/SoundNames.h"
#include "level/balls/OnActionBase.h"

class OnExplodeBreak : public OnActionBase {
 public:
  GameAudioNames ExplosionSound;

 protected:
  explicit OnExplodeBreak(GameAudioNames sound) : ExplosionSound(sound) {}
  virtual void Break() { AttachedBall()->Destroy(); }
  bool OnAction(const BallActionData& data) override;

 private:
  Routine BreakWithFrame();
};
