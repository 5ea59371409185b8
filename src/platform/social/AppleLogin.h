// Signing in with the account that players have with the maker of their phone. Only phones of that maker know it.
#pragma once
#include "engine/Service.h"

enum class AppleCredentialState { Revoked, Authorized, NotFound, Transferred };
struct AppleCredential {
  AppleCredential() {}
  std::string UserId;         // who he is: the same for ever
  std::string IdentityToken;  // proves it to a server
};

class AppleLogin : public Entity {
 public:
  static inline Service<AppleLogin> Instance;

  virtual bool IsSupported() const = 0;
  virtual Task<AppleCredential> LogIn() = 0;  // asks for name and address; fails if the player won't
  virtual Task<AppleCredentialState> StateOf(std::string userId) = 0;
  Event<void(std::string why)> Revoked;  // the player has taken it back, in the phone's settings
};
