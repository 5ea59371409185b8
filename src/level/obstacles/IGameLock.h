// What holds something of the level until it opens, or lets it go until then.
#pragma once

class IGameLock {
 public:
  virtual ~IGameLock() = default;
  virtual bool TryLockAttachedObj() = 0;  // takes what it names, when the level is there; false if there is none
  virtual bool TryUnlockAttachedObj() = 0;
};
