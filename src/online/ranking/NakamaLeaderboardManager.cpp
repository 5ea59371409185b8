/*
 * Owns the five boards, fills them from their files at the start and from the game server later,
 * and tells listeners through OnLeaderboardsUpdated. The boards are static, so views read them
 * without an instance and get empty lists while there is none. Refreshes are shared and spaced by
 * a period, while changes of name, team or account put the player's own record right at once,
 * without the server. Sending a score and reading a team's members are separate requests that
 * prepare their own session.
 */
#include "online/ranking/NakamaLeaderboardManager.h"

#include "engine/Log.h"
#include "engine/Text.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/QelUtil.h"
#include "foundation/text/Trimmed.h"
#include "foundation/time/TestersTime.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/teams/NakamaClientRpcExtensions.h"
#include "online/teams/NakamaTeamManager.h"
#include "platform/social/FacebookLogin.h"

using Manager = NakamaLeaderboardManager;

DESCRIBE(NakamaLeaderboardManager, PlayersGlobalLeaderboard, PlayersLocalLeaderboard, FriendsLeaderboard,
         TeamsGlobalLeaderboard, TeamsLocalLeaderboard, UpdateLeaderboardsAsync, RenewOwnRecord, LogLeaderboards,
         LogLeaderboardGlobal, LogLeaderboardLocal, LogLeaderboardFriends)

Manager::NakamaLeaderboardManager(GameServerClient& client, ISessionProvider& sessions, IUserRegionService& regions,
                                  int entryLimit, int requestPeriod)
    : _client(client),
      _sessionProvider(sessions),
      _entryLimit(entryLimit),
      _requestPeriodPerLeaderboard(TimeSpan::Seconds(requestPeriod)),
      LeaderboardIdLocal(regions.UserRegionCode()) {
  auto players = [&](const char* id, const char* file) {
    return std::make_unique<NakamaLeaderboardPlayer>(id, entryLimit, file);
  };
  // The team boards have ids of their own beside those of the players: "GLOBAL" becomes
  // "GLOBAL_TEAM", and so with the region.
  auto teams = [&](const std::string& region, const char* file) {
    return std::make_unique<NakamaLeaderboardTeam>(region + "_TEAM", entryLimit, file);
  };
  _globalPlayerLeaderboard = players("GLOBAL", "lb-players-global");
  _localPlayerLeaderboard = players(LeaderboardIdLocal.c_str(), "lb-players-local");
  // Friends are read from the same server board as the players of the world, narrowed to their
  // ids, but are kept in a file of their own.
  _friendLeaderboard = std::make_unique<NakamaLeaderboardFriend>("GLOBAL", entryLimit, "lb-friends");
  _globalTeamLeaderboard = teams("GLOBAL", "lb-teams-global");
  _localTeamLeaderboard = teams(LeaderboardIdLocal, "lb-teams-local");
  // All five boards must exist by now, since All() hands out their bare pointers and Load is
  // called on each.
  LoadLeaderboards();
  NakamaTeamManager::TeamChanged.Add(this, &Manager::RenewOwnRecord);
  NakamaSessionProvider::DisplayNameChanged().Add(this, [this](std::string) { RenewOwnRecord(); });
  NakamaSessionProvider::AccountChanged.Add(this, [this] { FollowAccountAsync().Forget(); });
}
Manager::~NakamaLeaderboardManager() {
  // The statics outlive the manager; once they are reset, RecordsOf answers with its empty list.
  for (auto* board : {&_globalPlayerLeaderboard, &_localPlayerLeaderboard, &_friendLeaderboard, &_globalTeamLeaderboard,
                      &_localTeamLeaderboard})
    board->reset();
}

const LeaderboardRecords& Manager::RecordsOf(const Board& board) {
  static const LeaderboardRecords none;
  return board ? board->Records : none;
}
std::vector<NakamaLeaderboardBase*> Manager::All() {
  return {_globalPlayerLeaderboard.get(), _localPlayerLeaderboard.get(), _friendLeaderboard.get(),
          _globalTeamLeaderboard.get(), _localTeamLeaderboard.get()};
}

