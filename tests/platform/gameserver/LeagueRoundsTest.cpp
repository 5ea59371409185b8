// The champions league on the game's own server, which is off while nobody plays.
#include <future>
#include <thread>

#include "engine/DateTime.h"
#include "engine/Test.h"
#include "platform/gameserver/OtherPlayer.h"
#include "platform/gameserver/local/Database.h"
#include "platform/gameserver/local/LocalGameServer.h"

using Json = OtherPlayer::Json;

class LeagueRounds : public testing::Test {
 protected:
  // The game is closed until then.
  void PlayAt(DateTime utc) {
    // The old server has to stop before the clock is set, or it would see the jump while running.
    // The new one opens the same folder and finds the time that has passed.
    server.reset();
    DeviceClock::Set(utc);
    server = std::make_unique<LocalGameServer>(folder.path, "key", LocalGameServer::Clock::Game);
  }
  // The device decides which account this is, so asking again with the same one gives the same
  // player.
  OtherPlayer Player(const std::string& device, const std::string& name) const {
    return {{"http", "127.0.0.1", server->Port(), "key"}, device, name};
  }
  OtherPlayer Ann() const { return Player("her own", "Ann"); }
  Json Ask(const char* call) const { return Json::parse(Ann().Call(call, {})); }
  int Win(int stage) const { return Json::parse(Ann().Call("rpc_write_record_cl", {{"score", stage}}))["rank"]; }
  // A prize is claimed by deleting its stored object; the next question for a result then no
  // longer finds it.
  void Claim() const {
    Json reward{{"collection", "champions_league_rewards"}, {"key", "reward"}};
    Ann().Ask("PUT", "/v2/storage/delete", {{"object_ids", Json::array({reward})}});
  }
  static DateTime Utc(int month, int day, int hour) { return {2026, month, day, hour, 0, 0, DateTime::Kind::Utc}; }

  // The server is the last member and so the first to be destroyed, before its folder and the
  // world.
  TestWorld world;
  TemporaryFolder folder;
  std::unique_ptr<LocalGameServer> server;
};

// 5 January 2026 is a Monday.
TEST_F(LeagueRounds, EndOnMondaysAtFourAndWaitForTheWinner) {
  PlayAt(Utc(1, 6, 9));
  // The 6th is a Tuesday, so the round ends on Monday the 12th at 16:00 UTC.
  EXPECT_EQ(Ask("rpc_get_data_cl")["Expiry"], Utc(1, 12, 16).UnixSeconds());
  int before = Win(1);
  Win(10);
  EXPECT_EQ(Ask("rpc_list_records_cl").size(), 20u);
  EXPECT_TRUE(Ask("rpc_get_winner_rank_cl").is_null()) << "the round runs";
  // This start adds what others have won since the 6th. The second one, at the same moment, has no
  // time to make up for and must not add anything.
  PlayAt(Utc(1, 7, 9));
  auto first = Ask("rpc_list_records_cl");
  PlayAt(Utc(1, 7, 9));
  EXPECT_EQ(Ask("rpc_list_records_cl"), first) << "what others have won counts once";

  // At the very second of the expiry the round is already over.
  PlayAt(Utc(1, 12, 16));
  auto result = Ask("rpc_get_winner_rank_cl");
  EXPECT_LE(result["Rank"], 10) << "ten stages in the first week bring a prize";
  EXPECT_LT(result["Rank"], before);
  auto list = Ask("rpc_get_reward_records_cl");
  ASSERT_EQ(list.size(), 20u);
  // Ranks count from 1 and the list from 0: rank 4 is at index 3.
  EXPECT_EQ(list[result["Rank"].get<std::size_t>() - 1]["username"], "Ann");
  EXPECT_NE(list, first) << "others have won stages while the game was closed";

  // This stage belongs to the round that began on the 12th; its result is what waits in February.
  Win(30);
  EXPECT_EQ(Ask("rpc_get_reward_records_cl"), list) << "what comes later changes nothing";
  Claim();
  EXPECT_TRUE(Ask("rpc_get_winner_rank_cl").is_null());
  EXPECT_EQ(Ask("rpc_get_reward_records_cl"), Json::array());

  PlayAt(Utc(2, 25, 9));
  EXPECT_NE(Ask("rpc_get_winner_rank_cl")["BucketId"], result["BucketId"]) << "weeks later the next result waits";
}

