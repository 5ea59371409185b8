/*
 * Keeps the player's stages, the round's end and the leaderboard in step with the server. The
 * stages on the device and the last score known from the server are compared after each
 * synchronization, and whichever is ahead is passed to the other side, as long as both belong to
 * the same account. Records are cached for a while, and the same expiry decides whether the
 * round's data is asked for again. Sessions are prepared before each request, and the user is
 * compared afterwards where an answer could belong to an account that has been left.
 */
#include "online/league/NakamaChampionsLeagueManager.h"

#include <nlohmann/json.hpp>

#include "engine/Log.h"
#include "engine/Storage.h"
#include "engine/Time.h"
#include "foundation/common/InternetConnectionListener.h"
#include "foundation/time/Clock.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/backend/ServerValue.h"
#include "online/league/ChampionData.h"
#include "online/teams/NakamaTeamManager.h"

using Manager = NakamaChampionsLeagueManager;

DESCRIBE(NakamaChampionsLeagueManager, Seed, GetPoolLevel, ChampionsLeagueEndTime, CurrentIteration, RecordsCached,
         UpdateChampionsLeagueDataAsync, SynchronizeChampionScoreAsync, InvalidateCache, SendScore,
         ResetChampionsLeagueData)

static constexpr auto& accountOfStages = ChampionData::AccountOfStages;
static constexpr const char* board = "CHAMPIONS_LEAGUE";

static void LogException(const std::exception& error) { Log::Warning("Caught CL exception: {0}", error.what()); }

Task<LeaderboardRecords> NakamaLeaderboardChampionsLeague::FetchInternalAsync(Session session,
                                                                              GameServerClient& client) {
  return NakamaClientRpcExtensionsChampionsLeague::RpcListRecordsChampionsLeagueAsync(client, session);
}

Manager::NakamaChampionsLeagueManager(GameServerClient& client, ISessionProvider& sessions,
                                      const IDateTimeNowProvider& now, Function<int()> getChampionLevelIndex,
                                      Function<void(int)> setChampionLevelIndex, std::vector<int> levelPool,
                                      TimeSpan cacheDuration)
    : _client(client),
      _sessionProvider(sessions),
      _nowProvider(now),
      _getChampionLevelIndex(std::move(getChampionLevelIndex)),
      _setChampionLevelIndex(std::move(setChampionLevelIndex)),
      _levelPool(std::move(levelPool)),
      _cacheDuration(cacheDuration),
      _leaderboard(board, 20, board) {
  // A guess from the weekly rhythm, so that timers have an end to count to before the server has
  // answered.
  ChampionsLeagueEndTime = NextExpiry();
  if (auto internet = InternetConnectionListener::Instance)
    internet->CanConnectChanged.Add(this, [this](bool canConnect) {
      // Stages that were won without a connection are sent as soon as there is one.
      if (canConnect) TellWhatIsNewAsync().Forget();
    });
  NakamaSessionProvider::AccountChanged.Add(this, [this] {
    _leaderboard.Records.clear();
    InvalidateCache();
    // The old account's score must not be compared with the new one's stages. Without a score,
    // TellWhatIsNewAsync asks the server before it sends anything.
    scoreOnServer.reset();
    SynchronizeChampionScoreAsync().Forget();
  });
  Initialize().Forget();
}
Task<> Manager::Initialize() {
  co_await UpdateChampionsLeagueDataAsync();
  co_await SynchronizeChampionScoreAsync();
}

// --- levels
std::string Manager::SeedFor(int index) const {
  // The second part counts how often the pool has been played through. With 10 levels, index 23
  // gives 2, so each pass has an order of its own, and the user's ID makes it differ between
  // players.
  int size = int(_levelPool.size());
  return Format("{0}_{1}", _sessionProvider.CurrentUserId(), size > 0 ? index / size : 0);
}
std::vector<int> Manager::GetRandomizedLevelPoolCopy(std::vector<int> source, const std::string& seed) {
  // The order is stored nowhere but worked out anew from the seed. A change to the hash or the
  // shuffle would therefore give players other levels in the middle of a pass.
  Dice(HashOf(seed)).Shuffle(source);
  return source;
}
int Manager::GetPoolLevel(int index) const {
  // With 10 levels, index 23 takes position 3 of the order for pass 2. The index must not be
  // negative; CurrentLevel checks that the player has joined before it asks.
  return GetRandomizedLevelPoolCopy(_levelPool, SeedFor(index)).at(std::size_t(index) % _levelPool.size());
}

