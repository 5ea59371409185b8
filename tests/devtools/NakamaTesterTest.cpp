// What testers can ask the game server. .ci/run plays this on a real server, too.
#include <regex>

#include "../online/TeamWorld.h"
#include "devtools/panel/TestManager.h"
#include "devtools/server/NakamaTester.h"
#include "engine/Inspect.h"
#include "online/league/ChampionData.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/save/NakamaPlayerDataManager.h"
#include "platform/gameserver/GameServerLine.h"
#include "platform/gameserver/local/LocalGameServers.h"

// Do turns a row into one command and then waits for its answer. A name may stand in several rows
// with different answers, as GetTeams does before and after a team is founded.
struct Operation {
  // The arguments may hold <run>, <team> and <me>. They are filled in just before the call, so a
  // row can use the id of a team that an earlier row has founded.
  const char *name, *arguments;
  const char* answer;  // what stands behind | is said in this place of the list, the rest always
};
// In an order in which all of them can be done. <run> makes names unlike those of earlier runs.
static const Operation operations[] = {
    {"GetTeams", "", "is user in a team? False"},
    {"LogTeam", "", "User is not in a team."},
    {"CreateTeam", "T<run> 0", "Team(Id="},
    {"LogTeam", "", "Team(Id="},
    {"GetTeams", "", "T<run>; SuperAdmin"},
    {"LogUserData", "", "CurrentUserRole=SuperAdmin"},
    {"UpdateTeam", "50", "Is the team updated? |False"},
    {"UpdateTeam", "0", "Is the team updated? |True"},
    {"SearchTeam", "T<run>", " : T<run> (1/50)"},
    {"GetTeamDetails", "", "---"},
    {"GetTeamDetails", "T<run>", "---"},
    {"GetJoinRequests", "<team>", "Nobody has sent a join request."},
    {"AcceptJoinRequest", "<me>", "accepted? "},
    {"RejectJoinRequest", "<me>", "rejected? "},
    {"CancelJoinRequest", "", "Current role is not JoinRequest, SuperAdmin"},
    {"UpdateTeamScoreAsync", "", "is updated."},
    {"TeamMetadataAsJson", "", R"("TeamName":"|T<run>")"},
    {"LogDisplayNameCache", "", "<me>"},

    {"SocketInit", "", "Socket initialized."},
    {"SocketInit", "", "Socket initialized."},  // in place of one that was never open
    {"SocketConnect", "", "3.<team>.."},
    {"SocketInitAndConnect", "", "The socket is there already."},
    {"SocketSendMessage", "'Hello \"you\"'", R"(Sent message. Ack: )"},
    {"SocketSendCommand", "dance", R"(Received message: )"},
    {"GetChatHistory", "", R"(Hello \\\"you\\\")"},
    {"RequestKeys", "", "The request for lives: |IsValid"},
    {"TeamRequestsTest", "", "Requests for lives in the team: |1"},
    {"EventTest", "", "shown them anew"},
    {"DateTest", "", "Serialized: {"},
    {"DateTest", R"('{"timestamp":"24/12/2026 18:00:00"}')", R"(Re-Serialized: {"timestamp":"24/12/2026 18:00:00")"},
    {"DateTest", "5", "this is no date and time"},
    {"DateTest", R"('{"timestamp":"24/12/2026 18:00:00","teamId":5}')", "teamId: needs a text"},
    {"JsonTest", "", "JSON data match? True"},
    {"HandleHelpTest", "", "Sent help: "},
    {"SocketClose", "", "Socket closed."},
    {"SocketSample", "", R"(Message list: )"},

    {"ListNotifications", "", "There are no notifications."},
    {"PrintDeviceId", "", "..."},
    {"TestDisplayName", "'Ann Lee'", "True"},
    {"InstallCertificate", "", "There is no certificate in "},
    {"RemoveCertificate", "", "Removed certificate."},
    {"SendInvalidScore", "", "Is the score taken? False"},
    {"SendDummyDataSingle", "D<run>", "Dummy score (D<run>) recorded. Rank: "},
    {"SendDummyData", "2", "The boards are up to date."},
    {"SendDummyDataUsernames", "0", "The boards are up to date."},
    {"LoadLb", "", "Players on the world's board: "},
    {"LoadLbAsync", "", "Players on the world's board: "},
    {"SavePlayerData", "", "The player's progress: {"},
    {"LoadPlayerData", "", "The server's copy: {"},
    {"GetUserStars", "<me>", " has 0 stars!"},
    {"GetUserStars2", "<me>", " has 45 stars!"},
    {"TestComparison", "", "Records:\n1. Player#"},

    {"UseMockData", "false", "invented standings? False"},
    {"SendTournamentScore", "3", "The team's place in the tournament: none"},
    {"GetTournamentData", "", "Team tournament data:"},
    {"GetTournamentRecords", "", "Team tournament records:"},
    {"GetUnclaimedReward", "", "No unclaimed reward found."},
    {"GetRewards", "", "Player is eligible for GiftAmount(type=None, amount=0)."},
    {"SetRewardClaimed", "", "Is claim successful False"},
    {"UseMockData", "true", "invented standings? True"},
    {"LogFakeData", "", "TeamMember#"},

    {"SendScore", "3", "(T<run>) *3"},
    {"GetScores", "", "Scores:|\n1. "},
    {"GetChampionsLeagueRank", "", "Rank: "},
    {"GetChampionsLeagueRewardRecords", "", "Records:"},
    {"GetChampionsLeagueRewardRank", "", "Champion: "},
    {"DeleteChampionsLeagueReward", "", "successfully? False"},
    {"ResetChampionsLeagueData", "", "success"},
    {"PrintNextExpiry", "", "Next expiry (local): "},

    {"IsFacebookLoggedIn", "", "logged in to Facebook? False"},
    {"FacebookLogIn", "", "Facebook: "},
    {"CheckFbAsync", "", "Facebook: "},
    {"FacebookLogOut", "", "Nobody is logged in to Facebook."},
    {"ListFriends", "", "Friends: 0"},
    {"DeleteTeam", "../../v2/account", "this is no id"},  // on which a real server deletes the player
    {"ClearSession", "", "Session cleared."},
    {"DeleteTeam", "<team>", "is deleted."},
};

