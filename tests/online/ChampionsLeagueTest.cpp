/*
 * Checks the rules of the champions' league: how its configuration is read and written, which
 * borrowed level a stage gets, whose progress holds when device and server differ, and when a
 * round ends. The fixture signs in to a local server, and Begin() builds a manager that reads and
 * writes ChampionData::LevelIndex, so a test sets the device's progress there and reads the
 * outcome back. AccountOfStages says whose progress that is, and decides whether it is sent or
 * replaced.
 */
#include "../platform/gameserver/Awaited.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "foundation/rewards/Reward.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/league/ChampionController.h"
#include "online/league/ChampionData.h"
#include "online/league/NakamaChampionsLeagueManager.h"
#include "online/league/board/ChampionLeaderCell.h"
#include "platform/gameserver/local/LocalGameServers.h"

TEST(ChampionsLeagueConfig, HasLevelsAndMovesAsShortTexts) {
  TestWorld world;
  auto config = FromJson<ChampionsLeagueConfig>(R"({"levels": ["5", "10_12"], "moveChanges": ["2:10_11", "-1:11,5"]})");
  EXPECT_EQ(config.Levels, (std::vector{5, 10, 11, 12}));
  // Each text is a change, a colon and its levels. Level 11 is in both texts, and the later -1
  // replaces the 2.
  EXPECT_EQ(*config.MoveChanges.Find(10), 2);
  EXPECT_EQ(*config.MoveChanges.Find(11), -1) << "the last one counts";
  config.MoveChanges[12] = 0;
  config.MoveChanges[99] = 3;
  // Written in the order of the changes, with neighbouring levels joined to ranges. The 0 for
  // level 12 changes nothing and 99 isn't among the levels, so both are left out.
  EXPECT_EQ(ToJson(config), R"({"levels":["5","10_12"],"moveChanges":["-1:5,11","2:10"]})");

  for (auto* senseless :
       {R"({"levels": ["5-7-9"]})", R"({"levels": ["9_5"]})", R"({"levels": ["0_5"]})", R"({"levels": ["1_20000000"]})",
        R"({"levels": ["1_9000", "1_9000"]})", R"({"levels": ["5"], "moveChanges": ["5"]})",
        R"({"levels": ["5"], "moveChanges": ["1:1_9000", "2:1_9000"]})"}) {
    EXPECT_FALSE(ChampionData::TakeConfig(senseless, "league")) << senseless;
    EXPECT_FALSE(ChampionData::Config()) << senseless;
  }
}

TEST(ChampionLeaderCell, HasPlaceStageAndPrize) {
  TestWorld world;
  Template("foundation/rewards/Icons").Create();
  auto cell = Template("online/league/windows/Cell").Create();
  const Reward prize{GiftType::Coin, 150};
  cell->Get<ChampionLeaderCell>()->FillCell({"Ada", 31, "a"}, 3, false, &prize);
  auto text = [&](const char* part) { return cell->Child(part)->Get<Label>()->Text; };
  EXPECT_EQ(text("Place"), "4");
  EXPECT_EQ(text("Stage"), "31");
  EXPECT_EQ(text("Reward/Amount"), "150");
}

struct ChampionsLeague : testing::Test {
  // The order of the members matters: signing in needs the world, the connection and the server
  // above it, and the league comes last so that it is destroyed before what it refers to.
  TestWorld world;
  Ref<Object> internet = world.Load(R"({ "InternetConnectionListener": {} })");
  HttpGameServerClient server{LocalGameServers::Instance->Start("production", "defaultkey")};
  NakamaSessionProvider sessions{server};
  GameServerSession me = Awaited(world, sessions.PrepareSessionAsync());
  std::unique_ptr<NakamaChampionsLeagueManager> league;

  void Begin(std::vector<int> levels = {10, 11, 12, 13, 14, 15, 16, 17}) {
    league = std::make_unique<NakamaChampionsLeagueManager>(
        server, sessions, *DefaultDateTimeNowProvider::Instance, [] { return ChampionData::LevelIndex.Get(); },
        [](int stages) { ChampionData::LevelIndex = stages; }, std::move(levels), TimeSpan::Seconds(10));
  }
  int OnServer() { return Awaited(world, league->GetChampionScoreAsync(me)); }
};

