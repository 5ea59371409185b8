/*
 * Answers each coin that reaches the counter with an event and, if the last sound is not too
 * recent, a sound. Particles come in through CatchParticle and colliders through OnOverlapBegin,
 * and coins take the same steps either way. The first coin of a flow stamps the time that the
 * pitch is read from, so BeginCoinFlowProgress has to come before PlaySingleCoinAudio. A flow ends
 * once two seconds pass without a coin.
 */
#include "app/flyins/CoinCollisionListener.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/RewardSlots.h"
#include "engine/Drawing.h"
#include "engine/Physics.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"

DESCRIBE(CoinCollectionData, AmountPerParticle, Sender)
DESCRIBE(CoinCollisionListener, pitchOverTime, soundInterval, particleCollided, _coinFlowInProgress, CollectCoin,
         PlaySingleCoinAudio, BeginCoinFlowProgress, PlayHarvestCoinAudio, TryPlayCoinAudio)

void CoinCollisionListener::CatchParticle(const Particles& particles) {
  if (particles.Get<CoinCollectionData>()) {
    BeginCoinFlowProgress();
    CollectCoin();
  }
  PlaySingleCoinAudio();
  particleCollided.Raise();
}

void CoinCollisionListener::OnOverlapBegin(Ref<Collider>) {
  BeginCoinFlowProgress();
  CollectCoin();
  PlaySingleCoinAudio();
  particleCollided.Raise();
}

void CoinCollisionListener::BeginCoinFlowProgress() {
  if (std::exchange(_coinFlowInProgress, true)) return;
  _firstCoinCollisionTime = Time::Now();
}

void CoinCollisionListener::CollectCoin() {
  RewardSlots::ReleaseCoinCountUp.Raise();
  // Each coin starts the wait afresh, so the reset comes two seconds after the last coin and not
  // after the first.
  _resetState.Stop();
  _resetState = Run(ResetState());
}

Routine CoinCollisionListener::ResetState() {
  co_await Seconds(2);
  PlayerPrefsActions::ShowCoins.Raise(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal));
  _coinFlowInProgress = false;
}

void CoinCollisionListener::PlaySingleCoinAudio() {
  double now = Time::Now();
  // With an interval of 0.04, coins at 0, 0.02 and 0.05 seconds give two sounds: the second coin
  // is silent and leaves the stored time alone.
  if (now - _prevCoinSoundTime < soundInterval) return;
  _prevCoinSoundTime = now;
  float pitch = pitchOverTime.Keys.empty() ? 1 : pitchOverTime.At(float(now - _firstCoinCollisionTime));
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::CoinCollectSingle, {.pitch = pitch});
}

void CoinCollisionListener::PlayHarvestCoinAudio() {
  _firstCoinCollisionTime = Time::Now();
  PlaySingleCoinAudio();
}

void CoinCollisionListener::TryPlayCoinAudio(Ref<Object> sender) {
  // Only the latest sender is remembered, so A, A, B, A is heard three times.
  if (sender == _lastCoinSender) return;
  _lastCoinSender = sender;
  AudioManager::Instance->PlayOneInstance(GameAudioNames::CoinCollectSound);
}