// Plays rows of the table against one tester in the world that TeamWorld sets up. Do sends a
// command and gathers the output, Has compares it with the answer, and Filled puts in the names
// and ids of this run.
struct NakamaTesterTest : TeamWorld {
  Ref<NakamaTester> tester = world.Load<NakamaTester>(R"({ "NakamaTester": {}, "DateTimeManager": {} })");
  // Taken after the tester is loaded, since members are set up in the order of their declaration.
  // The tests compare with this count and not with zero.
  int errors = World::Now().errorCount;
  // The last team id that Filled has seen. It stays when the user is in no team any more, so
  // <team> has a value in that state too.
  std::string team = "00000000-0000-4000-8000-000000000000";

  // Puts the current values in place of the placeholders. Each search starts at the front again
  // until the name is gone, so no value may contain its own placeholder, or the loop wouldn't end.
  std::string Filled(std::string text) {
    // Looked up at each call, because the team changes while the table is played: an answer such
    // as "3.<team>.." is right only with the id of the moment.
    if (auto own = NakamaTeamManager::CurrentUserTeam()) team = own->Id;
    auto me = NakamaSessionProvider::UserId();
    for (auto& [name, value] : {std::pair("<run>", run), std::pair("<team>", team), std::pair("<me>", me)})
      for (auto at = text.find(name); at != text.npos; at = text.find(name)) text.replace(at, std::strlen(name), value);
    return text;
  }
  // With isWhole only the bar is taken out, otherwise the bar and what is behind it. "Is the team
  // updated? |False" is searched as "Is the team updated? False" in the first case and as "Is the
  // team updated? " in the second.
  bool Has(const std::string& said, std::string answer, bool isWhole) {
    auto end = answer.find('|');
    if (end != answer.npos) answer.erase(end, isWhole ? 1 : answer.npos);
    return said.find(Filled(answer)) != said.npos;
  }
  static bool HasWarning(const std::string& said) {  // of the tester, or of a manager that it has asked
    return said.find("Tester | ") != said.npos || said.find("Caught ") != said.npos;
  }
  // What it has said until the answer or a warning came.
  std::string Do(const Operation& operation, bool isWhole) {
    std::string said;
    // Takes away what was logged before, or the answer to an earlier operation could pass for the
    // one to this.
    world.News();
    world.Call(Format("NakamaTester.{0} {1}", operation.name, Filled(operation.arguments)));
    // The result of Until isn't looked at: if neither answer nor warning comes, the caller gets
    // what was said and fails with that text. The news are added up, because an answer may come
    // some frames after the first lines.
    Until([&] {
      said += world.News();
      return Has(said, operation.answer, isWhole) || HasWarning(said);
    });
    return said;
  }
  // Plays the table in a state in which many rows can't succeed. An operation passes with a
  // warning or with the fixed part of the answer in any row of its name: GetTeams may say
  // something else here than in the row that is being played.
  void ExpectAnswerOrWarning() {
    for (auto& operation : operations) {
      // Do waits for the answer of this very row or for a warning. Another row's answer doesn't
      // end the wait, it is only accepted afterwards.
      auto said = Do(operation, false);
      bool isAnswered = HasWarning(said) || std::ranges::any_of(operations, [&](auto& one) {
                          return std::string_view(one.name) == operation.name && Has(said, one.answer, false);
                        });
      EXPECT_TRUE(isAnswered) << operation.name << ": " << said;
    }
    // Warnings are fine in such a state, errors are not.
    EXPECT_EQ(World::Now().errorCount, errors) << world.Log();
  }
  // The change of server has to come first, so that name and score go to the account there and not
  // to the player's own.
  void EnterTestServer() {
    Wait(TestManager::RefreshNakama(true));
    Wait(Root().SessionProvider->UpdateDisplayNameAsync("Tester"));
    // The 45 comes back in the row of GetUserStars2, which expects " has 45 stars!".
    ASSERT_TRUE(Wait(Root().LeaderboardManager->SendScoreAsync(20, 45)));
  }
  // Cut from the user's id when the fixture is made, thus before a test changes the server, and
  // kept from then on. <me>, on the other hand, is read anew each time.
  std::string run = NakamaSessionProvider::UserId().substr(0, 6);
};