void Manager::LoadLeaderboards() {
  for (auto* board : All()) board->Load();
  OnLeaderboardsUpdated.Raise();
}

// --- refreshing
bool Manager::IsRefreshDue() const {
  auto age = passingTime.UtcNow() - _leaderboardUpdateTime;
  // With a period of 60 seconds, an age of 30 is recent. A clock set back by an hour gives a
  // negative age, which would otherwise count as recent until the hour had passed.
  bool isRecent = age >= TimeSpan() && age < _requestPeriodPerLeaderboard;  // a clock can be set back
  // A login since the last refresh makes the next one due at once, whatever its age.
  bool hasNewFriends = !hasFriends && FacebookLogin::Instance->IsLoggedIn();
  return (!isRecent || hasNewFriends) && InternetConnectionListener::IsOnline();
}
Task<> Manager::UpdateLeaderboardsAsync() {
  if (!IsRefreshing()) {
    if (!IsRefreshDue()) co_return;
    refresh = RefreshAsync();
  }
  // A caller who comes during a refresh waits for that one instead of starting another. The local
  // copy holds on to this task even if refresh is given a newer one meanwhile.
  auto mine = *refresh;
  co_await mine;
}
Task<> Manager::RefreshAsync() {
  // Noted before the first wait, so a login in the middle of the refresh still counts as new in
  // IsRefreshDue.
  hasFriends = FacebookLogin::Instance->IsLoggedIn();
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    std::vector<NakamaLeaderboardBase*> boards = All();
    if (!NakamaSessionProvider::IsFacebookAuthenticated(session)) std::erase(boards, _friendLeaderboard.get());
    std::vector<Task<bool>> fetches;
    for (auto* board : boards) fetches.push_back(board->FetchAsync(session, _client));
    bool isComplete = true;
    // Every fetch is awaited, even after one has failed. A board that couldn't be read keeps its
    // old records, and the others still get theirs.
    for (auto& fetch : fetches) isComplete &= co_await fetch;
    hasFailed = !isComplete;
    for (auto* board : boards) {  // one a frame, for a level may be played
      board->Save();
      co_await NextFrame();
    }
    // If the account changed on the way, the time stays unset, so that the refresh which
    // FollowAccountAsync asks for next is due. An exception leaves the time alone, too, and the
    // next call may try again.
    if (session.UserId == NakamaSessionProvider::UserId()) _leaderboardUpdateTime = passingTime.UtcNow();
    OnLeaderboardsUpdated.Raise();
  } catch (const std::exception& error) {
    hasFailed = true;
    Log::Warning("The leaderboards can't be read: {0}", error.what());
  }
}
void Manager::RenewOwnRecord() {
  for (auto* board : All()) board->RenewOwnRecord();
  OnLeaderboardsUpdated.Raise();
}

Task<> Manager::FollowAccountAsync() {
  // The friends belong to the former account. They are cleared in the file as well, or the next
  // start would load them again; RenewOwnRecord then passes over the empty board.
  _friendLeaderboard->Records.clear();
  _friendLeaderboard->Save();
  _leaderboardUpdateTime = {};
  RenewOwnRecord();
  // A running refresh would only be joined by the call below, so it is waited out first; the
  // second call can then start one for the new account.
  if (IsRefreshing()) co_await UpdateLeaderboardsAsync();  // that was for the other one
  co_await UpdateLeaderboardsAsync();
}

