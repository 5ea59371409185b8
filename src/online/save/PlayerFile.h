// The player's progress as a file with the backend service.
#pragma once
#include "online/save/PlayerDataClass.h"
#include "platform/backend/BackendService.h"

class PlayerFile {
 public:
  // This device gets what the other ones have added to the file, and then the file what was added here; if it has that
  // already, nothing is sent. Answers with what both have then, as a text. If the game is killed meanwhile, the old
  // file is there or the new one, and the next call goes on from that.
  static Task<std::string> Exchange(BackendSession session);

  // None if there is none; a damaged one has nothing in it. Fails if it can't be fetched.
  static Task<std::optional<PlayerDataClass>> Load(BackendSession session);
};
