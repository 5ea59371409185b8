/*
 * Builds leaderboard records from a player's own numbers or from a server record, ranks them, and
 * turns lists of them into JSON and back. Level and stars have no fields of their own: they are
 * parsed from the texts Score and Subscore at each call, and sorting relies on that. Both
 * constructors set the team through ApplyMetadata. Writing and reading lists share EachMember,
 * which pairs each JSON name with its field.
 */
#include "online/ranking/TumbixLeaderboardRecord.h"

#include <nlohmann/json.hpp>

#include "engine/ReadNumber.h"

using Record = TumbixLeaderboardRecord;
using Json = nlohmann::ordered_json;

DESCRIBE(TumbixLeaderboardRecordMetadata, TeamId, TeamName, TeamAvatarIndex, TeamUserRole)
DESCRIBE(TumbixLeaderboardRecord, CreateTime, ExpiryTime, LeaderboardId, MaxNumScore, Metadata, NumScore, OwnerId, Rank,
         Score, Subscore, UpdateTime, Username, Role, TeamAvatarIndex, TeamId, TeamName, Level, Stars)

TumbixLeaderboardRecordMetadata::TumbixLeaderboardRecordMetadata(const NakamaTeam& team)
    : TeamId(team.Id), TeamName(team.Name), TeamAvatarIndex(team.IconIndex), TeamUserRole(team.CurrentUserRole) {}

TumbixLeaderboardRecordMetadata TumbixLeaderboardRecordMetadata::FromText(const std::string& json) try {
  return json.empty() ? TumbixLeaderboardRecordMetadata() : FromJson<TumbixLeaderboardRecordMetadata>(json);
} catch (const std::exception&) {
  return {};
}

Record::TumbixLeaderboardRecord(int level, int stars, std::string userName, std::string userId,
                                const TumbixLeaderboardRecordMetadata& team)
    : OwnerId(std::move(userId)),
      Score(std::to_string(level)),
      Subscore(std::to_string(stars)),
      Username(std::move(userName)) {
  ApplyMetadata(team);
}
// The server's metadata goes only into the team fields. Metadata itself stays empty, so
// ApplySelfMetadata on such a record would clear its team.
Record::TumbixLeaderboardRecord(const ApiLeaderboardRecord& record)
    : CreateTime(record.CreateTime),
      ExpiryTime(record.ExpiryTime),
      LeaderboardId(record.LeaderboardId),
      MaxNumScore(record.MaxNumScore),
      NumScore(record.NumScore),
      OwnerId(record.OwnerId),
      Rank(record.Rank),
      Score(record.Score.empty() ? "0" : record.Score),
      Subscore(record.Subscore.empty() ? "0" : record.Subscore),
      UpdateTime(record.UpdateTime),
      Username(record.Username) {
  ApplyMetadata(TumbixLeaderboardRecordMetadata::FromText(record.Metadata));
}

// --- the numbers
static int NumberIn(const std::string& text) { return ReadNumber<int>(text).value_or(0); }
static void Write(std::string& text, int number) {
  // Text that already reads as the number is left as it is. The test for empty text matters for 0:
  // "" counts as 0 too, and without the test SetLevel(0) would leave it empty.
  if (text.empty() || NumberIn(text) != number) text = std::to_string(number);
}
int Record::Level() const { return NumberIn(Score); }
int Record::Stars() const { return NumberIn(Subscore); }
void Record::SetLevel(int level) { Write(Score, level); }
void Record::SetStars(int stars) { Write(Subscore, stars); }

// --- the team
void Record::ApplyMetadata(const TumbixLeaderboardRecordMetadata& metadata) {
  TeamId = metadata.TeamId;
  TeamName = metadata.TeamName;
  TeamAvatarIndex = metadata.TeamAvatarIndex;
  // A role without a team means nothing, so it is dropped even if the metadata names one.
  Role = TeamId.empty() ? TeamUserRole::None : metadata.TeamUserRole;
}
// Metadata lacks its outer braces, because Take cuts them off, so they are put back before
// parsing. Text that can't be parsed clears the team.
void Record::ApplySelfMetadata() { ApplyMetadata(TumbixLeaderboardRecordMetadata::FromText("{" + Metadata + "}")); }

