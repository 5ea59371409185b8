// Who the player is on the game server. Every online feature asks here for a session before each of its calls.
#pragma once
#include "platform/gameserver/GameServerClient.h"

class ISessionProvider : public Entity {
 public:
  virtual std::string CurrentUserId() = 0;  // "" before the first sign-in
  virtual std::string DeviceId() = 0;       // whoever knows it has the account

  // One that holds for an hour at least; signs in if need be. Who asks meanwhile waits for the same one. Fails if the
  // server can't be reached.
  virtual Task<GameServerSession> PrepareSessionAsync() = 0;
  virtual void ClearSession() = 0;                           // the next one is signed in anew
  virtual void ForgetSession(const std::string& token) = 0;  // the same if this is still the one in use
  Task<GameServerSession> PrepareSessionForceAsync() {
    ClearSession();
    return PrepareSessionAsync();
  }

  virtual Task<bool> UpdateDisplayNameAsync(std::string displayName) = 0;  // false if it is refused or can't be sent
  virtual Task<> RefreshDisplayNameAsync() = 0;
  virtual Task<> LogOutFacebookAsync() = 0;  // the device's own account is in use again
  virtual Task<> LinkFacebookAsync() = 0;    // the account becomes that of the player's social network, too
};