// --- the round
DateTime Manager::NextExpiry() {
  static const DateTime mondayAt16Utc(2023, 1, 2, 16, 0, 0, DateTime::Kind::Utc);
  auto weeks = (Clock::NetworkUtcNow() - mondayAt16Utc).TotalDays() / 7;
  // Rounding up gives the end of the week that is running: after 1.3 weeks the result is 2 weeks,
  // or 14 days, from the first Monday.
  return mondayAt16Utc + TimeSpan::Days(7 * std::ceil(weeks));
}

Task<> Manager::UpdateChampionsLeagueDataAsync() {
  // This shares the records' cache but doesn't renew it: until GetRecordsAsync has fetched
  // records, each call here goes to the server.
  if (!IsCacheExpired()) co_return;
  using Rpc = NakamaClientRpcExtensionsChampionsLeague;
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    auto data = co_await Rpc::RpcGetChampionsLeagueDataAsync(_client, session);
    // For the game the round ends a minute later than for the server, so whoever asks at that end
    // is past the server's own.
    ChampionsLeagueEndTime = DateTime::FromUnixSeconds(data.Expiry) + TimeSpan::Minutes(1);
    CurrentIteration = co_await Rpc::RpcGetChampionsLeagueIterationAsync(_client, session);
  } catch (const std::exception& error) {
    auto left = ChampionsLeagueEndTime - Clock::NetworkUtcNow();
    // A failure leaves the known end alone while it is within a week. One that passed 2 days ago
    // stays, and the round counts as over; one that passed 8 days ago is replaced by the next
    // weekly end.
    if (std::abs(left.TotalDays()) > 7) {
      ChampionsLeagueEndTime = NextExpiry();
      Log::Info("Updating ChampionsLeagueEndTime on the client side: {0}", ChampionsLeagueEndTime.ToText());
    }
    LogException(error);
  }
}

// --- the player's stages
void Manager::TakeScore(int score, const std::string& account) {
  bool isOwn = accountOfStages.Get().empty() || accountOfStages.Get() == account;
  // For the same account the higher number wins: 5 stages here and 3 there stay 5, and are sent
  // later. For another account 3 replaces 5. A score below 1 never changes the stages.
  if (score >= 1 && (!isOwn || score > _getChampionLevelIndex())) _setChampionLevelIndex(score);
  accountOfStages = account;
  scoreOnServer = score;
}

// Sends the stages if the server is known to have fewer. Zero stages are never sent, as both a
// missing record, -1, and 0 count as 0 here. If the score isn't known, the synchronization fetches
// it and then calls this again.
Task<> Manager::TellWhatIsNewAsync() {
  int stages = _getChampionLevelIndex();
  if (!scoreOnServer) co_await SynchronizeChampionScoreAsync();
  else if (stages > std::max(0, *scoreOnServer)) co_await SendScoreAsync(stages);
}

Task<> Manager::SynchronizeChampionScoreAsync() {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    int score = co_await GetChampionScoreAsync(session);
    if (session.UserId != _sessionProvider.CurrentUserId()) co_return;  // somebody else plays by now
    // This has to set the server's score before the next call, or that would find none and start
    // another synchronization, without end.
    TakeScore(score, session.UserId);
    co_await TellWhatIsNewAsync();
  } catch (const std::exception& error) {
    Log::Warning("Caught Exception (SynchronizeChampionScoreAsync): {0}", error.what());
  }
}
Task<int> Manager::GetChampionScoreAsync(GameServerSession session) {
  auto list = co_await _client.ListLeaderboardRecordsAroundOwnerAsync(session, board, session.UserId, 1);
  // No record gives -1, which is a known answer; an empty scoreOnServer means that the server
  // hasn't been asked successfully.
  co_return list.Records.empty() ? -1 : TumbixLeaderboardRecord(list.Records.front()).Level();
}

static std::optional<std::string> TeamAsText() {
  auto team = NakamaTeamManager::GetMetadataOrNull(NakamaTeamManager::CurrentUserTeam());
  if (!team) return {};
  return ToJson(*team);
}
Task<std::optional<TumbixLeaderboardRecord>> Manager::SendScoreAsync(int score) {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    if (accountOfStages.Get() != session.UserId) {  // or stages of another account would count for this one
      co_await SynchronizeChampionScoreAsync();
      // The synchronization has sent the stages itself if they are still ahead, so there is no
      // record to hand back from here.
      co_return std::nullopt;
    }
    if (!NakamaSessionProvider::HasDisplayName()) co_await _sessionProvider.RefreshDisplayNameAsync();
    if (!NakamaSessionProvider::HasDisplayName())
      throw std::runtime_error("User with no display name cannot send score.");
    auto record = co_await NakamaClientRpcExtensionsChampionsLeague::RpcWriteRecordChampionsLeagueAsync(
        _client, session, NakamaSessionProvider::DisplayName(), score, TeamAsText());
    // What the server has recorded counts, not what was sent. Noting it also keeps
    // TellWhatIsNewAsync from sending the same stages again.
    if (session.UserId == _sessionProvider.CurrentUserId()) TakeScore(record.Level(), session.UserId);
    co_return record;
  } catch (const std::exception& error) {
    LogException(error);
  }
  co_return std::nullopt;
}

