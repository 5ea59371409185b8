// A teleport: what lies in its entry comes out of its exit, one after another. Locks can close the whole of it, its
// entry or its exit; all three have to be open.
#pragma once
#include "level/obstacles/LockableLevelObject.h"

class LevelObjTeleportEntry;
class LevelObjTeleportExit;

struct LevelObjTeleportEntryExitData {  // both stand where their own records put them
  LevelObjSaveData TeleportEntryData, TeleportExitData;
};

class LevelObjTeleportManager : public LockableLevelObject {
 public:
  void TryTeleportToExit(Ref<Object> what);  // if all is open and nothing lies in the exit
  void ForceTeleportExit(Ref<Object> what);  // in any case

  void OnLocked() override { canTeleport = false; }
  void OnFreed() override { canTeleport = true; }

 private:
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;

  Ref<LevelObjTeleportEntry> ConnectedTeleportEntry;
  Ref<LevelObjTeleportExit> ConnectedTeleportExit;
  bool canTeleport = true;
};
