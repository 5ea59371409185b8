/*
 * Puts made-up scores on the test server's boards, and reads boards and stars back. The three
 * dummy trials come down to SendDummy, which makes an account, writes a record for it and reads
 * that record back; the two that send several go through SendDummies, which updates the
 * leaderboard manager after all are sent. TestComparison needs no server, as it sorts records that
 * it makes up itself.
 */
#include "devtools/server/NakamaTester.h"
#include "devtools/server/StupidUsernames.h"
#include "foundation/time/Clock.h"
#include "online/league/NakamaClientRpcExtensionsChampionsLeague.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/save/NakamaPlayerDataManager.h"
#include "online/teams/NakamaClientRpcExtensions.h"

Trial NakamaTester::SendInvalidScore() {
  // 99 levels allow 99 * 3 = 297 stars at most, so 300 is just over the limit.
  constexpr int level = 99, stars = 300;  // nobody has more than three a level
  Log::Info("Is the score taken? {0}", co_await Root().LeaderboardManager->SendScoreAsync(level, stars));
}

// --- made-up players: each has an account of its own
Task<> NakamaTester::SendDummy(std::string username) {
  if (!Root().IsTestUser()) throw std::runtime_error("Made-up players come to the test server only.");
  auto& server = Client().Client();  // this one, also if the tester leaves it meanwhile
  // Ten digits, and still within an int, whose largest value is 2,147,483,647. A new number means
  // a new account, since the call below is told to create one.
  auto device = std::to_string(Random::Range(1'000'000'000, 2'000'000'000));
  // The stars lie between one and three a level: for level 200 they are drawn from 200 to 600.
  int level = Random::Range(100, 999), stars = Random::Range(level, 3 * level);
  auto session = co_await server.AuthenticateDeviceAsync(device, true, username);
  auto region = Root().UserRegionService->UserRegionCode();
  co_await NakamaClientRpcExtensions::RpcWriteRecordAsync(server, session, region, level, stars, std::nullopt);
  auto list = co_await server.ListLeaderboardRecordsAroundOwnerAsync(session, "GLOBAL", session.UserId, 1);
  if (list.Records.empty()) throw std::runtime_error("The dummy score isn't there.");
  auto& record = list.Records[0];
  Log::Info("Dummy score {0}recorded. Rank: {1}; Score {2}; Subscore {3}",
            username.empty() ? "" : "(" + username + ") ", record.Rank, record.Score, record.Subscore);
}
Task<> NakamaTester::SendDummies(std::vector<std::string> usernames) {
  std::vector<Task<>> sent;
  // Sent without waiting for each other; the boards are updated only when all have ended, so that
  // the new records can be among them.
  for (auto& name : usernames) sent.push_back(SendDummy(name));
  co_await WaitForAll(std::move(sent));
  co_await Root().LeaderboardManager->UpdateLeaderboardsAsync();
  Log::Info("The boards are up to date.");
}

Trial NakamaTester::SendDummyDataSingle(std::string username) { co_await SendDummy(username); }
Trial NakamaTester::SendDummyData(int count) {
  constexpr int most = 100;
  // Checked before the cast, which would turn -1 into an enormous size. Zero passes: nobody is
  // sent, but the boards are still updated.
  if (count < 0 || count > most) throw std::runtime_error(Format("There can be {0} at once.", most));
  co_await SendDummies(std::vector<std::string>(std::size_t(count)));
}
Trial NakamaTester::SendDummyDataUsernames(int count) {
  // A copy to cut down, as the shared list is const. The names come from its start, so a count of
  // 3 gives the same three each time.
  auto names = StupidUsernames();
  if (count < 0 || count > int(names.size())) throw std::runtime_error(Format("There are {0} names.", names.size()));
  names.resize(std::size_t(count));
  co_await SendDummies(std::move(names));
}

// --- what this device keeps of the boards
Trial NakamaTester::LoadLb() {
  Root().LeaderboardManager->LoadLeaderboards();
  Log::Info("Players on the world's board: {0}", NakamaLeaderboardManager::PlayersGlobalLeaderboard().size());
  co_return;
}

// --- how many stars somebody has
Trial NakamaTester::GetUserStars(std::string userId) {
  auto session = co_await Session();
  auto id = NakamaPlayerDataManager::CreateReadStorageObjectId(userId);
  auto found = co_await Client().ReadStorageObjectsAsync(session, std::vector(1, id));
  auto data = found.empty() ? std::nullopt : PlayerData::Read(found[0].Value);
  if (!data) throw std::runtime_error(Format("The progress of {0} can't be read.", userId));
  Log::Info("User ({0}) has {1} stars!", userId, data->TotalStars());
}
Trial NakamaTester::GetUserStars2(std::string userId) {
  auto session = co_await Session();
  auto stars = co_await NakamaClientExtensions::GetUserSubScoreAsync(Client(), session, userId);
  if (!stars) throw std::runtime_error(Format("{0} has no record.", userId));
  Log::Info("User ({0}) has {1} stars!", userId, *stars);
}

Trial NakamaTester::TestComparison() {
  constexpr int count = 30;
  LeaderboardRecords records;
  for (int i = 1; i <= count; ++i) {
    auto& record = records.emplace_back();
    record.Username = Format("Player#{0}", i);
    // At most four values each for level and stars make 16 pairs, so among 30 records some must be
    // equal in both, and the printed times help to see how those were ordered.
    record.SetLevel(Random::Range(1, 4));
    record.SetStars(Random::Range(1, 4));
    auto time = Clock::UtcNow() - TimeSpan::Days(30) + TimeSpan::Hours(Random::Range(0.0f, 100.0f));
    record.UpdateTime = time.ToText();
  }
  TumbixLeaderboardRecord::Sort(records);
  std::string list = "Records:";
  for (int place = 1; auto& one : records)
    list += Format("\n{0}. {1} {2} {3} ({4})", place++, one.Username, one.Score, one.Subscore, one.UpdateTime);
  Log::Info("{0}", list);
  co_return;
}