TEST_F(LeagueRounds, AreOnlyForWhoHasWonAStageInThem) {
  PlayAt(Utc(1, 6, 9));
  Win(3);
  PlayAt(Utc(1, 13, 9));
  EXPECT_EQ(Ask("rpc_list_records_cl").size(), 20u);
  // Ann reached stage 3 the week before, so neither 2 nor 3 is a new one and she takes no part in
  // this round. Once the first prize is claimed, nothing is left for her on the 20th.
  Win(2);
  Win(3);
  Claim();
  PlayAt(Utc(1, 20, 9));
  EXPECT_TRUE(Ask("rpc_get_winner_rank_cl").is_null());
}

TEST_F(LeagueRounds, KeepEachPrizeUntilItIsClaimed) {
  PlayAt(Utc(1, 6, 9));
  Win(500);
  PlayAt(Utc(1, 13, 9));
  auto oldest = Ask("rpc_get_winner_rank_cl");
  EXPECT_EQ(oldest["Rank"], 1);
  // The others reach one stage more than Ann, so with 10 of them she is 11th. The stages rise from
  // call to call, 501, 503, 505, so that each is new for everybody in its week.
  auto winWithOthers = [&](int stage, int others) {
    for (int i = 0; i < others; ++i)
      Player(Format("device {0}", i), "Bob").Call("rpc_write_record_cl", {{"score", stage + 1}});
    EXPECT_EQ(Win(stage), others + 1);
  };
  winWithOthers(501, 10);
  PlayAt(Utc(1, 20, 9));
  EXPECT_EQ(Ask("rpc_get_winner_rank_cl"), oldest) << "the 11th place has none";
  winWithOthers(503, 9);
  PlayAt(Utc(1, 27, 9));
  winWithOthers(505, 8);
  PlayAt(Utc(2, 3, 9));
  EXPECT_EQ(Ask("rpc_get_winner_rank_cl"), oldest);
  // The rounds had ended with the ranks 1, 11, 10 and 9. Claims bring the prizes from the oldest
  // on and pass over the 11th place, so 10 comes next and then 9.
  for (int next : {10, 9}) {
    Claim();
    EXPECT_EQ(Ask("rpc_get_winner_rank_cl")["Rank"], next);
  }
  // This is won in the round that still runs, so after the claim of the 9th place no result is
  // left.
  winWithOthers(507, 10);
  Claim();
  EXPECT_TRUE(Ask("rpc_get_winner_rank_cl").is_null());
  PlayAt(Utc(2, 10, 9));
  // With no prize waiting, the latest result is shown although it brings nothing.
  EXPECT_EQ(Ask("rpc_get_winner_rank_cl")["Rank"], 11) << "a place without a prize is seen, too";
  winWithOthers(509, 11);
  PlayAt(Utc(2, 17, 9));
  EXPECT_EQ(Ask("rpc_get_winner_rank_cl")["Rank"], 12) << "until there is a newer one";
}

TEST_F(LeagueRounds, AreSharedWithWhoHasNoOtherGroup) {
  PlayAt(Utc(1, 6, 9));
  // Forty players, half at stage 400 and half at 590, fill two groups of twenty.
  for (int i = 0; i < 40; ++i)
    Player(Format("device {0}", i), "Bob").Call("rpc_write_record_cl", {{"score", i % 2 == 0 ? 400 : 590}});
  EXPECT_EQ(Json::parse(Player("one more", "Bob").Call("rpc_write_record_cl", {{"score", 400}}))["rank"], 1)
      << "twenty are a group";
  Win(500);
  auto list = Ask("rpc_list_records_cl");
  EXPECT_EQ(list.size(), 20u);
  // Ann gets a group without any of the Bobs, as she came when theirs were full.
  EXPECT_EQ(std::ranges::count(list, "Bob", [](const Json& one) { return one["username"].get<std::string>(); }), 0);
  PlayAt(Utc(1, 13, 9));
  list = Ask("rpc_list_records_cl");
  // The next round puts groups together anew. From Ann's 500 it is 90 to stage 590 and 100 to 400,
  // so 19 of the 590s join her and make twenty.
  EXPECT_EQ(std::ranges::count(list, 590, [](const Json& one) { return one["score"].get<int>(); }), 19)
      << "who is nearest comes first";
}