// --- who stands where
bool Manager::IsCacheExpired() const {
  auto left = _cacheValidUntil - _nowProvider.UtcNow();
  // With a cache of 5 minutes, a clock set back by an hour would leave up to 65 minutes; more than
  // 5 can't be right, so the cache counts as expired.
  bool isFresh = left >= TimeSpan() && left <= _cacheDuration;  // the device's clock can be set back
  return !isFresh || Clock::NetworkUtcNow() > ChampionsLeagueEndTime;
}

Task<LeaderboardRecords> Manager::GetRecordsAsync() {
  if (IsCacheExpired()) {
    try {
      auto session = co_await _sessionProvider.PrepareSessionAsync();
      co_await _leaderboard.FetchAsync(session, _client);
      bool isCurrent = session.UserId == _sessionProvider.CurrentUserId();  // else somebody else plays by now
      // Set after a successful fetch only: after a failure the old records are returned, and the
      // next call tries again.
      if (isCurrent) _cacheValidUntil = _nowProvider.UtcNow() + _cacheDuration;
    } catch (const std::exception& error) {
      LogException(error);
    }
  }
  co_return _leaderboard.Records;
}
Task<LeaderboardRecords> Manager::GetRecordsIgnoreCacheAsync() {
  InvalidateCache();
  return GetRecordsAsync();
}
Task<int> Manager::GetCurrentPlayerRankAsync() {
  auto records = co_await GetRecordsAsync();
  auto own = std::ranges::find(records, _sessionProvider.CurrentUserId(), &TumbixLeaderboardRecord::OwnerId);
  // The rank is the place in the list, so the third record gives 3. A player who isn't in it gets
  // -1, which the map shows as a dash.
  co_return own == records.end() ? -1 : int(own - records.begin()) + 1;
}
Task<int> Manager::GetCurrentPlayerRankIgnoreCacheAsync() {
  InvalidateCache();
  return GetCurrentPlayerRankAsync();
}

// --- what is left to claim
Task<std::optional<NakamaChampionPlayerResult>> Manager::GetCurrentPlayerRewardRankAsync() {
  auto session = co_await _sessionProvider.PrepareSessionAsync();
  // Kept for DeleteStoredRewardAsync, which compares the stored reward with it. Errors aren't
  // caught here, so callers must be ready for them.
  LastResult =
      co_await NakamaClientRpcExtensionsChampionsLeague::RpcGetRewardRankChampionsLeagueAsync(_client, session);
  co_return LastResult;
}
Task<LeaderboardRecords> Manager::GetRewardRecordsAsync() {
  auto session = co_await _sessionProvider.PrepareSessionAsync();
  co_return co_await NakamaClientRpcExtensionsChampionsLeague::RpcGetRewardRecordsChampionsLeagueAsync(_client,
                                                                                                       session);
}

bool Manager::IsOfLastResult(const std::string& reward) const {
  auto round = nlohmann::json::parse(reward).value("round", std::int64_t());
  // The hyphen belongs to the comparison: round 1 must not match a bucket that begins with "12-".
  // Without a last result every reward matches.
  return !LastResult || LastResult->BucketId.starts_with(Format("{0}-", round));
}

Task<bool> Manager::DeleteStoredRewardAsync() {
  auto session = co_await _sessionProvider.PrepareSessionAsync();
  ServerValue reward(_client, "champions_league_rewards", "reward");
  // The reward is looked at again when it is changed: one from another round than the last result
  // is handed back as it was, so a prize the player hasn't seen isn't lost.
  auto removal = reward.Change(
      session, [this](const ServerText& there) { return there && IsOfLastResult(*there) ? ServerText() : there; });
  co_return co_await removal;
}

// --- for testers
Task<> Manager::ResetChampionsLeagueDataAsync() {
  try {
    auto session = co_await _sessionProvider.PrepareSessionAsync();
    Log::Info("{0}",
              co_await NakamaClientRpcExtensionsChampionsLeague::RpcResetChampionsLeagueDataAsync(_client, session));
    // Otherwise records from before the reset would be shown until the cache expires.
    InvalidateCache();
  } catch (const std::exception& error) {
    LogException(error);
  }
}
