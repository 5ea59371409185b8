/*
 * Plays the other members of the player's team by calling the server under their accounts. LiveOn
 * is one turn: it answers a request to join, lets newcomers in, helps those who ask for lives and
 * has mates ask for some. These steps put their moments to IsDue, which lets them act or pulls the
 * next look forward, and LiveOn returns that look. What has been done goes into MatesMemory, which
 * the caller has to keep. A failed call throws and ends the turn, but what was noted before stays
 * in the memory.
 */
#include "online/teams/mates/MatesAtWork.h"

#include <fstream>

#include "engine/Log.h"
#include "engine/data/Folders.h"
#include "foundation/time/DateTimeSerializer.h"
#include "online/backend/PlayersCollection.h"

DESCRIBE(MatesMemory, teamId, role, since, hasAnswered, came, asked)

using Json = MatesAtWork::Json;

static constexpr auto everybodys = "everybody's";  // so that journeys can play those of server/players.json
static constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;

static std::string TextOf(std::int64_t moment) {
  return DateTimeSerializer::DateAndTime::ToString(DateTime::FromUnixSeconds(moment));
}
static std::int64_t MomentOf(const Json& record) {
  return DateTimeSerializer::DateAndTime::ParseDateTimeUtc(record.value("timestamp", "")).UnixSeconds();
}

// --- who they are
static const Json& MadeUpPlayers() {
  // Read once, at the first use. The last argument of parse lets the file hold comments. If
  // reading throws, the static stays unset and the next call tries again.
  static const Json players = [] {
    std::ifstream file(BuiltFolder() / "server/players.json");
    return Json::parse(file, nullptr, true, true).at("Players");
  }();
  return players;
}

std::vector<MatesAtWork::Member> MatesAtWork::Members() const {
  OtherPlayer anybody(address, everybodys, MadeUpPlayers()[0]["Name"]);
  std::vector<Member> members;
  auto listed = anybody.Ask("GET", "/v2/group/" + team.Id + "/user?limit=100");
  for (auto& one : listed.value("group_users", Json::array())) {
    auto& user = one["user"];
    Member member{user["id"], user.value("display_name", ""), TeamUserRole(one["state"].get<int>())};
    // The player is left out, so the list is empty when he is alone in the team. The server's
    // order is kept, because Answer, LiveOn and TeamMates::Treat take the first one to act for the
    // team.
    if (IsTeamMember(member.role) && member.id != playerId) members.push_back(member);
  }
  return members;
}
OtherPlayer MatesAtWork::PlayNewcomer(const std::string& name) const {
  // The player's id is part of the origin, so a Ben who came for one player isn't the Ben of
  // another.
  return {address, Format("{0}/{1}", everybodys, playerId), name};
}
OtherPlayer MatesAtWork::Play(const Member& member) const {
  OtherPlayer known(address, everybodys, member.name);
  // A name can belong to a shared account or to one made for this player. The ids decide which it
  // is, and if neither fits it throws rather than act as somebody else.
  if (known.Id() == member.id) return known;
  auto newcomer = PlayNewcomer(member.name);
  if (newcomer.Id() != member.id) throw std::runtime_error(member.name + " is played by somebody else");
  return newcomer;
}

// --- what they can do
void MatesAtWork::Join(const OtherPlayer& mate) const {
  mate.Ask("POST", "/v2/group/" + team.Id + "/join");
  Json metadata{{"TeamId", team.Id}, {"TeamName", team.Name}, {"TeamAvatarIndex", team.IconIndex}};
  metadata["TeamUserRole"] = "Member";
  // In a closed team the call above is only a request, so the record mustn't name the team yet.
  if (team.IsOpen) mate.Call("rpc_update_record_metadata", {{"metadata", metadata}});
  mate.Call("GroupUpdateScore", team.Id);
}

void MatesAtWork::Answer(bool isWelcome) const {
  auto members = Members();
  if (members.empty()) throw std::runtime_error("nobody can answer");
  // A refusal is a kick of the one who has asked.
  Play(members[0]).Ask("POST", Format("/v2/group/{0}/{1}?user_ids={2}", team.Id, isWelcome ? "add" : "kick", playerId));
}

