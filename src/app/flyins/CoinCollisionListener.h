// Catches coins at the coin counter: the first one lets the counter run up, and each may be heard, higher and higher
// for as long as they keep coming.
#pragma once
#include "engine/Component.h"

class Particles;

class CoinCollectionData : public Component {  // on an effect whose particles are coins
 public:
  float AmountPerParticle = 0;
  std::string Sender;
};

class CoinCollisionListener : public SceneSingleton<CoinCollisionListener> {
 public:
  void CatchParticle(const Particles& particles);
  void CollectCoin();
  void PlaySingleCoinAudio();
  void BeginCoinFlowProgress();
  void PlayHarvestCoinAudio();
  void TryPlayCoinAudio(Ref<Object> sender);  // once for each sender in turn

  Curve pitchOverTime;          // of single coins, by the seconds since the first one
  float soundInterval = 0.04f;  // at least, between two of them
  Event<> particleCollided;

 private:
  void OnOverlapBegin(Ref<Collider> coin) override;
  Routine ResetState();

  Ref<Object> _lastCoinSender;
  bool _coinFlowInProgress = false;
  double _firstCoinCollisionTime = 0, _prevCoinSoundTime = -1;
  Running _resetState;
};
