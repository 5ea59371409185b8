// Teams play against each other for the stars that their members earn. There is no such tournament yet: the root makes
// no manager, and the server has no module for it. Testers make one and look at it with invented standings:
//
//   call TeamTournamentPopUp.OpenWithMockData
#pragma once
#include "foundation/time/IDateTimeNowProvider.h"
#include "online/backend/ISessionProvider.h"
#include "online/backend/ServerValue.h"
#include "online/tournament/StarDiskCache.h"
#include "online/tournament/TeamTournamentRecords.h"

class NakamaTeamTournamentManager : public Entity {
 public:
  NakamaTeamTournamentManager(GameServerClient& client, ISessionProvider& sessions, IEarnedStarCache& stars,
                              const IDateTimeNowProvider& clock);
  static NakamaTeamTournamentManager& MakeOnce();  // the game's; fails without a game server
  bool UseMockData = false;

  // --- the tournament that the player's team is in
  bool IsInTournament() const { return TournamentData.has_value(); }
  std::optional<TeamTournamentPerTeamData> TournamentData;
  DateTime TournamentStartTime() const { return DateTime::FromUnixSeconds(TournamentData->Timestamp); }
  DateTime TournamentEndTime() const { return DateTime::FromUnixSeconds(TournamentData->EndTime); }
  DateTime TournamentExpiry() const { return DateTime::FromUnixSeconds(TournamentData->Expiry); }

  // --- its standings
  using Records = std::shared_ptr<const TeamTournamentRecords>;
  const Records& TournamentRecords() const { return _records; }  // none before the first have come
  void SetTournamentRecords(std::shared_ptr<TeamTournamentRecords> records);
  const std::string& TeamRank() const { return _teamRank; }  // "" while it isn't known
  void SetTeamRank(std::string rank);
  Event<> OnRankUpdated, OnRecordsUpdated;

  // --- these never fail: what can't be had stays as it was
  Task<> RefreshTournamentAsync();
  Task<> SendScoreAndRefreshRecordsAsync();
  Task<> SendScoreAsync();  // the stars that the server doesn't have yet, each once
  Task<> RefreshRecordsAsync();

  // --- what the last one has brought. Who claims it gives the coins of TeamTournamentRewardProvider.
  Task<TeamTournamentRewardData> GetPlayerRewardDataAsync();
  Task<bool> ClaimRewardAsync();  // whether this call did it

  // What the window shows: the manager's, or invented ones.
  class Fake {
   public:
    static Records TournamentRecords();
    static DateTime TournamentEnd();

   private:
    static LeaderboardRecords GetFakeMyTeamRecords();
    static LeaderboardRecords GetFakeTournamentRecords(const LeaderboardRecords& myTeam);
  };

 private:
  void OnTeamChanged();
  Task<> SendAfter(std::optional<Task<>> before);

  GameServerClient& _client;
  ISessionProvider& _sessionProvider;
  IEarnedStarCache& _starCache;
  const IDateTimeNowProvider& _clock;
  ServerValue _reward;
  Records _records;
  std::string _teamRank;
  std::optional<Task<>> sending;  // the last one
  DateTime mockEnd;
};
