/*
 * Sends lights at a steady pace, keeps them in a list, and later lets them all explode their balls
 * or destroys them.
 */
#include "level/balls/special/DiscoLights.h"

#include "app/audio/AudioManager.h"
#include "level/balls/BallManager.h"
#include "level/core/InteractionManager.h"

DESCRIBE(DiscoLights, MaxAmountOfBallsToExplode, ParticleSpawnWaitTime)

Routine DiscoLights::SendLights(Ref<DiscoLights> sender, std::string colour, std::string flightGroup) {
  static constexpr float pauseBeforeTheEnd = 0.5f;
  // Counted once, before the first light: with a maximum of 10 and 7 balls of the colour, 7 lights
  // go out.
  int targets = int(BallManager::Instance->GetBallsByMainAndSubType("Normal", colour).size());
  for (int i = 0, count = std::min(sender->MaxAmountOfBallsToExplode, targets); i < count; ++i) {
    sender->lights.push_back(sender->SendLight(i));
    co_await Seconds(sender->ParticleSpawnWaitTime);
  }
  while (InteractionManager::IsAnyInteractionRunning(flightGroup)) co_await EndOfFrame();
  co_await Seconds(pauseBeforeTheEnd);
}

void DiscoLights::Release() {
  AudioManager::Instance->GroupPopSound(int(lights.size()));
  // A light may be gone by now, so each is tested first.
  for (auto& light : lights)
    if (light) light->TryExplodeTargetBall();
}

void DiscoLights::DestroyLights() {
  for (auto& light : lights)
    if (light) light->object->Destroy();
}
