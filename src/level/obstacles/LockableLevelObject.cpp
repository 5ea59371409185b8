#include "level/obstacles/LockableLevelObject.h"

DESCRIBE(LockableLevelObject, AttachedLock, Lock, Unlock)

void LockableLevelObject::Lock() {
  ++locks;
  OnLocked();
}
void LockableLevelObject::Unlock() {
  if (locks > 0 && --locks > 0) return;
  OnFreed();
}
