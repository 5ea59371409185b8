/*
 * Saves and loads the player's progress through its manager, and logs in to and out of Facebook. A
 * login that these trials brought about is marked in hasLoggedIn, and EndLogin uses the mark to
 * undo it.
 */
#include "devtools/server/NakamaTester.h"
#include "online/backend/FacebookHelper.h"
#include "online/save/NakamaPlayerDataManager.h"
#include "platform/social/FacebookLogin.h"

Trial NakamaTester::SavePlayerData() {
  auto kept = co_await Root().PlayerDataManager->SavePlayerDataOnlineAsync();
  Log::Info("The player's progress: {0}", ToJson(kept));
}
Trial NakamaTester::LoadPlayerData() {
  auto kept = co_await Root().PlayerDataManager->LoadPlayerDataOnlineAsync();
  Log::Info("The server's copy: {0}", kept ? ToJson(*kept) : "none");
}

// --- the social network
static constexpr Stored<int> hasLoggedIn{"testers.hasLoggedIn"};

Trial NakamaTester::IsFacebookLoggedIn() {
  co_await FacebookHelper::InitializeOnceAsync();
  Log::Info("Is the player logged in to Facebook? {0}", FacebookLogin::Instance->IsLoggedIn());
}
Trial NakamaTester::FacebookLogIn() {
  auto state = co_await FacebookHelper::LogInAsync();
  // Only a fresh login is marked; a player who was logged in before keeps that login when EndLogin
  // runs.
  if (state == FacebookHelper::LoginState::JustLoggedIn) hasLoggedIn = 1;
  Log::Info("Facebook: {0}", state);
}
void NakamaTester::EndLogin() {
  if (hasLoggedIn) FacebookLogin::Instance->LogOut();
  // Without this, a second EndLogin would also log out a later login that didn't begin here.
  hasLoggedIn.Delete();
}
Trial NakamaTester::FacebookLogOut() {  // the game server's session stays
  co_await FacebookHelper::InitializeOnceAsync();
  if (FacebookLogin::Instance->IsLoggedIn()) FacebookLogin::Instance->LogOut();
  Log::Info("Nobody is logged in to Facebook.");
}
Trial NakamaTester::ListFriends() {
  auto session = co_await Session();
  auto friends = co_await Client().ListFriendsAsync(session, Root().ModuleData().leaderboardEntryLimit);
  Log::Info("Friends: {0}", friends.size());
  for (auto& one : friends) Log::Info("{0} {1}", one.User.Id, one.User.DisplayName);
}
