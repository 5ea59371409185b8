// Where a teleport takes things in: whatever it may carry away, for as long as it lies there.
#pragma once
#include "level/obstacles/LockableLevelObject.h"

class LevelObjTeleportManager;

class LevelObjTeleportEntry : public LockableLevelObject {
 public:
  Ref<LevelObjTeleportManager> GetTeleportManager() const { return ConnectedTeleportManager; }
  void OnLocked() override;
  void OnFreed() override;

 private:
  void OnOverlapStay(Ref<Collider> other) override;

  Ref<LevelObjTeleportManager> ConnectedTeleportManager;
  Ref<Collider> TeleportTrigger;
};
