// The player's team. It is the server's that counts: whatever may have changed it leads to a refresh.
#pragma once
#include "online/backend/ISessionProvider.h"
#include "online/backend/ISocketManager.h"
#include "online/ranking/TumbixLeaderboardRecord.h"

class NakamaTeamManager : public Entity, public ISocketMessageListener {
 public:
  NakamaTeamManager(GameServerClient& client, ISessionProvider& sessions)
      : _client(client), _sessionProvider(sessions) {
    TeamChanged.Add(this, [this] { UpdatePlayerLeaderboardRecordMetadataAsync().Forget(); });
  }
  ~NakamaTeamManager() override {
    _currentUserTeam.reset();
    _isTeamKnown = false;
  }

  static std::shared_ptr<NakamaTeam> CurrentUserTeam() { return _currentUserTeam; }  // none without one
  static TeamUserRole CurrentUserRole() {
    return _currentUserTeam ? _currentUserTeam->CurrentUserRole : TeamUserRole::None;
  }
  static inline Event<> TeamChanged;                  // another team, none any more, or another role in it
  static inline Event<> TeamInfoChanged;              // the same team has more or fewer members, or another emblem
  static bool IsFeatureEnabled();                     // the player has come far enough
  static bool IsTeamKnown() { return _isTeamKnown; }  // whether he has one: the server has said so in this run

  static constexpr int TeamMinLevelIncrement = 50;
  static int DetermineHighestMinLevelFor(int level) { return level / TeamMinLevelIncrement * TeamMinLevelIncrement; }
  static int HighestMinLevelForPlayer();  // that he can ask of others

  // What the boards say of the player's team.
  static TumbixLeaderboardRecordMetadata GetMetadata(const std::shared_ptr<NakamaTeam>& team) {
    return team ? TumbixLeaderboardRecordMetadata(*team) : TumbixLeaderboardRecordMetadata();
  }
  static std::optional<TumbixLeaderboardRecordMetadata> GetMetadataOrNull(const std::shared_ptr<NakamaTeam>& team) {
    return team ? std::optional(GetMetadata(team)) : std::nullopt;
  }

  Task<> RefreshCurrentUserTeamAsync();  // never fails: what can't be read stays as it was

  Task<> UpdatePlayerLeaderboardRecordMetadataAsync();  // tells the boards which team the player is in now

  void OnReceivedChannelMessage(const ApiChannelMessage& message) override;
  void OnReceivedNotification(const ApiNotification& notification) override;

 private:
  static void SetCurrentUserTeam(std::shared_ptr<NakamaTeam> team);

  GameServerClient& _client;
  ISessionProvider& _sessionProvider;
  static inline std::shared_ptr<NakamaTeam> _currentUserTeam;
  static inline bool _isTeamKnown = false;
  int refreshes = 0, latestAnswer = 0;
};