TEST_F(ChampionsLeague, BorrowsEachLevelOnceInAnOrderOfTheAccount) {
  Begin();
  auto stages = [&](int first) {
    std::vector<int> levels;
    for (int i = first; i < first + 8; ++i) levels.push_back(league->GetPoolLevel(i));
    return levels;
  };
  // Stages 0 to 7 use each of the eight levels once, stages 8 to 15 use each once more.
  auto before = stages(0), after = stages(8);
  EXPECT_NE(before, after) << "the next time in another order";
  ChampionData::LevelIndex = 9;
  Begin();
  EXPECT_EQ(stages(0), before) << "on every device, however far the player is";
  for (auto* levels : {&before, &after}) {
    std::ranges::sort(*levels);
    EXPECT_EQ(*levels, (std::vector{10, 11, 12, 13, 14, 15, 16, 17}));
  }
}

// The further one holds, here and there. Only another account's replaces the device's.
TEST_F(ChampionsLeague, KeepsTheStagesThatWereWon) {
  NakamaSessionProvider::UpdatePrefs("Ann", me.UserId);
  const struct {
    int onServer, onDevice;
    const char* account;  // that has won those on the device; "": not known
    int after;
  } cases[] = {{-1, -1, "", -1}, {-1, 3, "", 3},   {5, 1, "", 5},
               {5, 7, "own", 7}, {9, 8, "own", 9}, {9, 40, "other", 9}};
  // The cases build on each other, as they share one account on the server: its score after them
  // is -1, 3, 5, 7, 9, 9. So their order matters.
  for (auto& c : cases) {
    league.reset();
    ChampionData::AccountOfStages = c.account == std::string("own") ? me.UserId : c.account;
    ChampionData::LevelIndex = c.onServer;
    Begin();
    if (c.onServer > 0) {
      // Stages of another account aren't sent, so the setup has to claim them for this one first.
      ChampionData::AccountOfStages = me.UserId;
      Awaited(world, league->SendScoreAsync(c.onServer));
    }
    ChampionData::AccountOfStages = c.account == std::string("own") ? me.UserId : c.account;
    ChampionData::LevelIndex = c.onDevice;
    Awaited(world, league->SynchronizeChampionScoreAsync());
    EXPECT_EQ(ChampionData::LevelIndex, c.after) << c.onServer << " " << c.onDevice << " " << c.account;
    EXPECT_EQ(OnServer(), c.after);
    // Joining turns the -1 of somebody who hasn't begun into 0 and leaves other values alone.
    ChampionController::JoinChampionsLeague();
    EXPECT_EQ(ChampionData::LevelIndex, std::max(0, c.after));
  }
  ChampionData::AccountOfStages = "other";
  EXPECT_FALSE(Awaited(world, league->SendScoreAsync(40)));
  EXPECT_EQ(OnServer(), 9);
}

// Somebody else signs in on the device, plays, and signs out. The game may hear of his account more than once.
TEST_F(ChampionsLeague, GivesTheDeviceItsOwnStagesBack) {
  NakamaSessionProvider::UpdatePrefs("Ann", me.UserId);
  ChampionData::AccountOfStages = me.UserId;
  ChampionData::LevelIndex = 2;
  Begin();
  Awaited(world, league->SendScoreAsync(2));
  league.reset();
  ChampionData::LevelIndex = 3;  // won since, without a network
  WriteMember("LocalFacebookLogin.User", "zoe");
  WriteMember("LocalFacebookLogin.HasLoggedIn", "true");
  // The second time, the stages on the device are already those of "zoe". Her 9 mustn't be put
  // aside as the device's own, or it would come back at the end in place of the 3.
  for (int times = 0; times < 2; ++times) {
    NakamaSessionProvider::AccountChanged.Raise();
    ChampionData::LevelIndex = 9;
    ChampionData::AccountOfStages = "zoe";
  }
  WriteMember("LocalFacebookLogin.HasLoggedIn", "false");
  NakamaSessionProvider::AccountChanged.Raise();
  Begin();
  Awaited(world, league->SynchronizeChampionScoreAsync());
  EXPECT_EQ(ChampionData::LevelIndex, 3);
}

TEST_F(ChampionsLeague, EndsOnMondaysWithoutAServerToo) {
  const struct {
    int day, hour, second, ends;  // in January 2023
  } cases[] = {{9, 16, 0, 9}, {9, 16, 1, 16}, {15, 23, 0, 16}};
  // At 16:00:00 on Monday the 9th the end is still that very moment; one second later it is a week
  // away, on the 16th.
  for (auto& c : cases) {
    DeviceClock::Set(DateTime(2023, 1, c.day, c.hour, 0, c.second, DateTime::Kind::Utc));
    EXPECT_EQ(NakamaChampionsLeagueManager::NextExpiry(), DateTime(2023, 1, c.ends, 16, 0, 0, DateTime::Kind::Utc));
  }
}
