/*
 * Moves a thing from the entry of a teleport to its exit by setting its position, with a sound and
 * particles at both ends. The entry asks through TryTeleportToExit, which may refuse; a ball stuck
 * in the exit's ring goes straight to ForceTeleportExit, past both checks. The records of the two
 * ends are nested in the data of this object.
 */
#include "level/obstacles/teleports/LevelObjTeleportManager.h"

#include "app/audio/AudioManager.h"
#include "classic/PrefabReferencesManager.h"
#include "level/balls/ShowBriefly.h"
#include "level/files/AdditionalData.h"
#include "level/obstacles/teleports/LevelObjTeleportEntry.h"
#include "level/obstacles/teleports/LevelObjTeleportExit.h"

DESCRIBE(LevelObjTeleportEntryExitData, TeleportEntryData, TeleportExitData)
DESCRIBE(LevelObjTeleportManager, ConnectedTeleportEntry, ConnectedTeleportExit, canTeleport)

void LevelObjTeleportManager::ReadOwnData(const std::string& json) {
  auto data = ReadAdditionalData<LevelObjTeleportEntryExitData>(json);
  ConnectedTeleportEntry->LoadData(data.TeleportEntryData);
  ConnectedTeleportExit->LoadData(data.TeleportExitData);
}
std::string LevelObjTeleportManager::OwnData() const {
  return ToJson(LevelObjTeleportEntryExitData{ConnectedTeleportEntry->SaveData(), ConnectedTeleportExit->SaveData()});
}

void LevelObjTeleportManager::TryTeleportToExit(Ref<Object> what) {
  // A refusal isn't remembered: the entry asks again for as long as the thing lies there.
  if (canTeleport && ConnectedTeleportExit->CanTeleport()) ForceTeleportExit(what);
}

void LevelObjTeleportManager::ForceTeleportExit(Ref<Object> what) {
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::TeleportEntrySound);
  // The particles are optional: without the prefabs the thing is moved all the same.
  if (auto effects = PrefabReferencesManager::Instance) {
    ShowBriefly(effects->Particle_Teleport_Entry_Teleport, ConnectedTeleportEntry->object->Position());
    ShowBriefly(effects->Particle_Teleport_Exit_Teleport, ConnectedTeleportExit->object->Position());
  }
  what->SetPosition(ConnectedTeleportExit->TeleportPosition());
}
