// Lets the player log in to the social network.
#pragma once
#include "engine/Task.h"

class FacebookHelper {
 public:
  enum class LoginState { NotLoggedIn, AlreadyLoggedIn, JustLoggedIn };

  static Task<bool> InitializeOnceAsync();  // false if it was done before
  static Task<LoginState> LogInAsync();     // asks for profile, address and friends
  static Task<LoginState> LogInAsync(std::vector<std::string> permissions);
};
