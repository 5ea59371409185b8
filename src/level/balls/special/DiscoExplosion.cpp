/*
 * Holds the ball, plays its start and loop clips, then sends the lights and waits for them before
 * the derived class's Finish does what is left.
 */
#include "level/balls/special/DiscoExplosion.h"

#include "app/audio/AudioManager.h"
#include "foundation/common/Objects.h"
#include "level/balls/special/SpecialBall.h"

DESCRIBE(DiscoExplosion)

Routine DiscoExplosion::GoOff(BallActionData) {
  auto ball = Get<SpecialBall>();
  ball->Hold(BallHold::Explosion);
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::DiscoExplosion);
  co_await PlayClip(ball->GetAnimator(), "ExplodeStart");
  co_await PlayClip(ball->GetAnimator(), "ExplodeLoop");
  co_await SendLights(Get<DiscoLights>(), ball->SubType, flightGroup);
  co_await Finish();
}
