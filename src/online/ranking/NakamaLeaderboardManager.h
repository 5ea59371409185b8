// Who stands where: players in the world, in the player's region and among his friends, and teams in the world and in
// the region. The last lists are there from the start on.
#pragma once
#include "online/backend/ISessionProvider.h"
#include "online/backend/UserRegionService.h"
#include "online/ranking/NakamaLeaderboardBase.h"
#include "online/teams/NakamaTeamRecords.h"

class NakamaLeaderboardManager : public Entity {
 public:
  NakamaLeaderboardManager(GameServerClient& client, ISessionProvider& sessions, IUserRegionService& regions,
                           int entryLimit, int requestPeriod);
  ~NakamaLeaderboardManager() override;

  // --- the lists; empty while there are none
  static const LeaderboardRecords& PlayersGlobalLeaderboard() { return RecordsOf(_globalPlayerLeaderboard); }
  static const LeaderboardRecords& PlayersLocalLeaderboard() { return RecordsOf(_localPlayerLeaderboard); }
  static const LeaderboardRecords& FriendsLeaderboard() { return RecordsOf(_friendLeaderboard); }
  static const LeaderboardRecords& TeamsGlobalLeaderboard() { return RecordsOf(_globalTeamLeaderboard); }
  static const LeaderboardRecords& TeamsLocalLeaderboard() { return RecordsOf(_localTeamLeaderboard); }
  static inline Event<> OnLeaderboardsUpdated;  // they have come, or the player's own place has changed

  // Reads them anew, unless that was done a moment ago or there is no network. Never fails.
  Task<> UpdateLeaderboardsAsync();
  bool IsRefreshing() const { return refresh && !refresh->IsDone(); }
  bool HasFailed() const { return hasFailed; }  // some of them couldn't be read the last time
  void LoadLeaderboards();                      // as this device keeps them
  void RenewOwnRecord();                        // by what the player has reached, and is called, by now; asks nobody

  // Tells the world and the region. False if the server doesn't have it now, for instance because the player has no
  // name yet. `metadata` is about his team; by default the one that he is in.
  Task<bool> SendScoreAsync(int level, int stars,
                            std::optional<TumbixLeaderboardRecordMetadata> metadata = std::nullopt);
  void SendScore(int level, int stars, std::optional<TumbixLeaderboardRecordMetadata> metadata = std::nullopt) {
    SendScoreAsync(level, stars, std::move(metadata)).Forget();
  }

  // The members, by their places, with their roles. None if they can't be read.
  Task<std::optional<NakamaTeamRecords>> FetchTeamMembersLeaderboardRecordsAsync(std::shared_ptr<NakamaTeam> team);

  // --- for testers: the boards as tables in the log
  static void LogScores(const LeaderboardRecords& records, int limit);
  void LogLeaderboards() const;
  void LogLeaderboardGlobal() const { LogScores(PlayersGlobalLeaderboard(), _entryLimit); }
  void LogLeaderboardLocal() const { LogScores(PlayersLocalLeaderboard(), _entryLimit); }
  void LogLeaderboardFriends() const { LogScores(FriendsLeaderboard(), _entryLimit); }

 private:
  using Board = std::unique_ptr<NakamaLeaderboardBase>;
  static const LeaderboardRecords& RecordsOf(const Board& board);
  static std::vector<NakamaLeaderboardBase*> All();
  Task<> FollowAccountAsync();
  bool IsRefreshDue() const;
  Task<> RefreshAsync();

  GameServerClient& _client;
  ISessionProvider& _sessionProvider;
  const int _entryLimit;
  const TimeSpan _requestPeriodPerLeaderboard;
  const std::string LeaderboardIdLocal;
  DateTime _leaderboardUpdateTime;  // when the last refresh was done
  std::optional<Task<>> refresh;    // the last one
  bool hasFriends = false;          // it asked for them, too
  bool hasFailed = false;

  static inline Board _globalPlayerLeaderboard, _localPlayerLeaderboard, _friendLeaderboard;
  static inline Board _globalTeamLeaderboard, _localTeamLeaderboard;
};
