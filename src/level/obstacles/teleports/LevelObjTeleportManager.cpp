#include "level/obstacles/teleports/LevelObjTeleportManager.h"

#include "app/audio/AudioManager.h"
#include "classic/PrefabReferencesManager.h"
#include "level/files/AdditionalData.h"
#include "level/obstacles/teleports/LevelObjTeleportEntry.h"
#include "level/obstacles/teleports/LevelObjTeleportExit.h"

DESCRIBE(LevelObjTeleportEntryExitData, TeleportEntryData, TeleportExitData)
DESCRIBE(LevelObjTeleportManager, ConnectedTeleportEntry, ConnectedTeleportExit, canTeleport, AttachedLock, Lock,
         Unlock)

void LevelObjTeleportManager::ReadOwnData(const std::string& json) {
  auto data = ReadAdditionalData<LevelObjTeleportEntryExitData>(json);
  ConnectedTeleportEntry->LoadData(data.TeleportEntryData);
  ConnectedTeleportExit->LoadData(data.TeleportExitData);
}
std::string LevelObjTeleportManager::OwnData() const {
  return ToJson(LevelObjTeleportEntryExitData{ConnectedTeleportEntry->SaveData(), ConnectedTeleportExit->SaveData()});
}

void LevelObjTeleportManager::TryTeleportToExit(Ref<Object> what) {
  if (canTeleport && ConnectedTeleportExit->CanTeleport()) ForceTeleportExit(what);
}

static void ShowAt(const BaseLevelObject& end, Template effect) {
  static constexpr float seconds = 2;
  if (!effect) return;
  auto shown = effect.Create(end.object->Position());
  shown->SetRotation(end.object->Rotation());
  shown->Destroy(seconds);
}
void LevelObjTeleportManager::ForceTeleportExit(Ref<Object> what) {
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::TeleportEntrySound);
  if (auto effects = PrefabReferencesManager::Instance) {
    ShowAt(*ConnectedTeleportEntry, effects->Particle_Teleport_Entry_Teleport);
    ShowAt(*ConnectedTeleportExit, effects->Particle_Teleport_Exit_Teleport);
  }
  what->SetPosition(ConnectedTeleportExit->TeleportPosition());
}
