// An obstacle that a lock can hold. What it does while it is locked is up to its kind.
#pragma once
#include "level/obstacles/BaseLevelObject.h"
#include "level/obstacles/IGameLockable.h"

class LockableLevelObject : public BaseLevelObject, public IGameLockable {
 public:
  bool IsHasLock() const override { return bool(AttachedLock); }
  Ref<BaseLevelObject> InteractableLock() const override { return AttachedLock; }
  void SetInteractableLock(Ref<BaseLevelObject> lock) override { AttachedLock = lock; }

 protected:
  Ref<BaseLevelObject> AttachedLock;
};
