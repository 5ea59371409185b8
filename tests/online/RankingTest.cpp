/*
 * Checks the leaderboards with a server that answers from a table. The fixture starts the real
 * backend to have a signed-in player, then replaces its leaderboard manager by one that talks to
 * ScriptedServer, holds three rows and asks at most every 10 seconds. Tests set the answers by the
 * start of the path and the device's progress with Reach(), call Refresh() and compare the list as
 * a text. Others look at team lists and at rows on the screen.
 */
#include "../platform/gameserver/Awaited.h"
#include "engine/Storage.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/ranking/LeaderboardRowView.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/teams/TeamAvatarStorage.h"

// Answers as it is told to, by how the paths begin.
struct ScriptedServer : GameServerClient {
  // A path takes the first entry it begins with. The question mark in GLOBAL? keeps those answers
  // from GLOBAL_TEAM?, and a path without an entry fails like an error of the server.
  OrderedMap<std::string, std::string> answers;
  int lists = 0;
  GameServerAddress Address() const override { return {}; }
  Task<std::string> Call(std::string, std::string path, std::string, std::string) override {
    lists += path.starts_with("/v2/leaderboard/GLOBAL?");
    // The answer comes a frame later at the earliest, so tests can see the state while a request
    // is under way.
    co_await NextFrame();
    for (auto& [begin, answer] : answers)
      if (path.starts_with(begin)) co_return answer;
    throw ApiResponseException(500, 13, "nobody has told me what to answer");
  }
};

struct RankingTest : testing::Test {
  TestWorld world;
  ScriptedServer server;
  std::unique_ptr<NakamaLeaderboardManager> boards;
  std::string me;

  void SetUp() override {
    world.Load(R"({ "children": [{ "name": "Internet", "InternetConnectionListener": {} },
      { "name": "Game server", "NakamaInitializer": { "requirement": "InternetConnection" } }] })");
    ASSERT_TRUE(Until(
        world, [] { return NakamaInitializer::Instance->IsInitialized && !NakamaSessionProvider::UserId().empty(); }));
    ASSERT_TRUE(Until(world, [&] { return world.Log().find("User is not in a team.") != std::string::npos; }));
    me = NakamaSessionProvider::UserId();
    NakamaSessionProvider::UpdatePrefs("Ann Lee", me);
    Make();
    server.answers["/v2/leaderboard/GLOBAL?"] =
        R"({"records":[)" + Record("a", 30, 90) + "," + Record("b", 30, 85) + "," + Record("c", 30, 80) + "]}";
    // c isn't among the users, so lists show its username, "user c".
    server.answers["/v2/user?"] = R"({"users":[{"id":"a","display_name":"Abe"},{"id":"b","display_name":"Bea"}]})";
  }
  void TearDown() override { boards.reset(); }

  void Make() {
    auto& root = *NakamaInitializer::Instance;
    // The old manager and the backend's own go first, so that they don't work beside the new one;
    // the assignment below would destroy the old one only after making the new.
    boards.reset();
    root.LeaderboardManager.reset();
    boards = std::make_unique<NakamaLeaderboardManager>(server, *root.SessionProvider, *root.UserRegionService, 3, 10);
  }
  static std::string Record(const std::string& owner, int level, int stars) {
    return Format(R"({"owner_id":"{0}","username":"user {0}","score":"{1}","subscore":"{2}","max_num_score":1000000,
      "update_time":"2026-12-18T11:00:00Z"})",
                  owner, level, stars);
  }
  static void Reach(int level, int stars) {
    StaticPlayerPref::SetLastOpenedLevel(level);
    OrderedMap<int, int> all;
    all[1] = stars;
    LevelStarController::Instance->SaveLevelStars(all);
  }
  std::string Refresh() {
    // More than the 10 seconds between two requests; otherwise the old list would stay.
    DeviceClock::Pass(TimeSpan::Seconds(11));
    Awaited(world, Done(boards->UpdateLeaderboardsAsync()));
    return Names(boards->PlayersGlobalLeaderboard());
  }
  static Task<bool> Done(Task<> task) {
    co_await task;
    co_return true;
  }
  static std::string Names(const LeaderboardRecords& records) {
    std::string names;
    for (auto& record : records) names += Format("{0} {1}/{2}, ", record.Username, record.Level(), record.Stars());
    return names;
  }
};

