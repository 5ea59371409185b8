/*
 * Tests how earned stars are kept on disk, sent to a team tournament once each, and how its prizes
 * are claimed. The star cache and the row view are tried alone; the rest runs a tournament manager
 * against a server that passes ordinary calls on and answers those for tournaments with prepared
 * texts. A test changes these texts between steps, and can add stars while a call is under way.
 * The stars must stay in the cache until the server has answered.
 */
#include "../platform/gameserver/Awaited.h"
#include "engine/Storage.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/teams/NakamaClientRpcExtensions.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/tournament/NakamaTeamTournamentManager.h"
#include "online/tournament/TeamTournamentRewardProvider.h"
#include "online/tournament/TeamTournamentRowView.h"
#include "platform/gameserver/local/LocalGameServers.h"

static const DateTime monday(2026, 12, 21, 0, 0, 0, DateTime::Kind::Utc);

TEST(EarnedStars, WaitUntilTheyAreSent) {
  TestWorld world;
  StarDiskCache stars(3);
  // One to three stars can be earned at a time; 0 and 4 throw.
  EXPECT_ANY_THROW(EarnedStars(monday, 0));
  EXPECT_ANY_THROW(EarnedStars(monday, 4));
  // Hours 0 to 3 bring 1, 2, 1 and 2 stars, six in all, of which a cache made for 3 reports 3.
  for (int hour = 0; hour < 4; ++hour) stars.AddStars(EarnedStars(monday + TimeSpan::Hours(hour), 1 + hour % 2));
  EXPECT_EQ(stars.GetStarsAfter(monday), 3) << "the oldest had to go, and no more than so many count";
  EXPECT_EQ(stars.GetStarsAfter(monday + TimeSpan::Hours(3)), 2) << "at the moment, or after it";
  EXPECT_EQ(stars.GetStarsAfter(monday + TimeSpan::Hours(3.1)), 0);

  // A second cache on the same file: the entries of hours 2 and 3 are 1 + 2 = 3.
  StarDiskCache later(3);
  EXPECT_EQ(later.GetStarsAfter(monday + TimeSpan::Hours(2)), 3) << "kept in its file";
  // The number marks what a send would cover. The stars added next have an earlier time than those
  // but a higher number, so clearing by time would lose them and clearing by number keeps them.
  int sent = later.LatestNumber();
  later.AddStars(EarnedStars(monday, 3));
  later.ClearUpTo(sent);
  EXPECT_EQ(StarDiskCache(3).GetStarsAfter(monday), 3) << "what came during the send";

  // A file that can't be read counts as empty and must not stop the game.
  Files::Write(StarDiskCache::FILE_PATH, "stars");
  EXPECT_EQ(StarDiskCache(3).GetStarsAfter(monday), 0);
}

TEST(TeamTournamentRow, HasPlaceStarsAndPrize) {
  TestWorld world;
  Template("foundation/rewards/Icons").Create();
  auto row = Template("online/tournament/Row").Create();
  TumbixLeaderboardRecord reds(31, 0, "Reds", "r", {});
  reds.Rank = "4";
  row->Get<TeamTournamentRowView>()->SetData(reds, LeaderboardType::Teams);
  auto text = [&](const char* part) { return row->Child(part)->Get<Label>()->Text; };
  EXPECT_EQ(text("Rank"), "4");
  EXPECT_EQ(text("Reached/Stars/Number"), "31");
  EXPECT_EQ(text("Reached/Reward/Amount"), "10,000");
}

// The game's own server, and what a server with tournaments would say to their calls.
struct TournamentServer : GameServerClient {
  HttpGameServerClient others{LocalGameServers::Instance->Start("production", "defaultkey")};
  OrderedMap<std::string, std::string> answers;  // by RPC; none: it fails
  std::string heard;
  Function<void()> during = [] {};
  GameServerAddress Address() const override { return others.Address(); }
  Task<std::string> Call(std::string method, std::string path, std::string authorization, std::string body) override {
    // Only the path decides, so the prize below still goes to the real storage: its collection is
    // named team_tournament too, but the path of a write is just /v2/storage.
    if (path.find("team_tournament") == path.npos) co_return co_await others.Call(method, path, authorization, body);
    // The pause keeps a call under way long enough for a second one to start beside it.
    co_await Seconds(0.1f);
    during();
    heard += body;
    // The payload is a string that holds JSON, so ToJson quotes the answer once more. An RPC
    // without an answer falls through to the exception.
    for (auto& [rpc, answer] : answers)
      if (path.ends_with(rpc)) co_return Format(R"({"payload":{0}})", ToJson(answer));
    throw std::runtime_error("no module");
  }
};

struct TeamTournamentTest : testing::Test {
  TestWorld world;
  Ref<Object> internet = world.Load(R"({ "InternetConnectionListener": {} })");
  TournamentServer server;
  NakamaSessionProvider sessions{server};
  SimpleUserRegionService regions;
  NakamaLeaderboardManager boards{server, sessions, regions, 100, 0};
  NakamaTeamManager teams{server, 50, sessions, regions, boards};
  StarDiskCache stars{30};
  NakamaTeamTournamentManager tournament{server, sessions, stars, *DefaultDateTimeNowProvider::Instance};
  // Signs in while the fixture is being built, so world and sessions have to be declared before
  // it.
  GameServerSession me = Wait(sessions.PrepareSessionAsync());
  // Whole seconds, because the server's data has no fractions and the expiry is compared exactly.
  // Two hours back, an expiry of one hour is already over and one of seven days still ahead.
  const DateTime begin = DateTime::FromUnixSeconds(DeviceClock::UtcNow().UnixSeconds()) - TimeSpan::Hours(2);