// --- the player's score
Task<bool> Manager::SendScoreAsync(int level, int stars, std::optional<TumbixLeaderboardRecordMetadata> metadata) {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    if (!NakamaSessionProvider::HasDisplayName()) co_await _sessionProvider.RefreshDisplayNameAsync();
    // Ends in the catch below, so the caller gets false as with any other failure.
    if (!NakamaSessionProvider::HasDisplayName())
      throw std::runtime_error("User with no display name cannot send score.");
    // While the team isn't known, the score goes out without metadata rather than with a team that
    // may be wrong.
    if (!metadata && NakamaTeamManager::IsTeamKnown())
      metadata = NakamaTeamManager::GetMetadata(NakamaTeamManager::CurrentUserTeam());
    auto response = co_await NakamaClientRpcExtensions::RpcWriteRecordAsync(_client, session, LeaderboardIdLocal, level,
                                                                            stars, metadata);
    if (QelUtil::IsTestUser()) Log::Info("Score ({0}, {1}) sent. Response: {2}", level, stars, response);
    // The boards here aren't read again after a score; the own record is moved in the lists at
    // hand.
    RenewOwnRecord();
    co_return true;
  } catch (const std::exception& error) {
    Log::Warning("Failed to send score. Leaderboard id: {0}. Exception: ({1} : {2})", LeaderboardIdLocal,
                 ReadableName(typeid(error)), error.what());
  }
  co_return false;
}

// --- a team's members
Task<std::optional<NakamaTeamRecords>> Manager::FetchTeamMembersLeaderboardRecordsAsync(
    std::shared_ptr<NakamaTeam> team) {
  try {
    // Without a team the catch below answers, with nullopt like a failed request.
    if (!team) throw std::invalid_argument("team");
    constexpr int mostListed = 100;  // members come before those who ask to join
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto users = co_await _client.ListGroupUsersAsync(session, team->Id, std::nullopt, mostListed);
    // The state of a group's user is read as his role, which sorts out those who haven't been let
    // in.
    std::erase_if(users, [](auto& user) { return !IsTeamMember(TeamUserRole(int(user.State))); });
    GameServerClient::Ids ids;
    for (auto& user : users) ids.push_back(user.User.Id);
    std::vector<ApiLeaderboardRecord> scores;
    if (!ids.empty())
      scores =
          (co_await _client.ListLeaderboardRecordsAsync(session, _globalPlayerLeaderboard->Id, ids, 1)).OwnerRecords;

    NakamaTeamRecords records;
    for (auto& user : users) {
      auto score = std::ranges::find(scores, user.User.Id, &ApiLeaderboardRecord::OwnerId);
      // A member without a score still gets a record, an empty one, so the list has the whole team
      // and not just those on the board.
      auto record = score != scores.end() ? TumbixLeaderboardRecord(*score) : TumbixLeaderboardRecord();
      record.OwnerId = user.User.Id;
      record.Username = QelUtil::ValidDisplayName(user.User.DisplayName);
      if (IsBlank(record.Username)) record.Username = Texts::Get("aPlayer");
      record.Role = TeamUserRole(int(user.State));
      // Must come before the sort. With 40 on the server and 42 on this device, the player is
      // placed by 42; a higher level on the server stays.
      if (record.OwnerId == NakamaSessionProvider::UserId())  // the boards may not know yet
        record.SetLevel(std::max(record.Level(), StaticPlayerPref::LastOpenedLevel()));
      records.MemberRecords.push_back(std::move(record));
    }
    TumbixLeaderboardRecord::Sort(records.MemberRecords);
    records.Team = team;
    co_return records;
  } catch (const std::exception& error) {
    Log::Warning("Caught: {0}", error.what());
  }
  co_return std::nullopt;
}

// --- for testers
static std::string Padded(std::string text, std::size_t width) {
  // Sets the text to the right: "42" in a width of 6 gets four spaces before it, and a longer text
  // stays whole.
  return text.size() < width ? std::string(width - text.size(), ' ') + text : text;
}
void Manager::LogScores(const LeaderboardRecords& records, int limit) {
  int count = std::min(int(records.size()), limit);
  auto table = Format("| Rank | Username | Level | Stars | ({0})", count);
  for (int i = 0; i < count; ++i) {
    auto& record = records[i];
    table += Format("\n{0}  {1} {2}  {3}", Padded(std::to_string(i + 1), 6), Padded(record.Username.substr(0, 10), 10),
                    Padded(record.Score, 6), Padded(record.Subscore, 6));
  }
  // The table goes in as an argument, so that braces in a player's name aren't taken for
  // placeholders.
  Log::Info("{0}", table);
}
void Manager::LogLeaderboards() const {
  LogLeaderboardFriends();
  LogLeaderboardGlobal();
  LogLeaderboardLocal();
}
