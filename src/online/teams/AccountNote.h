// What this device notes of one account, such as something that was begun on the game server, until its end is known:
// the player may close the game meanwhile, or play with another account.
#pragma once
#include "engine/Storage.h"

class AccountNote {
 public:
  AccountNote(const char* what, const std::string& userId) : key(std::string(what) + " " + userId) {}
  std::string Get() const { return Storage::Get(key, ""); }
  void Set(std::string text) const {  // is safe before anything can be sent
    Storage::Set(key, std::move(text));
    Storage::Save();
  }
  void Delete() const { Storage::Delete(key); }

 private:
  std::string key;
};
