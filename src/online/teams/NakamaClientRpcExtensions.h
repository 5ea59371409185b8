// What the game server's modules can be asked (server/modules/). Who asks is whom the session belongs to. All fail as
// any call of the client does.
#pragma once
#include "online/ranking/TumbixLeaderboardRecord.h"
#include "online/teams/FreePlayRequest.h"
#include "platform/gameserver/GameServerClient.h"

class NakamaClientRpcExtensions {
 public:
  using Session = GameServerSession;
  using Teams = std::vector<NakamaApiGroup>;

  // --- teams
  static Task<NakamaApiGroup> RpcCreateTeamAsync(GameServerClient& client, Session session, std::string name,
                                                 std::string description, int capacity, bool isOpen, int minLevel,
                                                 std::string region, std::string emblem);
  struct TeamChange {  // what isn't set stays
    TeamChange() {}
    std::optional<std::string> Description, Emblem;
    std::optional<bool> IsOpen;
    std::optional<int> MinLevel;
  };
  static Task<> RpcUpdateTeamAsync(GameServerClient& client, Session session, std::string teamId, TeamChange change);
  static Task<> RpcLeaveTeamAsync(GameServerClient& client, Session session, std::string teamId);
  static Task<> RpcUpdateTeamScoreAsync(GameServerClient& client, Session session, std::string teamId);
  static Task<Teams> RpcSearchTeams(GameServerClient& client, Session session, std::string text);
  static Task<Teams> RpcFilterTeamsAsync(GameServerClient& client, Session session, int minLevel, std::string region);
  static Task<Teams> RpcSearchTeamsByIdAsync(GameServerClient& client, Session session, std::vector<std::string> ids);
  static Task<std::optional<NakamaApiGroup>> RpcSearchTeamByIdAsync(GameServerClient& client, Session session,
                                                                    std::string id);
  // What can't be read as an answer counts as a ban.
  static Task<bool> RpcIsBannedFromTeam(GameServerClient& client, Session session, std::string teamId);

  // --- lives
  enum class SentLife { Refused, Taken, TakenBefore };  // each player can send one to a request
  static Task<SentLife> RpcSendFreePlay(GameServerClient& client, Session session, std::string recipientId);
  static Task<std::vector<FreePlayRequest>> RpcGetTeamFreePlayRequests(GameServerClient& client, Session session,
                                                                       std::string teamId);

  // --- records. They stand on the region's board and the world's; a lower score replaces nothing.
  // Without metadata the team on the boards stays as it was.
  static Task<std::string> RpcWriteRecordAsync(GameServerClient& client, Session session, std::string region, int level,
                                               int stars, std::optional<TumbixLeaderboardRecordMetadata> metadata);
  static Task<> RpcLeaderboardUpdateRecordMetadataAsync(GameServerClient& client, Session session,
                                                        TumbixLeaderboardRecordMetadata metadata);
};
