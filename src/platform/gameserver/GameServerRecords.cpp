/*
 * Turns the game server's JSON into the game's records, and a session token into a session.
 * WithOurNames rewrites the field names of a text before FromJson reads it: EndOfText finds where
 * a quoted piece ends, and OurName makes the new name. Restore takes another path: the claims in a
 * token are read as they stand, so TokenClaims has the token's own lower-case names.
 */
#include "platform/gameserver/GameServerRecords.h"

#include "engine/Base64.h"

DESCRIBE(ApiUser, Id, Username, DisplayName, FacebookId)
DESCRIBE(ApiAccount, User)
DESCRIBE(NakamaApiGroup, Id, Name, Description, AvatarUrl, Metadata, EdgeCount, Open, MaxCount, CreatorId, LangTag,
         CreateTime, UpdateTime)
DESCRIBE(ApiUserGroup, Group, State)
DESCRIBE(ApiGroupUser, User, State)
DESCRIBE(ApiFriend, User, State)
DESCRIBE(ApiLeaderboardRecord, LeaderboardId, OwnerId, Username, Score, Subscore, Rank, Metadata, CreateTime,
         UpdateTime, ExpiryTime, MaxNumScore, NumScore)
DESCRIBE(ApiLeaderboardRecordList, Records, OwnerRecords, NextCursor)
DESCRIBE(ApiStorageObjectId, Collection, Key, UserId, Version)
DESCRIBE(ApiStorageObject, Collection, Key, UserId, Value, Version, PermissionRead, PermissionWrite)
DESCRIBE(ApiNotification, Id, Subject, SenderId, CreateTime, Content, Code)
DESCRIBE(ApiChannelMessage, ChannelId, MessageId, SenderId, Username, GroupId, CreateTime, UpdateTime, Content, Code)

// "display_name" becomes DisplayName. What isn't written as the server writes names matches none.
static std::string OurName(std::string_view name) {
  // isFirst is true at the start and after each '_', which is itself left out. A name with a
  // capital in it, such as "userId", gives "".
  std::string ours;
  bool isFirst = true;
  for (char letter : name) {
    if (std::isupper(static_cast<unsigned char>(letter))) return "";
    if (letter != '_') ours += isFirst ? char(std::toupper(static_cast<unsigned char>(letter))) : letter;
    isFirst = letter == '_';
  }
  return ours;
}

static std::size_t EndOfText(std::string_view json, std::size_t quote) {  // behind the closing quote
  for (std::size_t i = quote + 1; i < json.size(); ++i) {
    // A backslash takes the next letter with it, so in "a\"b" the middle quote ends nothing.
    if (json[i] == '\\') ++i;
    else if (json[i] == '"') return i + 1;
  }
  return json.size();
}

std::string WithOurNames(std::string_view json) {
  std::string ours;
  ours.reserve(json.size());
  for (std::size_t i = 0; i < json.size();) {
    if (json[i] != '"') {
      ours += json[i++];
      continue;
    }
    std::size_t end = EndOfText(json, i), next = json.find_first_not_of(" \t\r\n", end);
    // A quoted piece is a name if a colon follows, blanks aside: {"user_id": "a_b"} becomes
    // {"UserId": "a_b"}. Values are copied whole, with any JSON they hold as text.
    bool isName = next != std::string_view::npos && json[next] == ':' && end >= i + 2;
    if (isName) ours += '"' + OurName(json.substr(i + 1, end - i - 2)) + '"';
    else ours += json.substr(i, end - i);
    i = end;
  }
  return ours;
}

// --- the session. Its token is three pieces with dots between them; who it is for stands in the second.
struct TokenClaims {
  std::string uid, usn;
  std::int64_t exp = 0;
  OrderedMap<std::string, std::string> vrs;
};
DESCRIBE(TokenClaims, uid, usn, exp, vrs)

std::optional<GameServerSession> GameServerSession::Restore(std::string token) try {
  // For "aaa.bbb.ccc" begin is 3 and end is 7, so substr(4, 3) gives "bbb".
  auto begin = token.find('.'), end = token.find('.', begin + 1);
  if (begin == std::string::npos || end == std::string::npos) return {};
  auto claims = FromJson<TokenClaims>(FromBase64Url(token.substr(begin + 1, end - begin - 1)));
  GameServerSession session;
  session.UserId = claims.uid;
  session.Username = claims.usn;
  session.ExpireTime = DateTime::FromUnixSeconds(claims.exp);
  session.Vars = claims.vrs;
  session.AuthToken = std::move(token);
  return session;
} catch (const std::exception&) {
  return {};
}
