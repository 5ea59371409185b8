/*
 * Replaces a flight's own sound with a whoosh for each particle that starts and a landing sound
 * for each that stops, the latter chosen by the kind of gift.
 */
#include "liveops/gifts/GiftSounds.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/InOutPrefs.h"
#include "foundation/rewards/GiftTypeExtensions.h"

void SoundOnItsWay(GiftType kind, InOutPrefs& flight) {
  SoundName landing = GameAudioNames::CollectObjectsExplosionSound;
  if (IsLifeType(kind)) landing = MapAudioNames::EndlessTreasureKey;
  flight.HasSound = false;  // this one is heard in place of the flight's own
  flight.ForEachParticleStartActions.Always(
      [] { AudioManager::Instance->PlaySoundOneShot(MapAudioNames::EndlessTreasureMoveWhoosh); });
  // The sound is captured by value, since the particles land after this function has returned.
  flight.ForEachParticleStopActions.Always([landing] { AudioManager::Instance->PlaySoundOneShot(landing); });
}
