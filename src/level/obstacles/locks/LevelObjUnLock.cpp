// The opposite of a lock: what it hangs on is free until it has had its balls. Then it snaps shut and stays.
#include "level/obstacles/locks/Padlock.h"

class LevelObjUnLock : public Padlock {
  void Begin() override {
    LockCollider->SetActive(false);
    TryUnlockAttachedObj();
  }
  void Act() override { Hold(); }
};
DESCRIBE(LevelObjUnLock)
