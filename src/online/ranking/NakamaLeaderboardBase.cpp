/*
 * Reads one board from the game server and turns the answer into records that can be shown.
 * FetchAsync is the common frame: it calls the FetchInternalAsync of the board's kind, takes over
 * the result and turns exceptions into false. Boards of players replace the names by current ones
 * and then put in the player of this device; that of friends does the same for a given set of
 * owners, and that of teams checks its records against the groups that still exist.
 */
#include "online/ranking/NakamaLeaderboardBase.h"

#include "engine/Log.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/QelUtil.h"
#include "foundation/text/Trimmed.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/ranking/LeaderboardPersistence.h"
#include "online/save/AccountCopies.h"
#include "online/teams/NakamaClientRpcExtensions.h"
#include "online/teams/NakamaTeamManager.h"

NakamaLeaderboardBase::NakamaLeaderboardBase(std::string id, int entryLimit, std::string fileName)
    : Id(std::move(id)), LeaderboardEntryLimit(entryLimit), _path(std::move(fileName)) {}

void NakamaLeaderboardBase::Load() { Records = LeaderboardPersistence::LoadLeaderboard(_path); }
void NakamaLeaderboardBase::Save() const { LeaderboardPersistence::SaveLeaderboard(Records, _path); }

Task<bool> NakamaLeaderboardBase::FetchAsync(Session session, GameServerClient& client) {
  try {
    auto records = co_await FetchInternalAsync(session, client);
    // An empty answer counts as read, but the earlier list stays. The kinds below rely on this
    // when they return {} to leave a board alone.
    if (!records.empty()) Records = std::move(records);
    co_return true;
  } catch (const std::exception& error) {
    Log::Warning("Failed to fetch leaderboard ({0}). Returning default... ({1} : {2})", Id, ReadableName(typeid(error)),
                 error.what());
  }
  co_return false;
}

static GameServerClient::Ids OwnersOf(const std::vector<ApiLeaderboardRecord>& records) {
  GameServerClient::Ids ids;
  for (auto& record : records) ids.push_back(record.OwnerId);
  return ids;
}

// --- players
Task<LeaderboardRecords> NakamaLeaderboardPlayer::FetchInternalAsync(Session session, GameServerClient& client) {
  auto list = co_await client.ListLeaderboardRecordsAsync(session, Id, {}, LeaderboardEntryLimit);
  auto named = co_await GetRecordsWithDisplayNamesAsync(session, client, std::move(list.Records));
  co_return TryAddPlayerScore(std::move(named));
}

// Players can change their names. If these can't be read, the records have those of the last score.
Task<LeaderboardRecords> NakamaLeaderboardPlayer::GetRecordsWithDisplayNamesAsync(
    Session session, GameServerClient& client, std::vector<ApiLeaderboardRecord> records) {
  LeaderboardRecords named(records.begin(), records.end());
  if (named.empty()) co_return named;
  try {
    auto users = co_await client.GetUsersAsync(session, OwnersOf(records));
    OrderedMap<std::string, std::string> names;
    for (auto& user : users) names[user.Id] = QelUtil::ValidDisplayName(user.DisplayName);
    for (auto& record : named)
      if (auto* name = names.Find(record.OwnerId); name && !IsBlank(*name)) record.Username = *name;
  } catch (const std::exception& error) {
    Log::Warning("Failed to get records with display names: {0}", error.what());
  }
  // Runs after the names were looked up, so a record goes only if neither the score nor the user
  // list gave it a name.
  std::erase_if(named, [](auto& record) { return IsBlank(record.Username); });
  co_return named;
}

