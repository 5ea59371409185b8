// The champions league as the game server keeps it: when the round ends, who stands where, and what is left to claim of
// an earlier one. It also knows which levels are the player's stages.
#pragma once
#include "engine/DateTime.h"
#include "foundation/time/IDateTimeNowProvider.h"
#include "online/backend/ISessionProvider.h"
#include "online/league/NakamaClientRpcExtensionsChampionsLeague.h"
#include "online/ranking/NakamaLeaderboardBase.h"

// Those whom the player competes with.
class NakamaLeaderboardChampionsLeague : public NakamaLeaderboardBase {
 public:
  using NakamaLeaderboardBase::NakamaLeaderboardBase;

 private:
  Task<LeaderboardRecords> FetchInternalAsync(Session session, GameServerClient& client) override;
};

class NakamaChampionsLeagueManager : public Entity {
 public:
  // `now` is the clock of the cache. The two functions read and write how many stages the player has won.
  NakamaChampionsLeagueManager(GameServerClient& client, ISessionProvider& sessions, const IDateTimeNowProvider& now,
                               Function<int()> getChampionLevelIndex, Function<void(int)> setChampionLevelIndex,
                               std::vector<int> levelPool, TimeSpan cacheDuration);

  // --- the player's levels, in the same order on all devices of an account. After the last one they begin anew, in
  // another order.
  int GetPoolLevel(int index) const;  // that of the stage after so many
  std::string Seed() const { return SeedFor(_getChampionLevelIndex()); }
  std::vector<int> GetRandomizedLevelPoolCopy() const { return GetRandomizedLevelPoolCopy(_levelPool, Seed()); }
  static std::vector<int> GetRandomizedLevelPoolCopy(std::vector<int> source, const std::string& seed);

  // --- the round, by the network's time
  DateTime ChampionsLeagueEndTime;  // a minute after the server's: by then it has places and prizes
  int CurrentIteration = 0;
  static DateTime NextExpiry();             // as rounds are meant to end
  Task<> UpdateChampionsLeagueDataAsync();  // never fails: without an answer the round ends as it is meant to

  // --- how many stages the player has won. The higher number holds, here and there; only another account's replaces
  // the device's. What can't be told now is told when there is a connection again.
  Task<> SynchronizeChampionScoreAsync();
  Task<> TellWhatIsNewAsync();                                 // if there is something
  Task<int> GetChampionScoreAsync(GameServerSession session);  // -1: the account has none. Fails if it can't be asked.
  void SendScore(int score) { SendScoreAsync(score).Forget(); }
  Task<std::optional<TumbixLeaderboardRecord>> SendScoreAsync(int score);  // none: the server doesn't have it

  // --- who stands where in this round. These never fail.
  const LeaderboardRecords& RecordsCached() const { return _leaderboard.Records; }
  Task<LeaderboardRecords> GetRecordsAsync();  // those of the last moments if there are any
  Task<LeaderboardRecords> GetRecordsIgnoreCacheAsync();
  Task<int> GetCurrentPlayerRankAsync();  // -1: he isn't among them
  Task<int> GetCurrentPlayerRankIgnoreCacheAsync();
  bool IsCacheExpired() const;
  void InvalidateCache() { _cacheValidUntil = {}; }

  // --- the oldest round with a prize that isn't deleted yet. If there is none: the last one in which the player has
  // won a stage, until he has seen it. Without an answer these fail: that isn't the same as no prize.
  Task<std::optional<NakamaChampionPlayerResult>> GetCurrentPlayerRewardRankAsync();
  std::optional<NakamaChampionPlayerResult> LastResult;  // the last answer
  bool IsOfLastResult(const std::string& reward) const;  // as the server keeps it; another round's may have come since
  Task<LeaderboardRecords> GetRewardRecordsAsync();
  Task<bool> DeleteStoredRewardAsync();  // false: it had gone before

  // --- for testers
  Task<> ResetChampionsLeagueDataAsync();
  void ResetChampionsLeagueData() { ResetChampionsLeagueDataAsync().Forget(); }

 private:
  Task<> Initialize();
  std::string SeedFor(int index) const;
  void TakeScore(int score, const std::string& account);

  GameServerClient& _client;
  ISessionProvider& _sessionProvider;
  const IDateTimeNowProvider& _nowProvider;
  Function<int()> _getChampionLevelIndex;
  Function<void(int)> _setChampionLevelIndex;
  const std::vector<int> _levelPool;
  const TimeSpan _cacheDuration;
  NakamaLeaderboardChampionsLeague _leaderboard;
  DateTime _cacheValidUntil;
  std::optional<int> scoreOnServer;  // none: it hasn't been asked yet
};
