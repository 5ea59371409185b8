// What the game server can be asked about team tournaments. None of these fails: what can't be had is logged.
#pragma once
#include "online/tournament/TeamTournamentRecords.h"
#include "platform/gameserver/GameServerClient.h"

class NakamaClientTeamTournamentRpcExtensions {
 public:
  using Session = GameServerSession;
  // The player's own record after it; none if the server doesn't have the stars now.
  static Task<std::optional<TumbixLeaderboardRecord>> RpcSendScoreTeamTournamentAsync(
      GameServerClient& client, Session session, int score, int subScore,
      std::optional<TumbixLeaderboardRecordMetadata> metadata);
  static Task<std::optional<TeamTournamentPerTeamData>> RpcGetTeamTournamentBucketDataAsync(GameServerClient& client,
                                                                                            Session session);
  static Task<std::shared_ptr<TeamTournamentRecords>> RpcGetTeamTournamentRecordsAsync(GameServerClient& client,
                                                                                       Session session);  // or none
  static Task<std::optional<TeamTournamentRewardData>> RpcGetUnclaimedTeamTournamentReward(GameServerClient& client,
                                                                                           Session session);
};
