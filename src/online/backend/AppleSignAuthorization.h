// Remembers that the player has signed in with Apple, for as long as he doesn't take that back. Who he is and what
// proves it are kept apart and encrypted: the phone is asked about the one, servers want the other.
#pragma once
#include "engine/Component.h"
#include "engine/Task.h"

class AppleSignAuthorization : public LastingSingleton<AppleSignAuthorization> {
 public:
  Task<bool> SignInWithApple();  // whether he has
  void SignOutWithApple();
  static bool IsSignedIn();
  static std::string IdentityToken();  // "" if he isn't

  // After each login, and at each start at which an earlier one still counts.
  static inline Event<void(std::string identityToken)> Authorized;

 private:
  void OnStart() override;
  Task<> CheckCredential();
  bool isLoggingIn = false;
};
