// An obstacle that locks can hold. What it does while it is locked is up to its kind.
#pragma once
#include "level/obstacles/BaseLevelObject.h"
#include "level/obstacles/IGameLockable.h"

class LockableLevelObject : public BaseLevelObject, public IGameLockable {
 public:
  void Lock() final;
  void Unlock() final;  // by each of its locks; only the last one frees it
  // An explosion at this place frees it, whatever holds it. Its locks still open later, but have nothing to free then.
  void FreeByExplosion(Vector2 place);
  bool IsHasLock() const override { return AttachedLock || locks > 0; }
  Ref<BaseLevelObject> InteractableLock() const override { return AttachedLock; }
  void SetInteractableLock(Ref<BaseLevelObject> lock) override { AttachedLock = lock; }

 protected:
  virtual void OnLocked() = 0;  // also by one lock more
  virtual void OnFreed() = 0;
  virtual bool OnExplosion(Vector2) {  // false if it isn't freed so
    OnFreed();
    return true;
  }
  Ref<BaseLevelObject> AttachedLock;

 private:
  int locks = 0;
  bool isFreedByExplosion = false;
};