bool MatesAtWork::Ask(const OtherPlayer& mate, const std::string& name, std::int64_t when) const {
  static constexpr int cooldown = 4 * hour;
  Json object{{"collection", playersCollection}, {"key", "freePlayRequest"}, {"user_id", mate.Id()}};
  auto found = mate.Ask("POST", "/v2/storage", {{"object_ids", Json::array({object})}}).value("objects", Json::array());
  // Reads the mate's last request from the server, so the pause also holds for requests that
  // MatesMemory doesn't know. One from 10:00 still blocks at 13:59 and no longer at 14:00.
  if (!found.empty() && when - MomentOf(Json::parse(found[0]["value"].get<std::string>())) < cooldown) return false;
  Json request{{"timestamp", TextOf(when)}, {"messageId", ""},   {"ownerId", mate.Id()},
               {"ownerDisplayName", name},  {"teamId", team.Id}, {"claimedCount", 0},
               {"helperIds", Json::array()}};
  object["value"] = request.dump();
  mate.Ask("PUT", "/v2/storage", {{"objects", Json::array({object})}});
  // The team's chat gets the very text that was stored, so both have the same timestamp and owner.
  // It comes last: if storing fails, nobody is told of a request that isn't there.
  mate.Say(team.Id, object["value"]);
  return true;
}

bool MatesAtWork::Send(const OtherPlayer& mate, const std::string& ownerId, std::int64_t when) const {
  if (mate.Call("KeySending", {{"ownerId", ownerId}}) != "success") return false;
  Json help{{"timestamp", TextOf(when)}, {"helperId", mate.Id()}, {"recipientId", ownerId}};
  mate.Say(team.Id, help.dump());
  return true;
}

// --- what they do by themselves
bool MatesAtWork::IsDue(std::int64_t moment) {
  // A moment that has passed leaves next alone. Otherwise the earliest one wins: with next an hour
  // ahead, moments in 20 and in 10 minutes leave it at 10.
  if (moment <= now) return true;
  next = std::min(next, moment);
  return false;
}

// The same for the same two, but different from team to team.
static bool DoesLike(const std::string& team, const std::string& player) {
  static constexpr int fewRefuse = 8;
  int sum = 0;
  for (char letter : team + player) sum += letter;
  // About one pair in eight is refused: a sum of 800 refuses, 801 welcomes. Asking the same team
  // again doesn't change the answer.
  return sum % fewRefuse != 0;
}

std::int64_t MatesAtWork::LiveOn(MatesMemory& memory, std::int64_t when) {
  now = when;
  next = now + hour;
  if (memory.role == TeamUserRole::JoinRequest && !memory.hasAnswered && IsDue(memory.since + minute)) {
    Answer(DoesLike(team.Id, playerId));
    // Set after the call, so that an answer that failed is tried again in a later turn.
    memory.hasAnswered = true;
  }
  if (!IsTeamMember(memory.role)) return next;
  // Before the members are read, so that those who join now can already help and ask in this turn.
  if (memory.role == TeamUserRole::SuperAdmin) Welcome(memory);
  auto members = Members();
  if (members.empty()) return next;
  auto answer = Play(members[0]).Call("GroupDistributeFreePlay", {{"groupId", team.Id}});
  auto requests = Json::parse(answer)["requests"];
  for (auto& request : requests) Help(request, members);
  AskForLives(memory, members, requests);
  return next;
}

