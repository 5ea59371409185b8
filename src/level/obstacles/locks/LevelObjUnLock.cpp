// The opposite of a lock: what it hangs on is free until it has had its balls. Then it snaps shut and stays.
#include "level/obstacles/locks/Padlock.h"

class LevelObjUnLock : public Padlock {
 public:
  bool TryUnlockAttachedObj() override {
    if (LockedObjLockable) LockedObjLockable->Unlock();
    return bool(LockedObjLockable);
  }

 private:
  void TakeHold(IGameLockable&) override {
    LockCollider->SetActive(false);
    TryUnlockAttachedObj();
  }
  void Act(IGameLockable& held) override { held.Lock(); }
};
DESCRIBE(LevelObjUnLock)
