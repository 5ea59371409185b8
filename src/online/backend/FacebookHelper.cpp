/*
 * Logs in through FacebookLogin, which it first initializes if need be, and tells a new login from
 * one that was already there.
 */
#include "online/backend/FacebookHelper.h"

#include "platform/social/FacebookLogin.h"

Task<bool> FacebookHelper::InitializeOnceAsync() {
  if (FacebookLogin::Instance->IsInitialized()) co_return false;
  co_await FacebookLogin::Instance->Initialize();
  co_return true;
}

Task<FacebookHelper::LoginState> FacebookHelper::LogInAsync() {
  return LogInAsync({"public_profile", "email", "user_friends"});
}
Task<FacebookHelper::LoginState> FacebookHelper::LogInAsync(std::vector<std::string> permissions) {
  co_await InitializeOnceAsync();
  auto& facebook = *FacebookLogin::Instance;
  if (facebook.IsLoggedIn()) co_return LoginState::AlreadyLoggedIn;
  co_await facebook.LogIn(permissions);
  // The state is asked again, since the call can end without a login.
  co_return facebook.IsLoggedIn() ? LoginState::JustLoggedIn : LoginState::NotLoggedIn;
}