TEST_F(RankingTest, PlayersStandWhereTheirStarsPutThem) {
  // A higher level beats more stars, and at the same level the stars decide. With 79 he is behind
  // the third and has no row; with 80 he equals user c and goes before him, who drops out of the
  // three.
  const struct {
    int level, stars;
    const char* list;
  } cases[] = {{30, 79, "Abe 30/90, Bea 30/85, user c 30/80, "},
               {30, 80, "Abe 30/90, Bea 30/85, Ann Lee 30/80, "},
               {31, 0, "Ann Lee 31/0, Abe 30/90, Bea 30/85, "}};
  for (auto& c : cases) {
    Reach(c.level, c.stars);
    EXPECT_EQ(Refresh(), c.list);
  }

  // The server's list has him, too: where he was before, or where he has come on another phone.
  server.answers["/v2/leaderboard/GLOBAL?"] = R"({"records":[)" + Record("a", 30, 90) + "," + Record(me, 20, 60) + "]}";
  // Two records of one player make one row, with the further one: 31/0 from the device beats
  // 20/60, and 20/60 beats the 3/9 set next.
  EXPECT_EQ(Refresh(), "Ann Lee 31/0, Abe 30/90, ");
  Reach(3, 9);
  EXPECT_EQ(Refresh(), "Abe 30/90, Ann Lee 20/60, ");

  Reach(40, 9);
  boards->RenewOwnRecord();
  EXPECT_EQ(Names(boards->PlayersGlobalLeaderboard()), "Ann Lee 40/9, Abe 30/90, ") << "without asking the server";
}

TEST_F(RankingTest, NobodyIsMissingBecauseOfAName) {
  server.answers["/v2/user?"] = "no list of users";
  EXPECT_EQ(Refresh(), "user a 30/90, user b 30/85, user c 30/80, ");
  // One name is offensive and the other has 16 characters. Neither is shown, and the usernames
  // take their place.
  server.answers["/v2/user?"] =
      R"({"users":[{"id":"a","display_name":"You bastard"},{"id":"b","display_name":"A name of 16 let"}]})";
  EXPECT_EQ(Refresh(), "user a 30/90, user b 30/85, user c 30/80, ") << "as a social network may have them";
  NakamaSessionProvider::UpdatePrefs("", me);
  Reach(50, 9);
  EXPECT_EQ(Refresh(), "user a 30/90, user b 30/85, user c 30/80, ") << "but who has none has no row";
}

TEST_F(RankingTest, TeamsHaveTheirEmblems) {
  server.answers["/v2/leaderboard/GLOBAL_TEAM?"] =
      R"({"records":[)" + Record("reds", 90, 90) + "," + Record("blues", 80, 80) + "]}";
  // The payload is JSON in a string, which ToJson puts in quotes. The groups come in another order
  // than the records, so they have to be matched by id: blues, second on the board, gets the 7.
  server.answers["/v2/rpc/GroupGetById"] =
      Format(R"({"payload":{0}})", ToJson(std::string(R"([{"id":"blues","name":"Blues","avatar_url":"7"},
        {"id":"reds","name":"Reds","avatar_url":"https://example.com"}])")));
  Refresh();
  auto& teams = boards->TeamsGlobalLeaderboard();
  ASSERT_EQ(teams.size(), 2u);
  EXPECT_EQ(teams[1].TeamAvatarIndex, 7);
  EXPECT_TRUE(TeamAvatarStorage::Instance().Item(teams[0].TeamAvatarIndex)) << "one that nobody has chosen";
}

TEST_F(RankingTest, TheLastListsAreThereAtTheNextStart) {
  Reach(30, 82);
  auto before = Refresh();
  // From here on each call fails, so what is shown can come only from what was stored before.
  server.answers.Clear();
  Make();
  EXPECT_EQ(Names(boards->PlayersGlobalLeaderboard()), before);
  EXPECT_EQ(Refresh(), before) << "nor does a failure take them";

  for (auto* damaged : {"[]", "", "bm9uc2Vuc2U="}) {
    Files::Write("lb-players-global", damaged);
    Make();
    EXPECT_TRUE(boards->PlayersGlobalLeaderboard().empty()) << damaged;
  }
}

TEST_F(RankingTest, AsksTheServerOnceIn10Seconds) {
  Refresh();
  int before = server.lists;
  DeviceClock::Pass(TimeSpan::Seconds(11));
  // Three calls, one request: the second comes while the first is under way, and the third less
  // than 10 seconds after it.
  boards->UpdateLeaderboardsAsync().Forget();
  Awaited(world, Done(boards->UpdateLeaderboardsAsync()));
  Awaited(world, Done(boards->UpdateLeaderboardsAsync()));
  EXPECT_EQ(server.lists, before + 1);

  // The last request now seems to lie almost three days ahead. Waiting until 10 seconds after it
  // would leave the lists as they are for days.
  DeviceClock::Advance(TimeSpan::Days(-3));  // the clock was ahead, and is set right
  Awaited(world, Done(boards->UpdateLeaderboardsAsync()));
  EXPECT_EQ(server.lists, before + 2);
}

TEST_F(RankingTest, ATeamListsAllItsMembers) {
  Reach(55, 9);
  // In Nakama state 0 is superadmin, 1 admin, 2 member and 3 a request to join, so "asks" isn't
  // listed. The name of "new" isn't shown, and there is neither a username nor a record, hence "A
  // player 0/0".
  server.answers["/v2/group/reds/user"] = R"({"group_users":[{"user":{"id":"a","display_name":"Abe"},"state":0},
    {"user":{"id":")" + me + R"(","display_name":"Ann Lee"},"state":1},
    {"user":{"id":"new","display_name":"You bastard"},"state":2}, {"user":{"id":"asks","display_name":"Otis"},"state":3}]})";
  server.answers["/v2/leaderboard/GLOBAL?"] = R"({"owner_records":[)" + Record("a", 120, 90) + "]}";
  auto team = std::make_shared<NakamaTeam>();
  team->Id = "reds";
  auto records = Awaited(world, boards->FetchTeamMembersLeaderboardRecordsAsync(team));
  ASSERT_TRUE(records);
  EXPECT_EQ(Names(records->MemberRecords), "Abe 120/90, Ann Lee 55/0, A player 0/0, ");
  EXPECT_EQ(records->MemberRecords[1].Role, TeamUserRole::Admin);
  // The lowest score that counts is 55, which gives 50; the 0 of "new" would pull it down.
  EXPECT_EQ(records->HighestMinLevel(), 50) << "whoever has no score yet doesn't count";
  EXPECT_FALSE(Awaited(world, boards->FetchTeamMembersLeaderboardRecordsAsync({})));
}