// A dozen in the first week of a team that the player has founded.
void MatesAtWork::Welcome(MatesMemory& memory) {
  static constexpr int after[]{minute + 20, 40 * minute, 3 * hour, 8 * hour, 20 * hour, 30 * hour,
                               2 * day,     3 * day,     4 * day,  5 * day,  6 * day,   6 * day + 12 * hour};
  // The number of those who came is also the index of the next delay. If the game was closed for
  // the first four hours, the delays of 80 seconds, 40 minutes and 3 hours have passed, and three
  // join in one turn.
  while (memory.came.size() < std::size(after) && IsDue(memory.since + after[memory.came.size()]))
    if (!LetNextJoin(memory)) return;
}
bool MatesAtWork::LetNextJoin(MatesMemory& memory) const {
  // Those of the player's own region come first, and others only when none of them is left.
  for (bool isFromHere : {true, false}) {
    for (auto& one : MadeUpPlayers()) {
      std::string name = one["Name"];
      bool isFree = !one.contains("Team") && std::ranges::find(memory.came, name) == memory.came.end();
      if (!isFree || (one["Region"] == region) != isFromHere || one["Level"] < team.MinLevel) continue;
      OtherPlayer player(address, everybodys, name);
      // The server may have him in a team although the memory doesn't, for example when Join
      // failed after its first call. He is passed over then.
      if (player.Ask("GET", "/v2/user/" + player.Id() + "/group?limit=1").contains("user_groups")) continue;
      Join(player);
      memory.came.push_back(name);
      return true;
    }
  }
  return false;
}

// The player's own request fills within three hours. Those of others leave him time to help.
void MatesAtWork::Help(const Json& request, const std::vector<Member>& members) {
  static constexpr int player[]{20, 12 * minute, 40 * minute, 95 * minute, 170 * minute};
  static constexpr int others[]{20 * minute, hour, 2 * hour, 4 * hour, 10 * hour};
  std::string owner = request["ownerId"];
  // The number of helpers picks the delay, and five are the most. For a request of the player from
  // 12:00 the first life comes at 12:00:20, the second at 12:12 and the fifth at 14:50.
  auto& after = owner == playerId ? player : others;
  auto asked = MomentOf(request);
  auto helpers = request.value("helperIds", std::vector<std::string>());
  // Fixed for each request as long as the members stay the same: a moment with remainder 1 among
  // three members gives the order 1, 2, 0.
  auto first = std::size_t(asked) % members.size();  // not always the same
  for (std::size_t i = 0; i < members.size() && helpers.size() < std::size(after); ++i) {
    auto& mate = members[(first + i) % members.size()];
    if (mate.id == owner || std::ranges::find(helpers, mate.id) != helpers.end()) continue;
    // The delays grow, so if this one isn't due, no later one is.
    if (!IsDue(asked + after[helpers.size()])) return;
    // A life that isn't taken leaves the count as it is, and the next mate tries in his place.
    if (Send(Play(mate), owner, now)) helpers.push_back(mate.id);
  }
}

// One or two when the player has come, then every three hours: sending lives mustn't pay more than playing.
void MatesAtWork::AskForLives(MatesMemory& memory, const std::vector<Member>& members, const Json& requests) {
  static constexpr int mostInADay = 8, mostAtOnce = 2, pause = day / mostInADay;
  // Also drops moments in the future, which a clock that was set back leaves behind and which
  // would hold up the next request. The size is then the count of the last 24 hours.
  std::erase_if(memory.asked, [&](auto moment) { return moment <= now - day || moment > now; });
  auto open = std::ranges::count_if(requests, [&](auto& one) { return one["ownerId"] != playerId; });
  // True until somebody has asked since the player got his present role in this team. The empty
  // check has to come first, as back() needs an element.
  bool isNew = memory.asked.empty() || memory.asked.back() < memory.since;
  if (!isNew && !IsDue(memory.asked.back() + pause)) return;
  int wanted = isNew ? mostAtOnce : 1;
  for (std::size_t i = 0; i < members.size() && wanted > 0 && open < mostAtOnce; ++i) {
    if (int(memory.asked.size()) >= mostInADay) return;
    // The start moves on by one member every three hours. One who can't ask yet is skipped without
    // using up what is wanted.
    auto& mate = members[std::size_t(now / pause + i) % members.size()];
    if (!Ask(Play(mate), mate.name, now)) continue;
    memory.asked.push_back(now);
    ++open;
    --wanted;
  }
}
