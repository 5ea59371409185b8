// Where a teleport lets things out: a little before its ring, as it is turned.
#pragma once
#include "level/obstacles/LockableLevelObject.h"

class LevelObjTeleportManager;

class LevelObjTeleportExit : public LockableLevelObject {
 public:
  Ref<LevelObjTeleportManager> GetTeleportManager() const { return ConnectedTeleportManager; }
  Vector2 TeleportPosition() const { return object->ToWorld(TeleportOffset); }
  bool CanTeleport() const;  // it is open and nothing is in the way
  void OnLocked() override { isLocked = true; }
  void OnFreed() override { isLocked = false; }

 private:
  Ref<LevelObjTeleportManager> ConnectedTeleportManager;
  Vector2 TeleportOffset, TeleportCheckSize{1, 1};
  Layers ObjMaskToCheckIfCanTeleport;
  bool isLocked = false;
};