  template <class T> T Wait(Task<T> task) { return Awaited(world, task); }
  std::string JoinTeam() {
    auto team = Wait(NakamaClientRpcExtensions::RpcCreateTeamAsync(server, me, "T" + me.UserId.substr(0, 8), "", 50,
                                                                   true, 0, "ENGLISH", "3"));
    Wait(teams.RefreshCurrentUserTeamAsync());
    return team.Id;
  }
};

TEST_F(TeamTournamentTest, SendsEachStarOnce) {
  stars.AddStars(EarnedStars(begin, 2));
  Wait(tournament.SendScoreAndRefreshRecordsAsync());
  EXPECT_EQ(server.heard, "") << "there is no tournament";

  auto team = JoinTeam();
  auto data = [&](TimeSpan expiry) {
    return Format(R"({"timestamp": {0}, "expiry": {1}, "bucket_teams": ["a", "b"]})", begin.UnixSeconds(),
                  (begin + expiry).UnixSeconds());
  };
  // This one ended an hour ago but still counts as joined. The next send has to notice that it is
  // over and fetch the new data first.
  server.answers["get_team_tournament_data"] = data(TimeSpan::Hours(1));
  Wait(tournament.RefreshTournamentAsync());
  ASSERT_TRUE(tournament.IsInTournament());
  server.answers["get_team_tournament_data"] = data(TimeSpan::Days(7));
  Wait(tournament.SendScoreAndRefreshRecordsAsync());
  EXPECT_EQ(tournament.TournamentExpiry(), begin + TimeSpan::Days(7)) << "it had expired";
  // There is no answer for send_score_team_tournament yet, so that call fails and the two stars
  // must stay for the next attempt.
  EXPECT_EQ(stars.GetStarsAfter(begin), 2) << "the server didn't have them";

  server.answers["send_score_team_tournament"] = R"({"rank": 4, "score": 2})";
  // One rank is a number and the other a string; both forms have to be read.
  server.answers["get_team_tournament_records"] =
      Format(R"({"tournament": [{"owner_id": "x", "rank": 1}, {"owner_id": "{0}", "rank": "2", "score": 7}]})", team);
  int updates = 0;
  tournament.OnRecordsUpdated.Add(&tournament, [&] { ++updates; });
  server.heard = "";
  // Adds three stars during the first call alone, when the two stars are already on their way.
  server.during = [&, isFirst = true]() mutable {
    if (std::exchange(isFirst, false)) stars.AddStars(EarnedStars(begin, 3));
  };
  // Overlapping sends must go out as 2 and then 3. A single 5 would count the first two again, and
  // clearing everything after the first answer would lose the three.
  auto one = tournament.SendScoreAsync(), other = tournament.SendScoreAndRefreshRecordsAsync();
  Wait(one);
  EXPECT_EQ(tournament.TeamRank(), "4");
  Wait(other);
  EXPECT_NE(server.heard.find(R"(\"score\":2,)"), std::string::npos) << server.heard;
  EXPECT_NE(server.heard.find(R"(\"score\":3,)"), std::string::npos) << server.heard;
  EXPECT_EQ(stars.GetStarsAfter(begin), 0);
  // The answer to the score said 4; the records read after it say 2 and take its place.
  EXPECT_EQ(tournament.TeamRank(), "2");
  EXPECT_EQ(updates, 1);

  // Without answers each tournament call throws, and the two rows read before must stay.
  server.answers.Clear();
  Wait(tournament.RefreshRecordsAsync());
  ASSERT_TRUE(tournament.TournamentRecords()) << "a lost line empties no list";
  EXPECT_EQ(tournament.TournamentRecords()->Tournament.size(), 2u);

  Wait(NakamaClientRpcExtensions::RpcLeaveTeamAsync(server, me, team));
  Wait(teams.RefreshCurrentUserTeamAsync());
  EXPECT_FALSE(tournament.IsInTournament());
  EXPECT_FALSE(tournament.TournamentRecords());
}

TEST_F(TeamTournamentTest, PrizesAreClaimedOnce) {
  EXPECT_FALSE(Wait(tournament.ClaimRewardAsync())) << "there is none";
  ApiStorageObject prize;
  prize.Collection = "team_tournament";
  prize.Key = "team_rank";
  prize.Value = R"({"team_id": "t", "team_rank": 2, "is_claimed": false})";
  Wait(server.WriteStorageObjectsAsync(me, {prize}));
  // The second place brings 25,000, and a place without a prize gives the amount 0 instead of
  // failing.
  EXPECT_EQ(TeamTournamentRewardProvider::GetRewardForRank(Wait(tournament.GetPlayerRewardDataAsync())).amount, 25000);
  EXPECT_EQ(TeamTournamentRewardProvider::GetRewardForRank(6).amount, 0);
  // Both claims start from a prize that is not yet claimed, so checking the flag beforehand isn't
  // enough: one must report true and the other false.
  auto one = tournament.ClaimRewardAsync(), other = tournament.ClaimRewardAsync();
  EXPECT_EQ(Wait(one) + Wait(other), 1);
  EXPECT_FALSE(Wait(tournament.ClaimRewardAsync()));
  EXPECT_TRUE(Wait(tournament.GetPlayerRewardDataAsync()).IsClaimed);
}
