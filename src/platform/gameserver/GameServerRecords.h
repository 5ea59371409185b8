// What the game server tells of players, groups, boards and stored objects. It writes "display_name" where these
// records have DisplayName, and leaves out whatever is empty.
#pragma once
#include "engine/DateTime.h"
#include "engine/Describe.h"

// Reads such a record, or a list of them. Fails if the text is no JSON.
std::string WithOurNames(std::string_view json);
template <class T> T FromServerJson(std::string_view json) { return FromJson<T>(WithOurNames(json)); }

struct ApiUser {
  std::string Id, Username, DisplayName, FacebookId;
};
struct ApiAccount {
  ApiUser User;
};

struct NakamaApiGroup {  // also as modules write it
  std::string Id, Name, Description;
  std::string AvatarUrl;  // the number of its emblem
  std::string Metadata;   // JSON
  int EdgeCount = 0;      // members, without those who ask to join
  bool Open = false;
  int MaxCount = 0;
  std::string CreatorId, LangTag, CreateTime, UpdateTime;
};

// Of a user in a group.
enum class GroupState { SuperAdmin, Admin, Member, JoinRequest, Banned };
struct ApiUserGroup {
  NakamaApiGroup Group;
  GroupState State = GroupState::SuperAdmin;
};
struct ApiGroupUser {
  ApiUser User;
  GroupState State = GroupState::SuperAdmin;
};
struct ApiFriend {
  ApiUser User;
  int State = 0;  // 0: both have agreed
};

struct ApiLeaderboardRecord {
  std::string LeaderboardId, OwnerId, Username;
  std::string Score, Subscore, Rank;  // whole numbers; "" is 0
  std::string Metadata;               // JSON
  std::string CreateTime, UpdateTime, ExpiryTime;
  int NumScore = 0, MaxNumScore = 0;
};
struct ApiLeaderboardRecordList {
  std::vector<ApiLeaderboardRecord> Records, OwnerRecords;
  std::string NextCursor;
};

struct ApiStorageObjectId {
  std::string Collection, Key, UserId;
  std::string Version;  // for deleting: only if it is still this one
};
struct ApiStorageObject {
  std::string Collection, Key, UserId;
  std::string Value;                            // JSON
  std::string Version;                          // writing: "" whatever is there, "*" if there is none
  int PermissionRead = 1, PermissionWrite = 1;  // 0 nobody, 1 its owner, 2 everybody (reading only)
};

struct ApiNotification {
  std::string Id, Subject, SenderId, CreateTime;
  std::string Content;  // JSON
  int Code = 0;
};
struct ApiChannelMessage {
  std::string ChannelId, MessageId, SenderId, Username, GroupId, CreateTime, UpdateTime;
  std::string Content;  // JSON
  int Code = 0;
};

// Who the player is to the server, for as long as the token holds.
struct GameServerSession {
  GameServerSession() {}
  static std::optional<GameServerSession> Restore(std::string token);  // none if the text is no token
  bool HasExpired(DateTime utc) const { return utc >= ExpireTime; }

  std::string AuthToken, UserId, Username;
  DateTime ExpireTime;
  OrderedMap<std::string, std::string> Vars;
};
