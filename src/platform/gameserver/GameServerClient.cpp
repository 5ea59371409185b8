/*
 * Turns each method of the client into one HTTP call, and the JSON that comes back into records.
 * The helpers at the top build paths and bodies; Ask adds the session's token, while Authenticate
 * uses the server key and makes a session of the token it receives. Both end in Call, which lets
 * GameServerLine step in before and after sending and throws on anything but success. Apart from
 * the account and the boards, answers that are used are read as an ApiAnswer, from which a method
 * takes the one field it wants.
 */
#include "platform/gameserver/GameServerClient.h"

#include <curl/curl.h>

#include "engine/Base64.h"
#include "engine/Time.h"
#include "platform/gameserver/GameServerLine.h"

GameServerAddress GameServerAddress::Read(const std::string& url, std::string serverKey) {
  auto host = url.find("://"), port = url.rfind(':');
  if (host == url.npos || port == host) throw std::runtime_error("this is no address with a port: " + url);
  return {url.substr(0, host), url.substr(host + 3, port - host - 3), std::stoi(url.substr(port + 1)), serverKey};
}

// --- what is sent
struct FacebookAccount {
  std::string token;
  OrderedMap<std::string, std::string> vars;
};
struct WrittenObject {
  // Fields here are spelled as in the server's JSON, unlike those of the records they are filled
  // from.
  std::string collection, key, value, version;
  int permission_read = 1, permission_write = 1;
};
struct WrittenObjects {
  std::vector<WrittenObject> objects;
};
struct StorageObjectName {
  std::string collection, key, user_id, version;
};
struct StorageObjectNames {
  std::vector<StorageObjectName> object_ids;
};
DESCRIBE(FacebookAccount, token, vars)
DESCRIBE(WrittenObject, collection, key, value, version, permission_read, permission_write)
DESCRIBE(WrittenObjects, objects)
DESCRIBE(StorageObjectName, collection, key, user_id, version)
DESCRIBE(StorageObjectNames, object_ids)

static std::string NamesOf(const std::vector<ApiStorageObjectId>& ids) {
  StorageObjectNames names;
  // Filled by position: all four are strings, so a changed order of fields would still compile and
  // send wrong names.
  for (auto& id : ids) names.object_ids.push_back({id.Collection, id.Key, id.UserId, id.Version});
  return ToJson(names);
}

static std::string Escaped(const std::string& text) {
  // The text that curl returns belongs to the caller and has to go back through curl_free, also if
  // the copy below throws.
  std::unique_ptr<char, decltype(&curl_free)> escaped(curl_easy_escape(nullptr, text.data(), int(text.size())),
                                                      &curl_free);
  return escaped.get();
}
static std::string PartOfPath(const std::string& id) {  // the server reads also an escaped ../ as a way elsewhere
  // Refused before escaping, because escaping doesn't help here. An empty id would leave "//" in
  // the path and so ask for something else. Methods call this while they build the path, so a bad
  // id fails before anything is sent.
  if (id.empty() || id == "." || id == ".." || id.find('/') != id.npos)
    throw std::runtime_error("this is no id: " + id);
  return Escaped(id);
}
static std::string Listed(const char* name, const std::vector<std::string>& ids) {  // ids=1&ids=2
  std::string list;
  // The name is repeated for each id, with & only in between. An empty list gives an empty text,
  // so callers for whom the list is optional test for that before they add their ? or &.
  for (auto& id : ids) list += (list.empty() ? "" : "&") + (name + ("=" + Escaped(id)));
  return list;
}
static const char* YesNo(bool is) { return is ? "true" : "false"; }
// No state leaves the parameter out, which is different from asking for state 0. The & is there
// because a limit always stands before it.
static std::string StateText(std::optional<GroupState> state) { return state ? Format("&state={0}", int(*state)) : ""; }

// --- what is answered: one of these, or a few
struct ApiAnswer {
  // An answer brings only some of these fields. The rest keep their defaults, so a list that the
  // server leaves out reads as empty.
  std::string Token, Payload;
  std::vector<ApiUser> Users;
  std::vector<ApiFriend> Friends;
  std::vector<NakamaApiGroup> Groups;
  std::vector<ApiUserGroup> UserGroups;
  std::vector<ApiGroupUser> GroupUsers;
  std::vector<ApiStorageObject> Objects;
  std::vector<ApiStorageObjectId> Acks;
  std::vector<ApiNotification> Notifications;
  std::vector<ApiChannelMessage> Messages;
  int Code = 0;  // of an error
  std::string Message;
};
DESCRIBE(ApiAnswer, Token, Payload, Users, Friends, Groups, UserGroups, GroupUsers, Objects, Acks, Notifications,
         Messages, Code, Message)