// Five players reach the same stage an hour apart, with a restart between them. The one at 9
// o'clock must be first and the one at 13 o'clock fifth, so the time has to be kept in the file.
TEST_F(LeagueRounds, RankFirstWhoWasThereFirst) {
  for (int hour = 9; hour < 14; ++hour) {
    PlayAt(Utc(1, 6, hour));
    auto record = Player(Format("device {0}", hour), "Bob").Call("rpc_write_record_cl", {{"score", 500}});
    EXPECT_EQ(Json::parse(record)["rank"], hour - 8);
  }
}

TEST_F(LeagueRounds, HaveOthersOnAServerFromBeforeTheLeague) {
  PlayAt(Utc(1, 6, 9));
  // The file is changed by hand below, so the server must have let go of it. The inner block
  // closes the database again before the next start.
  server.reset();
  {
    gameserver::Database old(folder.path + "/server.db", {});
    // Makes the file look as if the league had never been there. The users go before the devices,
    // as the second deletion looks for devices whose user is gone.
    for (auto* sql : {"DROP TABLE rival", "DROP TABLE rival_wins", "DELETE FROM users WHERE display_name = 'Nils'",
                      "DELETE FROM user_device WHERE user_id NOT IN (SELECT id FROM users)",
                      "DELETE FROM leaderboard_record WHERE leaderboard_id = 'CHAMPIONS_LEAGUE'"})
      old.Do(sql);
  }
  PlayAt(Utc(1, 6, 9));
  Win(1);
  auto list = Ask("rpc_list_records_cl");
  ASSERT_EQ(list.size(), 20u);
  // Nils was deleted above, so he has been made again, and just once.
  EXPECT_EQ(std::ranges::count(list, "Nils", [](const Json& one) { return one["username"].get<std::string>(); }), 1);
}

TEST_F(LeagueRounds, GoOnWhenTheClockWasWrong) {
  // A win in December is on record when the clock goes back to January. It must not keep the
  // January round from being played and settled.
  PlayAt(Utc(12, 24, 9));
  Win(1);
  PlayAt(Utc(1, 6, 9));
  Win(2);
  PlayAt(Utc(1, 13, 9));
  EXPECT_FALSE(Ask("rpc_get_winner_rank_cl").is_null());
}

