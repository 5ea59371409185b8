/*
 * Makes each LevelDesignManager that wakes the Instance, and logs an error if one was already set.
 */
#include "level/core/LevelDesignManager.h"

DESCRIBE(LevelDesignManager)

void LevelDesignManager::OnAwake() {
  if (Instance) Log::Error("LevelDesignManager has more than one instance! Check for other scripts!");
  Instance = this;
}