// --- the order
static DateTime TimeIn(const std::string& text) try {
  return text.empty() ? DateTime() : DateTime::FromText(text);
} catch (const std::exception&) {
  // An unreadable time counts like an empty one, so a bad record can't make sorting throw.
  return {};
}
static int Compare(auto a, auto b) { return a < b ? -1 : a > b; }
int Record::CompareTo(const Record& other) const {
  // The other record comes first, so that higher numbers rank higher: level 12 against 10 gives
  // Compare(10, 12), which is -1, and this one stands above. Times below are in the usual order,
  // as the earlier one wins.
  if (int levels = Compare(other.Level(), Level())) return levels;
  if (int stars = Compare(other.Stars(), Stars())) return stars;
  return Compare(TimeIn(UpdateTime), TimeIn(other.UpdateTime));
}
void Record::Sort(std::vector<Record>& records) {
  // Records equal in level, stars and time keep the order they came in.
  std::ranges::stable_sort(records, [](auto& a, auto& b) { return a.CompareTo(b) < 0; });
}

// --- lists in files and from modules
template <class R, class Visit> static void EachMember(R& record, Visit visit) {
  // These names are the keys in stored lists. Renaming one makes the reader skip that value in
  // older lists. R is const when writing and mutable when reading.
  visit("create_time", record.CreateTime);
  visit("expiry_time", record.ExpiryTime);
  visit("leaderboard_id", record.LeaderboardId);
  visit("max_num_score", record.MaxNumScore);
  visit("metadata", record.Metadata);
  visit("num_score", record.NumScore);
  visit("owner_id", record.OwnerId);
  visit("rank", record.Rank);
  visit("score", record.Score);
  visit("subscore", record.Subscore);
  visit("update_time", record.UpdateTime);
  visit("username", record.Username);
  visit("Role", record.Role);
  visit("TeamAvatarIndex", record.TeamAvatarIndex);
  visit("TeamId", record.TeamId);
  visit("TeamName", record.TeamName);
}

static void Put(Json& json, const char* name, const std::string& text) {
  // An empty text is left out. The reader then keeps the field's default, which is empty too.
  if (!text.empty()) json[name] = text;
}
static void Put(Json& json, const char* name, int number) { json[name] = number; }
static void Put(Json& json, const char* name, TeamUserRole role) { json[name] = NameOf(role); }

std::string Record::ListToJson(const std::vector<Record>& records) {
  auto list = Json::array();
  for (auto& record : records) {
    Json json;
    EachMember(record, [&](const char* name, auto& member) { Put(json, name, member); });
    // Written for whoever else reads the list. ListFromJson ignores both, since score and subscore
    // already carry them.
    json["Level"] = record.Level();
    json["Stars"] = record.Stars();
    list.push_back(std::move(json));
  }
  // Invalid UTF-8, in a user name for instance, is replaced. The default handler would throw and
  // lose the whole list.
  return list.dump(-1, ' ', false, Json::error_handler_t::replace);
}

// Modules write numbers where the server itself writes texts, and data as it is.
static void Take(const Json& json, std::string& text) {
  // The number 42 becomes "42", and {"TeamId":"a"} becomes "TeamId":"a" without the braces. Null,
  // booleans and arrays leave the text unchanged.
  if (json.is_string()) text = json;
  else if (json.is_number()) text = json.dump();
  else if (json.is_object()) text = json.dump().substr(1, json.dump().size() - 2);
}
static void Take(const Json& json, int& number) {
  if (json.is_number()) number = json;
}
static void Take(const Json& json, TeamUserRole& role) {
  if (json.is_string()) role = ValueOf<TeamUserRole>(std::string(json)).value_or(TeamUserRole::None);
}

std::vector<Record> Record::ListFromJson(std::string_view text) {
  auto list = Json::parse(text);
  if (!list.is_array()) throw std::runtime_error("no list of records");
  std::vector<Record> records(list.size());
  for (std::size_t i = 0; i < list.size(); ++i) {
    // One entry that isn't an object fails the whole list, while a missing name only leaves that
    // field at its default.
    if (!list[i].is_object()) throw std::runtime_error("no record");
    EachMember(records[i], [&](const char* name, auto& member) {
      if (auto found = list[i].find(name); found != list[i].end()) Take(*found, member);
    });
  }
  return records;
}
