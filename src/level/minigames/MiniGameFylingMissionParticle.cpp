/*
 * Steers a spark to its target frame by frame, then ends it with a sound and a burst.
 */
#include "level/minigames/MiniGameFylingMissionParticle.h"

#include "app/audio/AudioManager.h"
#include "classic/PrefabReferencesManager.h"
#include "level/balls/ShowBriefly.h"

DESCRIBE(MiniGameFylingMissionParticle, FirstImpulseSpeed, FirstTurn, CheckDistance, MaxFlightTime)

Routine MiniGameFylingMissionParticle::Fly(Vector2 endPosition) {
  static constexpr float secondsToLand = 0.25f;
  Vector2 way = endPosition - object->Position();
  bool isAtLeft = way.x > 0;
  // With a FirstTurn of 30, a way to the right (0 degrees) begins at 30 and one to the left (180)
  // at 150: mirrored curves.
  Vector2 velocity = Vector2{FirstImpulseSpeed, 0}.Turned(way.Angle() + (isAtLeft ? FirstTurn : -FirstTurn));
  // The time limit ends a flight that keeps missing its target; the burst appears at the target
  // even then.
  for (float seconds = 0; way.Length() > CheckDistance && seconds < MaxFlightTime; seconds += Time::Delta()) {
    velocity = flight.Steer(velocity, way, Time::Delta());
    object->SetPosition(object->Position() + velocity * Time::Delta());
    co_await EndOfFrame();
    way = endPosition - object->Position();
  }
  co_await Seconds(secondsToLand);
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::CollectObjectsExplosionSound);
  ShowBriefly(PrefabReferencesManager::Instance->GamePlayInOutExplosionParticlePrefab, endPosition);
  object->Destroy();
}
