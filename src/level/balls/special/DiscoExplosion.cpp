#include "level/balls/special/DiscoExplosion.h"

#include "app/audio/AudioManager.h"
#include "foundation/common/Objects.h"
#include "level/balls/BallManager.h"
#include "level/balls/special/SpecialBall.h"
#include "level/core/InteractionManager.h"

DESCRIBE(DiscoExplosion, MaxAmountOfBallsToExplode, ParticleSpawnWaitTime)

int DiscoExplosion::CountLights() const {
  auto targets = BallManager::Instance->GetBallsByMainAndSubType("Normal", Get<SpecialBall>()->SubType);
  return std::min(MaxAmountOfBallsToExplode, int(targets.size()));
}

void DiscoExplosion::Release() {
  AudioManager::Instance->GroupPopSound(int(lights.size()));
  for (auto& light : lights)
    if (light) light->TryExplodeTargetBall();
}

void DiscoExplosion::OnDestroyed() {
  for (auto& light : lights)
    if (light) light->object->Destroy();
}

Routine DiscoExplosion::GoOff(BallActionData) {
  static constexpr float pauseBeforeTheEnd = 0.5f;
  Get<Body>()->Type = BodyType::Static;
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::DiscoExplosion);
  co_await PlayClip(Get<SpecialBall>()->GetAnimator(), "ExplodeStart");
  co_await PlayClip(Get<SpecialBall>()->GetAnimator(), "ExplodeLoop");

  for (int i = 0, count = CountLights(); i < count; ++i) {
    lights.push_back(SendLight(i));
    co_await Seconds(ParticleSpawnWaitTime);
  }
  while (InteractionManager::IsAnyInteractionRunning(flightGroup)) co_await EndOfFrame();
  co_await Seconds(pauseBeforeTheEnd);
  co_await Finish();
}
