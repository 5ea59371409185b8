// What the game server's module for the champions league can be asked (server/modules/league.lua). All fail as any call
// of the client does.
#pragma once
#include "engine/DateTime.h"
#include "online/ranking/TumbixLeaderboardRecord.h"
#include "platform/gameserver/GameServerClient.h"

struct ChampionsLeagueMainData {
  std::vector<std::string> BucketIds;  // those in which the player is
  std::int64_t Expiry = 0;             // when the round ends, in Unix seconds
};

// Where the player has ended in his last round.
struct NakamaChampionPlayerResult {
  int Rank = 0;
  std::int64_t Expiry = 0;  // until when it can be claimed, in Unix seconds
  std::string BucketId;
  bool IsExpired(DateTime utc) const { return utc > DateTime::FromUnixSeconds(Expiry); }
  std::string ToString() const;
};

class NakamaClientRpcExtensionsChampionsLeague {
 public:
  using Session = GameServerSession;

  // The score is how many stages the player has won. Answers with his record after that.
  static Task<TumbixLeaderboardRecord> RpcWriteRecordChampionsLeagueAsync(GameServerClient& client, Session session,
                                                                          std::string username, int score,
                                                                          std::optional<std::string> metadata);
  static Task<LeaderboardRecords> RpcListRecordsChampionsLeagueAsync(GameServerClient& client, Session session);

  // Of the player's last round that has ended, until he has claimed it.
  static Task<std::optional<NakamaChampionPlayerResult>> RpcGetRewardRankChampionsLeagueAsync(GameServerClient& client,
                                                                                              Session session);
  static Task<LeaderboardRecords> RpcGetRewardRecordsChampionsLeagueAsync(GameServerClient& client, Session session);

  static Task<ChampionsLeagueMainData> RpcGetChampionsLeagueDataAsync(GameServerClient& client, Session session);
  static Task<int> RpcGetChampionsLeagueIterationAsync(GameServerClient& client, Session session);  // which round it is
  static Task<std::string> RpcResetChampionsLeagueDataAsync(GameServerClient& client, Session session);  // for testers
};

// For testers: the player's own record on the world's board.
class NakamaClientExtensions {
 public:
  using Session = GameServerSession;
  static Task<std::optional<ApiLeaderboardRecord>> GetUserLeaderboardRecordAsync(GameServerClient& client,
                                                                                 Session session, std::string userId);
  static Task<std::optional<std::string>> GetUserScoreAsync(GameServerClient& client, Session session,
                                                            std::string userId);
  static Task<std::optional<std::string>> GetUserSubScoreAsync(GameServerClient& client, Session session,
                                                               std::string userId);
};