// The teams' tournament has rounds of its own, which end at the same moment.
TEST_F(LeagueRounds, OfTeamsBringAPrizeToWhoHasWonStarsForIt) {
  PlayAt(Utc(1, 6, 9));
  auto found = [&](const OtherPlayer& leader, const char* name) {
    Json team{{"name", name}, {"lang", "ENGLISH"}, {"open", true}, {"metadata", {{"min_level", 0}}}};
    return Json::parse(leader.Call("GroupCreationWithValues", team))["id"].get<std::string>();
  };
  // Gives the team's rank after these stars, not the player's own.
  auto send = [](const OtherPlayer& player, int stars) {
    return Json::parse(player.Call("rpc_send_score_team_tournament", {{"score", stars}}))["rank"];
  };
  auto prizeOf = [&](const char* name) {
    return Json::parse(Player(name, name).Call("rpc_get_unclaimed_team_tournament_reward", {}));
  };
  auto reds = found(Ann(), "Reds");
  found(Player("Eve", "Eve"), "Blues");
  auto join = [&](const char* name) { Player(name, name).Ask("POST", "/v2/group/" + reds + "/join"); };
  join("Bob");
  join("Cem");
  // The Reds lead with 3, then the Blues with 5, and then the Reds again, as Ann's 3 and Bob's 3
  // make 6.
  EXPECT_EQ(send(Ann(), 3), 1);
  EXPECT_EQ(send(Player("Eve", "Eve"), 5), 1);
  EXPECT_EQ(send(Player("Bob", "Bob"), 3), 1) << "all that its members have won counts";
  EXPECT_TRUE(prizeOf("Bob").is_null()) << "the round runs";

  PlayAt(Utc(1, 12, 16));
  // Joining and leaving after the end must not change who gets a prize: it depends on the stars
  // won during the round.
  join("Dan");
  Player("Bob", "Bob").Call("GroupLeaving", {{"group_id", reds}});
  EXPECT_EQ(prizeOf("Bob")["team_rank"], 1) << "also for who has left since";
  EXPECT_EQ(prizeOf("Eve")["team_rank"], 2);
  EXPECT_TRUE(prizeOf("Cem").is_null()) << "he has won nothing";
  EXPECT_TRUE(prizeOf("Dan").is_null()) << "he came later";
  // The new round has no teams in its list until one wins stars, as the Blues do in the next line.
  EXPECT_EQ(Ask("rpc_get_team_tournament_records")["tournament"], Json::array());
  EXPECT_EQ(send(Player("Eve", "Eve"), 1), 1) << "the next round is open";
}

// A real server whose rounds last a minute: TUMBIX_MINUTE_SERVER has its address. .ci/run starts one.
TEST(LeagueOfAMinute, BringsPlacesAndPrizes) {
  auto* url = std::getenv("TUMBIX_MINUTE_SERVER");
  if (!url) GTEST_SKIP();
  auto address = GameServerAddress::Read(url, "defaultkey");
  OtherPlayer ann(address, "minute", "Ann"), bob(address, "minute", "Bob"), eve(address, "minute", "Eve");
  auto ask = [](const OtherPlayer& player, const char* call) { return Json::parse(player.Call(call, {})); };
  auto now = [] { return std::chrono::system_clock::to_time_t(std::chrono::system_clock::now()); };
  auto waitForRound = [&] {
    // The expiry is in whole Unix seconds, and the loop below waits until the clock is past that
    // second, so the new round has surely begun.
    auto end = ask(ann, "rpc_get_data_cl")["Expiry"].get<std::int64_t>();
    ASSERT_LE(end - now(), 60) << "this server's rounds are longer";
    while (now() <= end) std::this_thread::sleep_for(std::chrono::milliseconds(200));
  };
  // The test may start late in a round. Waiting for the next keeps all four wins within one.
  waitForRound();  // there is a whole minute
  auto round = ask(ann, "rpc_get_iteration_cl");
  for (auto [player, stage] :
       {std::pair(&ann, 1003), std::pair(&eve, 1004), std::pair(&bob, 1005), std::pair(&ann, 1006)})
    player->Call("rpc_write_record_cl", {{"score", stage}});
  waitForRound();
  // Six threads ask just after the end, when the round may not be settled yet. All must get the
  // same rank, and the round's number may go up only by one.
  std::vector<std::future<Json>> answers;
  for (int i = 0; i < 6; ++i)
    answers.push_back(std::async(std::launch::async, [&] { return ask(ann, "rpc_get_winner_rank_cl"); }));
  for (auto& answer : answers) EXPECT_EQ(answer.get()["Rank"], 1) << "whoever settles the round";
  EXPECT_EQ(ask(ann, "rpc_get_iteration_cl"), round.get<int>() + 1);
  // Ann ends at 1006, Bob at 1005 and Eve at 1004, which makes them first, second and third; Eve
  // is at index 2.
  EXPECT_EQ(ask(bob, "rpc_get_winner_rank_cl")["Rank"], 2);
  EXPECT_EQ(ask(eve, "rpc_get_reward_records_cl")[2]["username"], "Eve");
  EXPECT_EQ(ask(eve, "rpc_list_records_cl").size(), 20u) << "the next round has begun";
}