// --- one call
static void ThrowRefusal(const HttpReply& reply) {
  // Never returns normally. If a proxy answers 502 with a page of HTML, reading it fails: the
  // exception then has status 502, code 0 and the message "the server answers with 502".
  ApiAnswer refusal;
  try {
    refusal = FromServerJson<ApiAnswer>(reply.body);
  } catch (const std::exception&) {  // something on the way has answered
    refusal.Message = Format("the server answers with {0}", reply.status);
  }
  throw ApiResponseException(reply.status, refusal.Code, refusal.Message);
}

Task<std::string> HttpGameServerClient::Call(std::string method, std::string path, std::string authorization,
                                             std::string body) {
  // Checked before the request is built, so that neither the token nor the body leaves for such an
  // address.
  if (!address.IsSafe()) throw std::runtime_error("the game server's address isn't safe");
  auto& line = *GameServerLine::Instance;
  HttpRequest request(Format("{0}://{1}:{2}{3}", address.Scheme, address.Host, address.Port, path));
  request.method = method;
  request.json = body;
  request.certificate = address.Certificate;
  request.headers.push_back("Authorization: " + authorization);
  // A reply from Reach takes the place of the server's, and then nothing is sent. A real one still
  // passes through Bring, which may turn it into a lost one. The checks below treat both kinds
  // alike.
  auto reply = co_await line.Reach();
  if (!reply) reply = line.Bring(co_await Http::Send(request));
  // Status 0 means that no answer came. It must be tested before IsOk, or a lost line would be
  // thrown as an ApiResponseException, and callers would take it for a refusal by the server.
  if (reply->status == 0) throw std::runtime_error("the game server can't be reached: " + reply->error);
  if (!reply->IsOk()) ThrowRefusal(*reply);
  // To read a long answer takes a while, and a level may be played: one a frame.
  constexpr int manyLetters = 4000;
  // Shared by all calls: the frame in which a long answer last came by here. If two arrive in
  // frame 50, the first finds an older number, stores 50 and goes on; the second finds 50 and
  // waits. In frame 51 it finds 50 again, stores 51 and goes on. Short answers neither wait nor
  // change it.
  static int latest = -1;
  while (reply->body.size() > manyLetters && std::exchange(latest, Time::Frame()) == Time::Frame())
    co_await NextFrame();
  co_return reply->body;
}

Task<std::string> GameServerClient::Ask(Session session, std::string method, std::string path, std::string body) {
  return Call(std::move(method), std::move(path), "Bearer " + session.AuthToken, std::move(body));
}