LeaderboardRecords NakamaLeaderboardPlayer::TryAddPlayerScore(LeaderboardRecords records) const {
  auto userId = NakamaSessionProvider::UserId();
  if (userId.empty() || !NakamaSessionProvider::HasDisplayName()) return records;
  if (AccountCopies::IsAnothersPlayer(userId)) return records;  // who plays has borrowed the phone
  TumbixLeaderboardRecord own(StaticPlayerPref::LastOpenedLevel(), LevelStarController::Instance->CountAll(),
                              NakamaSessionProvider::DisplayName(), userId,
                              NakamaTeamManager::GetMetadata(NakamaTeamManager::CurrentUserTeam()));
  auto known = std::ranges::find(records, userId, &TumbixLeaderboardRecord::OwnerId);
  if (known != records.end()) {
    // Until the team is known here, the team fields of the server's record are better than those
    // just built from CurrentUserTeam.
    if (!NakamaTeamManager::IsTeamKnown()) {
      own.TeamId = known->TeamId;
      own.TeamName = known->TeamName;
      own.TeamAvatarIndex = known->TeamAvatarIndex;
      own.Role = known->Role;
    }
    // On another device he may have come further; this one doesn't know yet.
    if (std::pair(known->Level(), known->Stars()) > std::pair(own.Level(), own.Stars())) {
      // Level decides before stars: a known (41, 80) beats an own (40, 95). Both values are taken
      // together, so that they stay a pair that was reached.
      own.Score = known->Score;
      own.Subscore = known->Subscore;
    }
    // Erased only after its values are copied, since that ends the iterator, and before the count
    // below: a full board of 100 goes down to 99, so a player who was on it finds room again.
    records.erase(known);
  }
  bool isFull = int(records.size()) >= LeaderboardEntryLimit;
  // The last record stands for the whole board here, so the records must come in sorted. Whoever
  // would rank behind it on a full board isn't added; otherwise the sort finds his place and the
  // resize drops the one left over at the end.
  if (isFull && records.back().CompareTo(own) < 0) return records;
  records.push_back(std::move(own));
  TumbixLeaderboardRecord::Sort(records);
  if (isFull) records.resize(LeaderboardEntryLimit);
  return records;
}

// --- friends
Task<LeaderboardRecords> NakamaLeaderboardFriend::FetchInternalAsync(Session session, GameServerClient& client) {
  constexpr int mostFriends = 10;
  auto friends = co_await client.ListFriendsAsync(session, mostFriends);
  if (friends.empty()) co_return {};
  GameServerClient::Ids ids;
  for (auto& one : friends) ids.push_back(one.User.Id);
  // The limit of 1 is for the ranked list, which isn't used here; the records of the given ids
  // come separately, as OwnerRecords.
  auto list = co_await client.ListLeaderboardRecordsAsync(session, Id, std::move(ids), 1);
  auto named = co_await GetRecordsWithDisplayNamesAsync(session, client, std::move(list.OwnerRecords));
  // TryAddPlayerScore reads the present user, not the session, and would put the new player among
  // the friends of the former one.
  if (session.UserId != NakamaSessionProvider::UserId()) co_return {};  // somebody else plays by now
  TumbixLeaderboardRecord::Sort(named);
  co_return TryAddPlayerScore(std::move(named));
}

// --- teams
Task<LeaderboardRecords> NakamaLeaderboardTeam::FetchInternalAsync(Session session, GameServerClient& client) {
  auto list = co_await client.ListLeaderboardRecordsAsync(session, Id, {}, LeaderboardEntryLimit);
  if (list.Records.empty()) co_return {};
  // The scores are kept under team ids, so their owners are looked up as groups. A record without
  // a group is dropped, and the others take their icon from the group as it is now.
  auto groups = co_await NakamaClientRpcExtensions::RpcSearchTeamsByIdAsync(client, session, OwnersOf(list.Records));
  LeaderboardRecords records(list.Records.begin(), list.Records.end());
  std::erase_if(records, [&](auto& record) {  // a team can be deleted without a word to the boards
    auto group = std::ranges::find(groups, record.OwnerId, &NakamaApiGroup::Id);
    if (group != groups.end()) record.TeamAvatarIndex = NakamaTeam(*group, TeamUserRole::None).IconIndex;
    return group == groups.end();
  });
  co_return records;
}
