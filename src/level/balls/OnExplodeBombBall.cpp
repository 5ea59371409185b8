/*
 * Sets off a bomb: sound first, then the two interactions end, then the blast and its effect,
 * which is the reduced one after a "Disco". Blast and booster search share
 * ExplosionAreaProperties, so a change there alters both.
 */
#include "level/balls/OnExplodeBombBall.h"

#include "app/audio/AudioManager.h"

DESCRIBE(OnExplodeBombBall, BombExplosion, BombExplosionParticle, BombExplosionReducedParticle, ExplosionAreaProperties)

std::vector<Ref<BallBase>> OnExplodeBombBall::GetTriggerableBoostersInExplosionPath() {
  auto search = SearchBoosters();
  search.InCircles(ExplosionAreaProperties);
  return search.Found();
}

Routine OnExplodeBombBall::GoOff(BallActionData data) {
  AudioManager::Instance->PlaySound(GameAudioNames::BombExplosion);
  EndInteraction("BombExplosion");
  EndInteraction("BoosterExplosion");
  SendCircle(BombExplosion, ExplosionAreaProperties);
  bool isByDisco = data.LastInteractedBallMainType == "Disco";
  ShowEffect(isByDisco ? BombExplosionReducedParticle : BombExplosionParticle);
  co_return;
}