// --- who the player is
Task<GameServerSession> GameServerClient::Authenticate(std::string path, std::string body) {
  // Basic authorization is "user:password" in Base64. The server key is the user and the password
  // is empty, hence the lone colon: the key "abc" is sent as "YWJjOg==".
  auto answer = co_await Call("POST", path, "Basic " + ToBase64(Address().ServerKey + ":"), body);
  auto session = Session::Restore(FromServerJson<ApiAnswer>(answer).Token);
  // A success with a token that can't be read counts as a failure, so callers never get an empty
  // session. The message leaves the token out.
  if (!session) throw std::runtime_error("the game server's token can't be read");
  co_return *session;
}
Task<GameServerSession> GameServerClient::AuthenticateDeviceAsync(std::string id, bool create,
                                                                  std::string usernameIfNew) {
  // An empty name is left out altogether instead of being sent as an empty username.
  auto name = usernameIfNew.empty() ? "" : "&username=" + Escaped(usernameIfNew);
  // ToJson brings the quotes and escapes what is inside, so the pattern has none around {0}. The
  // other bodies written this way rely on it too.
  return Authenticate(Format("/v2/account/authenticate/device?create={0}{1}", YesNo(create), name),
                      Format(R"({"id":{0}})", ToJson(id)));
}
Task<GameServerSession> GameServerClient::AuthenticateFacebookAsync(std::string token, bool create, bool importFriends,
                                                                    OrderedMap<std::string, std::string> vars) {
  // Only the two switches are in the path; the token goes in the body with the vars.
  return Authenticate(
      Format("/v2/account/authenticate/facebook?create={0}&sync={1}", YesNo(create), YesNo(importFriends)),
      ToJson(FacebookAccount{std::move(token), std::move(vars)}));
}
Task<GameServerSession> GameServerClient::AuthenticateEmailAsync(std::string email, std::string password, bool create) {
  return Authenticate(Format("/v2/account/authenticate/email?create={0}", YesNo(create)),
                      Format(R"({"email":{0},"password":{1}})", ToJson(email), ToJson(password)));
}
Task<> GameServerClient::LinkFacebookAsync(Session session, std::string token, bool importFriends) {
  co_await Ask(session, "POST", Format("/v2/account/link/facebook?sync={0}", YesNo(importFriends)),
               Format(R"({"token":{0}})", ToJson(token)));
}
Task<ApiAccount> GameServerClient::GetAccountAsync(Session session) {
  co_return FromServerJson<ApiAccount>(co_await Ask(session, "GET", "/v2/account"));
}
Task<> GameServerClient::UpdateAccountAsync(Session session, std::string username, std::string displayName) {
  // Both names are sent each time: an empty one goes out as "" and isn't left out.
  co_await Ask(session, "PUT", "/v2/account",
               Format(R"({"username":{0},"display_name":{1}})", ToJson(username), ToJson(displayName)));
}
Task<std::vector<ApiUser>> GameServerClient::GetUsersAsync(Session session, Ids ids) {
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "GET", "/v2/user?" + Listed("ids", ids))).Users;
}
Task<std::vector<ApiFriend>> GameServerClient::ListFriendsAsync(Session session, int limit) {
  // One page at most: as in the other lists here, nothing asks for what lies beyond the limit.
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "GET", Format("/v2/friend?limit={0}", limit))).Friends;
}

// --- groups
Task<std::vector<NakamaApiGroup>> GameServerClient::ListGroupsAsync(Session session, std::string name, int limit) {
  // Escaping turns "red%" into "red%25", so that the server receives the % as it was given.
  auto path = Format("/v2/group?name={0}&limit={1}", Escaped(name), limit);
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "GET", path)).Groups;
}
Task<std::vector<ApiUserGroup>> GameServerClient::ListUserGroupsAsync(Session session, std::string userId,
                                                                      std::optional<GroupState> state, int limit) {
  // User "u1" with limit 20 and state 2 gives "/v2/user/u1/group?limit=20&state=2".
  auto path = Format("/v2/user/{0}/group?limit={1}{2}", PartOfPath(userId), limit, StateText(state));
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "GET", path)).UserGroups;
}
Task<std::vector<ApiGroupUser>> GameServerClient::ListGroupUsersAsync(Session session, std::string groupId,
                                                                      std::optional<GroupState> state, int limit) {
  auto path = Format("/v2/group/{0}/user?limit={1}{2}", PartOfPath(groupId), limit, StateText(state));
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "GET", path)).GroupUsers;
}
Task<> GameServerClient::ChangeGroupUsers(Session session, std::string groupId, std::string change, Ids userIds) {
  // Adding a and b to group g gives "/v2/group/g/add?user_ids=a&user_ids=b". The word for the
  // change goes in unescaped, so it has to be a fixed one, as it is in the callers below.
  auto whom = userIds.empty() ? "" : "?" + Listed("user_ids", userIds);
  co_await Ask(session, "POST", Format("/v2/group/{0}/{1}{2}", PartOfPath(groupId), change, whom));
}
Task<> GameServerClient::JoinGroupAsync(Session session, std::string groupId) {
  // No ids, here and in leaving: the session alone says who is meant.
  return ChangeGroupUsers(session, groupId, "join", {});
}
Task<> GameServerClient::LeaveGroupAsync(Session session, std::string groupId) {
  return ChangeGroupUsers(session, groupId, "leave", {});
}
Task<> GameServerClient::DeleteGroupAsync(Session session, std::string groupId) {
  co_await Ask(session, "DELETE", "/v2/group/" + PartOfPath(groupId));
}
Task<> GameServerClient::AddGroupUsersAsync(Session session, std::string groupId, Ids userIds) {
  return ChangeGroupUsers(session, groupId, "add", userIds);
}
Task<> GameServerClient::KickGroupUsersAsync(Session session, std::string groupId, Ids userIds) {
  return ChangeGroupUsers(session, groupId, "kick", userIds);
}
Task<> GameServerClient::BanGroupUsersAsync(Session session, std::string groupId, Ids userIds) {
  return ChangeGroupUsers(session, groupId, "ban", userIds);
}
Task<> GameServerClient::PromoteGroupUsersAsync(Session session, std::string groupId, Ids userIds) {
  return ChangeGroupUsers(session, groupId, "promote", userIds);
}
Task<> GameServerClient::DemoteGroupUsersAsync(Session session, std::string groupId, Ids userIds) {
  return ChangeGroupUsers(session, groupId, "demote", userIds);
}

