// The player's progress as a file with the backend service.
#pragma once
#include "online/save/PlayerDataClass.h"
#include "platform/backend/BackendService.h"

class PlayerFile {
 public:
  // None if there is none, or only a damaged one. Fails if it can't be fetched.
  static Task<std::optional<PlayerDataClass>> Load(BackendSession session);
  // A file that is further stays, and gets only what was paid for; else this device gets what was paid for on others.
  // Killed at any moment, it leaves the old file or the new one.
  static Task<> Save(BackendSession session, PlayerDataClass data);
};