// Each board comes when the server has it, the list is filled anew when all have come.
TEST_F(RankingTest, ABoardCanBeScrolledWhileAShorterOneComes) {
  Refresh();
  auto canvas = Object::Create("Canvas");
  canvas->Add<Canvas>();
  auto board = Template("online/ranking/Board").Create({}, canvas);
  board->Get<Frame>()->Size = {900, 200};
  auto list = board->Child("List")->Get<ScrollList>();
  server.answers["/v2/leaderboard/GLOBAL?"] = R"({"records":[)" + Record("a", 30, 90) + "]}";
  DeviceClock::Pass(TimeSpan::Seconds(11));
  boards->UpdateLeaderboardsAsync().Forget();
  // The state to be tested: the records are down to one, while the refresh still goes on and the
  // list on the screen keeps its three rows. Row 2 must then show its old content and not look
  // past the end of the records.
  ASSERT_TRUE(Until(world, [&] { return boards->PlayersGlobalLeaderboard().size() < 3; }));
  ASSERT_TRUE(boards->IsRefreshing());
  ASSERT_EQ(list->Count(), 3);
  list->SetPosition({0, 0});
  world.Frames(1);
  ASSERT_TRUE(list->RowAt(2));
  EXPECT_EQ(list->RowAt(2)->Child("Who/Names/Name")->Get<Label>()->Text, "user c");
}

TEST_F(RankingTest, RowsKeepNothingOfWhoWasThereBefore) {
  // One row is used for all calls, in this order, so each must hide whatever the one before has
  // shown.
  auto row = Template("online/ranking/Row").Create();
  auto show = [&](TeamUserRole role, LeaderboardType type, int place = 1) {
    TumbixLeaderboardRecordMetadata team;
    team.TeamId = "t";
    team.TeamName = "Reds";
    team.TeamUserRole = role;
    // Show() counts places from 0, the calls below from 1: place 4 is passed as 3, the first
    // without a badge.
    row->Get<LeaderboardRowView>()->Show({30, 80, "Bea", "b", team}, place - 1, type);
    auto shown = [&](const char* part) { return row->Child(part)->IsActive() ? std::string(part) + " " : ""; };
    bool isPictureFree = !row->Child("Who/Picture")->Get<Picture>()->IsEnabled();
    return shown("Badge") + shown("Rank") + shown("Who/Picture") + (isPictureFree ? "(free) " : "") +
           shown("Who/Names/Below") + shown("Reached/Level") + shown("Reached/Stars") + shown("Reached/More");
  };
  EXPECT_EQ(show(TeamUserRole::Member, LeaderboardType::Players),
            "Badge Who/Picture Who/Names/Below Reached/Level Reached/Stars ");
  EXPECT_EQ(show(TeamUserRole::JoinRequest, LeaderboardType::Players),
            "Badge Who/Picture (free) Reached/Level Reached/Stars ")
      << "the team hasn't taken him yet";
  EXPECT_EQ(show(TeamUserRole::Member, LeaderboardType::Teams), "Badge Who/Picture Reached/Stars ");
  EXPECT_EQ(show(TeamUserRole::Member, LeaderboardType::Friends), "Badge Who/Picture Reached/Level ");
  EXPECT_EQ(show(TeamUserRole::Admin, LeaderboardType::TeamPlayers), "Badge Who/Names/Below Reached/Level ");
  EXPECT_EQ(show(TeamUserRole::Member, LeaderboardType::TeamPlayers), "Badge Reached/Level ");
  EXPECT_EQ(show(TeamUserRole::Member, LeaderboardType::TeamPlayers, 4), "Rank Reached/Level ") << "three have badges";
}