// One world goes through the whole table, and each row finds what the earlier ones left: the team
// of CreateTeam is searched, scored and, in the last row, deleted.
TEST_F(NakamaTesterTest, AnswersInATeam) {
  EnterTestServer();
  std::set<std::string> done;
  for (auto& operation : operations) {
    auto said = Do(operation, true);
    EXPECT_TRUE(Has(said, operation.answer, true)) << operation.name << " " << operation.arguments << ": " << said;
    done.insert(operation.name);
  }
  // Compares the table with what the tester really offers. An operation that is added to the
  // tester without a row here fails the test.
  for (auto& operation : Inspect("NakamaTester").operations)
    EXPECT_TRUE(done.contains(operation.name)) << operation.name;
  EXPECT_EQ(World::Now().errorCount, errors) << world.Log();
  EXPECT_FALSE(NakamaTeamManager::CurrentUserTeam()) << "the game knows that it is deleted";
}

TEST_F(NakamaTesterTest, AnswersOrWarnsWithoutTeamAndSocket) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 0);  // so that none is founded
  ExpectAnswerOrWarning();
}
// The team and the connection come from the time before the network goes. Switched off earlier,
// founding the team would fail already.
TEST_F(NakamaTesterTest, AnswersOrWarnsWithoutNetwork) {
  FoundAndConnect();
  GameServerLine::Instance->IsOffline = true;
  ExpectAnswerOrWarning();
}
TEST_F(NakamaTesterTest, AnswersOrWarnsWithoutServer) {
  Root().IsInitialized = false;
  ExpectAnswerOrWarning();
}

// The tester opens a second socket for the same user, so a message from the team reaches both.
// Whatever comes of it may count only once for the player.
TEST_F(NakamaTesterTest, ItsSocketChangesNothingForTheGame) {
  FoundAndConnect();
  // The player has to have asked for lives before Ben sends one, as his help is counted on the
  // current request at the end.
  ASSERT_EQ(Wait(Lives().RequestFreePlayAsync()), FreePlayRequestValidation::IsValid);
  Do({"SocketInitAndConnect", "", "3.<team>.."}, true);
  Mates().Send("Ben");
  // Waits for both listeners: the line in the log shows that the tester's socket has heard, the
  // bank that the game has. Looking at the bank sooner could miss a second life.
  ASSERT_TRUE(Until([&] { return world.Log().find("Received message: ") != std::string::npos && Bank() > 0; }));
  // These two send through the tester's socket, and the bank must still hold one life after them.
  Do({"HandleHelpTest", "", "Sent help: "}, true);
  Do({"SocketSendMessage", "hello", "Sent message. Ack: "}, true);
  EXPECT_EQ(Bank(), 1) << "both sockets have heard of it";
  EXPECT_EQ(Lives().CurrentRequest()->HelperCount(), 1);
}

TEST_F(NakamaTesterTest, ANewSocketClosesTheOneBefore) {
  // The second round has to close the socket of the first, or the user would be in the room twice.
  for (int run = 0; run < 2; ++run) Do({"SocketSample", "", "Message list: "}, true);
  auto session = Wait(Root().SessionProvider->PrepareSessionAsync());
  // A third connection, independent of the tester, which asks the server who is in the room.
  GameServerSocket visitor(Root().Client->Address());
  Wait(visitor.ConnectAsync(session, false, 30, "en"));
  // Joins and leaves for each count, since the list of those present comes with the answer to
  // joining.
  auto count = [&] {  // of the tester's sockets in that room
    auto room = Wait(visitor.JoinRoomChatAsync("RoomName"));
    Wait(visitor.LeaveChatAsync(room.Id));
    return std::ranges::count(room.Presences, session.UserId, &ApiUserPresence::UserId);
  };
  // Ends early at one or at none. The check below then wants exactly one, so closing the newest
  // socket as well would fail too.
  for (int tries = 0; tries < 50 && count() > 1; ++tries) world.Frames();  // the server hears of the end a little later
  EXPECT_EQ(count(), 1);
}

