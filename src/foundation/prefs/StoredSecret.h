// A stored text that nobody should read in the game's files: whoever knows it is the player.
#pragma once
#include "engine/Storage.h"

class StoredSecret {
 public:
  constexpr explicit StoredSecret(const char* key) : stored(key) {}
  std::string Get() const;  // "" without one, and if it is damaged
  void Set(const std::string& secret) const;
  void Delete() const { stored.Delete(); }

 private:
  Stored<std::string> stored;
};
