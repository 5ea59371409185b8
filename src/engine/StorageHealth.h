// Whether what is stored reaches the disk. While that is full, whoever ends the game loses all that was written since.
#pragma once
#include "engine/Task.h"

class StorageHealth {
 public:
  static bool HasFailed();  // at the end of the last frame that has written something
  static Task<> OnDisk();   // when all that is stored now is there for good, whatever happens to the device
};
