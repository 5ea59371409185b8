// The player's own account. It is made at the first start, for this device, and belongs to who logs in to the social
// network later. Token and device id are stored encrypted and stand in no log.
#pragma once
#include "online/backend/ISessionProvider.h"

class NakamaSessionProvider : public ISessionProvider {
 public:
  explicit NakamaSessionProvider(GameServerClient& client) : client(client) {}

  // Another account than before is in use, and its id and name are known. Whoever keeps something of the account
  // follows it. Not at the very first sign-in.
  static inline Event<> AccountChanged;

  // --- what is known without a server
  static std::string DisplayName();  // "" if there is none
  static bool HasDisplayName();
  static Event<void(std::string name)>& DisplayNameChanged();  // or was read anew
  static std::string UserId();                                 // of the account in use; "" without one
  static bool HasUserId();
  static void EndSession();  // of who signs out, also while the server rests
  static void UpdatePrefs(std::string displayName, std::string userId);
  static bool IsFacebookAuthenticated(const GameServerSession& session) { return session.Vars.Has("isFacebook"); }

  std::string CurrentUserId() override;
  std::string DeviceId() override;
  Task<GameServerSession> PrepareSessionAsync() override;
  void ClearSession() override;
  void ForgetSession(const std::string& token) override;
  Task<bool> UpdateDisplayNameAsync(std::string displayName) override;
  Task<> RefreshDisplayNameAsync() override;
  Task<> LogOutFacebookAsync() override;
  Task<> LinkFacebookAsync() override;

 protected:
  virtual Task<GameServerSession> Authenticate();
  GameServerClient& client;

 private:
  bool HoldsStill();
  Task<GameServerSession> SignIn(int attempt);
  Task<GameServerSession> AuthenticateDeviceAsync();
  Task<GameServerSession> AuthenticateFacebookAsync();
  Task<GameServerSession> AuthenticateNewFacebookAccountAsync();
  Task<> TakeNameFromServer(GameServerSession session);
  static void ReportAccount(const std::string& userId);

  std::string _deviceId, _currentUserId;
  std::optional<Task<GameServerSession>> _session;  // signed in, or about to be
  int attempts = 0;
  DateTime signedInAt;  // by the device's clock, in this run
};