// --- boards
Task<ApiLeaderboardRecordList> GameServerClient::ListLeaderboardRecordsAsync(Session session, std::string board,
                                                                             Ids ownerIds, int limit) {
  auto path = Format("/v2/leaderboard/{0}?limit={1}", PartOfPath(board), limit);
  // Joined with &, as the limit has already opened the query.
  if (!ownerIds.empty()) path += "&" + Listed("owner_ids", ownerIds);
  co_return FromServerJson<ApiLeaderboardRecordList>(co_await Ask(session, "GET", path));
}
Task<ApiLeaderboardRecordList> GameServerClient::ListLeaderboardRecordsAroundOwnerAsync(Session session,
                                                                                        std::string board,
                                                                                        std::string ownerId,
                                                                                        int limit) {
  auto path = Format("/v2/leaderboard/{0}/owner/{1}?limit={2}", PartOfPath(board), PartOfPath(ownerId), limit);
  co_return FromServerJson<ApiLeaderboardRecordList>(co_await Ask(session, "GET", path));
}

// --- what the server keeps for the player
Task<std::vector<ApiStorageObject>> GameServerClient::ReadStorageObjectsAsync(Session session,
                                                                              std::vector<ApiStorageObjectId> ids) {
  // A POST although it only reads, since the names travel in the body.
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "POST", "/v2/storage", NamesOf(ids))).Objects;
}
Task<std::vector<ApiStorageObjectId>> GameServerClient::WriteStorageObjectsAsync(
    Session session, std::vector<ApiStorageObject> objects) {
  WrittenObjects sent;
  // Again by position, so the order must match WrittenObject. No user id is sent: the objects are
  // those of the session's player.
  for (auto& o : objects)
    sent.objects.push_back({o.Collection, o.Key, o.Value, o.Version, o.PermissionRead, o.PermissionWrite});
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "PUT", "/v2/storage", ToJson(sent))).Acks;
}
Task<> GameServerClient::DeleteStorageObjectsAsync(Session session, std::vector<ApiStorageObjectId> ids) {
  co_await Ask(session, "PUT", "/v2/storage/delete", NamesOf(ids));
}

// --- the rest
Task<std::vector<ApiNotification>> GameServerClient::ListNotificationsAsync(Session session, int limit) {
  auto path = Format("/v2/notification?limit={0}", limit);
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "GET", path)).Notifications;
}
Task<std::vector<ApiChannelMessage>> GameServerClient::ListChannelMessagesAsync(Session session, std::string channelId,
                                                                                int limit, bool forward) {
  // PartOfPath refuses only an id that is exactly "." or "..", so one with dots inside it passes.
  auto path = Format("/v2/channel/{0}?limit={1}&forward={2}", PartOfPath(channelId), limit, YesNo(forward));
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "GET", path)).Messages;
}
Task<std::string> GameServerClient::RpcAsync(Session session, std::string id, std::string payload) {
  // The payload is wrapped as a JSON string, even if it is JSON already: {"a":1} is sent as
  // "{\"a\":1}". The answer's Payload is unwrapped once in the same way, and the caller reads what
  // is inside.
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "POST", "/v2/rpc/" + Escaped(id), ToJson(payload))).Payload;
}
Task<std::string> GameServerClient::RpcAsync(Session session, std::string id) {
  co_return FromServerJson<ApiAnswer>(co_await Ask(session, "GET", "/v2/rpc/" + Escaped(id))).Payload;
}
