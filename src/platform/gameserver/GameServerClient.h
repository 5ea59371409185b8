// Speaks to a game server over its public HTTP interface, be that a real one or the one on this machine.
//
//   auto session = co_await client.AuthenticateDeviceAsync(deviceId, true);
//   auto account = co_await client.GetAccountAsync(session);
//
// Each call is one question, without another try. What the server refuses fails with an ApiResponseException, a lost
// line with any other error. No error holds a token or a device id.
#pragma once
#include "engine/Http.h"
#include "platform/gameserver/GameServerRecords.h"

struct ApiResponseException : std::runtime_error {
  ApiResponseException(int statusCode, int grpcStatusCode, const std::string& message)
      : std::runtime_error(message), StatusCode(statusCode), GrpcStatusCode(grpcStatusCode) {}
  bool IsFinal() const { return StatusCode < 500 && StatusCode != 401; }  // else a later try may go well
  int StatusCode;      // of HTTP: 401 if the session doesn't count any more
  int GrpcStatusCode;  // what exactly: 5 not found, 6 taken, ...
};

struct GameServerAddress {
  GameServerAddress() {}
  GameServerAddress(std::string scheme, std::string host, int port, std::string serverKey)
      : Scheme(std::move(scheme)), Host(std::move(host)), Port(port), ServerKey(std::move(serverKey)) {}
  static GameServerAddress Read(const std::string& url, std::string serverKey);  // "http://127.0.0.1:7350", or it fails
  // Players' tokens go in the clear to this machine only.
  bool IsSafe() const {
    return Scheme == "https" || (Scheme == "http" && (Host == "127.0.0.1" || Host == "localhost"));
  }
  std::string Scheme, Host;
  int Port = 0;
  std::string ServerKey;
  std::string Certificate;  // in PEM: vouches for this server, and for no other
};

class GameServerClient : public Entity {
 public:
  using Session = GameServerSession;
  using Ids = std::vector<std::string>;

  virtual GameServerAddress Address() const = 0;
  virtual void Trust(std::string /*certificate*/) {}  // from now on; "" ends it

  // --- who the player is
  Task<Session> AuthenticateDeviceAsync(std::string id, bool create, std::string usernameIfNew = "");
  Task<Session> AuthenticateFacebookAsync(std::string token, bool create, bool importFriends,
                                          OrderedMap<std::string, std::string> vars);
  Task<Session> AuthenticateEmailAsync(std::string email, std::string password, bool create);
  Task<> LinkFacebookAsync(Session session, std::string token, bool importFriends);
  Task<ApiAccount> GetAccountAsync(Session session);
  Task<> UpdateAccountAsync(Session session, std::string username, std::string displayName);
  Task<std::vector<ApiUser>> GetUsersAsync(Session session, Ids ids);  // in any order, without unknown ones
  Task<std::vector<ApiFriend>> ListFriendsAsync(Session session, int limit);

  // --- groups
  Task<std::vector<NakamaApiGroup>> ListGroupsAsync(Session session, std::string name, int limit);  // "red%"
  // The own group with the lowest state comes first.
  Task<std::vector<ApiUserGroup>> ListUserGroupsAsync(Session session, std::string userId,
                                                      std::optional<GroupState> state, int limit);
  Task<std::vector<ApiGroupUser>> ListGroupUsersAsync(Session session, std::string groupId,
                                                      std::optional<GroupState> state, int limit);
  Task<> JoinGroupAsync(Session session, std::string groupId);
  Task<> LeaveGroupAsync(Session session, std::string groupId);
  Task<> DeleteGroupAsync(Session session, std::string groupId);  // by its leader
  Task<> AddGroupUsersAsync(Session session, std::string groupId, Ids userIds);
  Task<> KickGroupUsersAsync(Session session, std::string groupId, Ids userIds);
  Task<> BanGroupUsersAsync(Session session, std::string groupId, Ids userIds);
  Task<> PromoteGroupUsersAsync(Session session, std::string groupId, Ids userIds);
  Task<> DemoteGroupUsersAsync(Session session, std::string groupId, Ids userIds);

  // --- boards
  Task<ApiLeaderboardRecordList> ListLeaderboardRecordsAsync(Session session, std::string board, Ids ownerIds,
                                                             int limit);
  Task<ApiLeaderboardRecordList> ListLeaderboardRecordsAroundOwnerAsync(Session session, std::string board,
                                                                        std::string ownerId, int limit);

  // --- what the server keeps for the player
  Task<std::vector<ApiStorageObject>> ReadStorageObjectsAsync(Session session, std::vector<ApiStorageObjectId> ids);
  Task<std::vector<ApiStorageObjectId>> WriteStorageObjectsAsync(Session session,
                                                                 std::vector<ApiStorageObject> objects);
  Task<> DeleteStorageObjectsAsync(Session session, std::vector<ApiStorageObjectId> ids);

  // --- the rest
  Task<std::vector<ApiNotification>> ListNotificationsAsync(Session session, int limit);
  Task<std::vector<ApiChannelMessage>> ListChannelMessagesAsync(Session session, std::string channelId, int limit,
                                                                bool forward);
  // The server's modules answer with a text, often JSON. `payload` is the text itself.
  Task<std::string> RpcAsync(Session session, std::string id, std::string payload);
  Task<std::string> RpcAsync(Session session, std::string id);

  // What all of these are made of.
  // `authorization` is the value of the header; the answer is the body. Fails as above.
  virtual Task<std::string> Call(std::string method, std::string path, std::string authorization, std::string body) = 0;

 private:
  Task<Session> Authenticate(std::string path, std::string body);
  Task<std::string> Ask(Session session, std::string method, std::string path, std::string body = {});
  Task<> ChangeGroupUsers(Session session, std::string groupId, std::string change, Ids userIds);
};

class HttpGameServerClient : public GameServerClient {
 public:
  explicit HttpGameServerClient(GameServerAddress address) : address(std::move(address)) {}
  GameServerAddress Address() const override { return address; }
  void Trust(std::string certificate) override { address.Certificate = std::move(certificate); }

  Task<std::string> Call(std::string method, std::string path, std::string authorization, std::string body) override;

 private:
  GameServerAddress address;
};
