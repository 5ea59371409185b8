// The player's team. It is the server's that counts: whatever may have changed it leads to a refresh.
#pragma once
#include "online/backend/ISessionProvider.h"
#include "online/backend/ISocketManager.h"
#include "online/teams/NakamaTeam.h"

class NakamaTeamManager : public Entity, public ISocketMessageListener {
 public:
  NakamaTeamManager(GameServerClient& client, ISessionProvider& sessions)
      : _client(client), _sessionProvider(sessions) {}
  ~NakamaTeamManager() override { _currentUserTeam.reset(); }

  static std::shared_ptr<NakamaTeam> CurrentUserTeam() { return _currentUserTeam; }  // none without one
  static TeamUserRole CurrentUserRole() {
    return _currentUserTeam ? _currentUserTeam->CurrentUserRole : TeamUserRole::None;
  }
  static inline Event<> TeamChanged;      // another team, none any more, or another role in it
  static inline Event<> TeamInfoChanged;  // the same team has more or fewer members
  static bool IsFeatureEnabled();         // the player has come far enough

  Task<> RefreshCurrentUserTeamAsync();  // never fails: what can't be read stays as it was

  void OnReceivedChannelMessage(const ApiChannelMessage& message) override;
  void OnReceivedNotification(const ApiNotification& notification) override;

 private:
  static void SetCurrentUserTeam(std::shared_ptr<NakamaTeam> team);

  GameServerClient& _client;
  ISessionProvider& _sessionProvider;
  static inline std::shared_ptr<NakamaTeam> _currentUserTeam;
  int refreshes = 0;
};
