/*
 * Counts the locks on an obstacle and tells its kind when it is locked or freed.
 */
#include "level/obstacles/LockableLevelObject.h"

DESCRIBE(LockableLevelObject, AttachedLock, Lock, Unlock)

void LockableLevelObject::Lock() {
  ++locks;
  // A new lock holds the obstacle again, even after an explosion had freed it.
  isFreedByExplosion = false;
  OnLocked();
}
void LockableLevelObject::Unlock() {
  // With two locks, the first call leaves one and returns; the second reaches zero and goes on.
  if (locks > 0 && --locks > 0) return;
  if (!isFreedByExplosion) OnFreed();
}
void LockableLevelObject::FreeByExplosion(Vector2 place) {
  if (!isFreedByExplosion) isFreedByExplosion = OnExplosion(place);
}
