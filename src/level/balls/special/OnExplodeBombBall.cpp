/*
 * Ends the two explosion interactions, then sends out the circle and shows the effect without
 * waiting for anything; the "Game" interaction is not ended here.
 */
#include "level/balls/special/OnExplodeBombBall.h"

#include "app/audio/AudioManager.h"

DESCRIBE(OnExplodeBombBall, BombExplosion, BombExplosionParticle, BombExplosionReducedParticle, ExplosionAreaProperties)

Routine OnExplodeBombBall::GoOff(BallActionData data) {
  AudioManager::Instance->PlaySound(GameAudioNames::BombExplosion);
  EndInteraction("BombExplosion");
  EndInteraction("BoosterExplosion");
  SendCircle(BombExplosion, ExplosionAreaProperties);
  bool isByDisco = data.LastInteractedBallMainType == "Disco";
  ShowEffect(isByDisco ? BombExplosionReducedParticle : BombExplosionParticle);
  co_return;
}
