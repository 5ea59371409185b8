// Whom the player is to a social network, which can tell the game server so.
#pragma once
#include "engine/Service.h"

class FacebookLogin : public Entity {
 public:
  static inline Service<FacebookLogin> Instance;

  virtual bool IsInitialized() const = 0;
  virtual Task<> Initialize() = 0;
  virtual bool IsLoggedIn() const = 0;  // also from an earlier run
  virtual std::string AccessToken() const = 0;
  virtual Task<> LogIn(std::vector<std::string> permissions) = 0;  // ends when the player has decided
  virtual void LogOut() = 0;
};
