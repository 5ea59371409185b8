// What a lock can hold: balls and several obstacles.
#pragma once
#include "engine/Ref.h"

class BaseLevelObject;

class IGameLockable {
 public:
  virtual ~IGameLockable() = default;
  virtual void Lock() = 0;
  virtual void Unlock() = 0;
  virtual bool IsHasLock() const = 0;
  virtual Ref<BaseLevelObject> InteractableLock() const = 0;  // the lock that holds it
  virtual void SetInteractableLock(Ref<BaseLevelObject> lock) = 0;
};