TEST_F(NakamaTesterTest, ItsSocketFollowsTheAccount) {
  if (!LocalGameServers::Instance->IsInUse()) GTEST_SKIP() << "a real one is both servers";
  FoundAndConnect();
  Do({"SocketInitAndConnect", "", "3.<team>.."}, true);
  // Changes the account while the tester's socket is still open for the old one.
  Wait(TestManager::RefreshNakama(true));
  ASSERT_EQ(Found(blues), TeamCreateResult::Created);
  // The message must not go out through the old account's socket, so a warning is the wanted
  // result. After connecting again, <team> stands for the team just founded.
  EXPECT_NE(Do({"SocketSendMessage", "hello", "?"}, true).find("Tester | "), std::string::npos);
  EXPECT_TRUE(Has(Do({"SocketInitAndConnect", "", "3.<team>.."}, true), "3.<team>..", true));
}

// Sets name, score and Facebook login on the test server, goes back while two requests are still
// on their way, and then looks for traces of them in the player's own account.
TEST_F(NakamaTesterTest, LeavesThePlayersOwnAccountAsItWas) {
  if (!LocalGameServers::Instance->IsInUse()) GTEST_SKIP() << "a real one is both servers";
  Wait(Root().SessionProvider->UpdateDisplayNameAsync("Ann"));
  EnterTestServer();
  Do({"SendScore", "500", "*500"}, true);
  Do({"FacebookLogIn", "", "JustLoggedIn"}, true);
  // Only the request for the name is held up. It starts on the test server, where the name is
  // "Tester", and its answer is meant to come after the way back; it must not replace "Ann".
  GameServerLine::Instance->Delay = 1;
  auto late = Root().SessionProvider->RefreshDisplayNameAsync();
  GameServerLine::Instance->Delay = 0;
  // Started before the change of server and awaited after it, so that a save in progress is
  // covered as well.
  auto save = Root().PlayerDataManager->SavePlayerDataOnlineAsync();
  Wait(TestManager::RefreshNakama(false));
  Wait(save);
  EXPECT_FALSE(Wait(Root().PlayerDataManager->LoadPlayerDataOnlineAsync())) << "it is the test server's";
  Wait(late);
  EXPECT_EQ(NakamaSessionProvider::DisplayName(), "Ann");
  for (int i = 0; i < 50; ++i) world.Frames();  // in which the league follows the account
  EXPECT_EQ(ChampionData::LevelIndex, -1);
  auto session = Wait(Root().SessionProvider->PrepareSessionAsync());
  // The 500 sent on the test server must not turn up on the league's board for this account.
  auto own =
      Wait(Root().Client->ListLeaderboardRecordsAroundOwnerAsync(session, "CHAMPIONS_LEAGUE", session.UserId, 1));
  EXPECT_TRUE(own.Records.empty());
  EXPECT_EQ(Wait(Root().Client->GetAccountAsync(session)).User.FacebookId, "");
}

TEST_F(NakamaTesterTest, MakesUpPlayersOnTheTestServerOnly) {
  // Asked before EnterTestServer, while the player's own server is in use, where the tester has to
  // refuse.
  EXPECT_NE(Do({"SendDummyDataSingle", "", "Dummy"}, true).find("test server only"), std::string::npos);
  EnterTestServer();
  // "up to date" comes after the last player, so the output holds the lines of all 40 by then.
  auto said = Do({"SendDummyDataUsernames", "40", "up to date"}, true);
  static const std::regex line(R"(Dummy score \(.+\) recorded. Rank: [0-9]+; Score ([0-9]+); Subscore ([0-9]+))");
  int made = 0;
  for (std::sregex_iterator at(said.begin(), said.end(), line), end; at != end; ++at, ++made) {
    int level = std::stoi((*at)[1]), stars = std::stoi((*at)[2]);
    // A player has at least one star for each level and less than three on average: level 100
    // allows 100 to 299 stars.
    EXPECT_TRUE(level >= 100 && level <= 998 && stars >= level && stars < 3 * level) << at->str();
  }
  EXPECT_EQ(made, 40) << said;
}

TEST(NakamaTesterMessages, AreSortedByTimeThenId) {
  std::vector<ApiChannelMessage> messages;
  std::string order;
  // Added out of order on purpose: c is earlier than a and goes before it, then b has the time of
  // c and goes before that by its id. This gives "bca".
  for (auto& [time, id] : {std::pair("10:02", "a"), std::pair("10:01", "c"), std::pair("10:01", "b")}) {
    ApiChannelMessage message;
    message.CreateTime = time;
    message.MessageId = id;
    NakamaTester::AddListSorted(messages, message);
  }
  for (auto& message : messages) order += message.MessageId;
  EXPECT_EQ(order, "bca");
}
