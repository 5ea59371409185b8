// Lives that team mates send each other. .ci/run plays this on a real server, too.
#include "TeamWorld.h"
#include "platform/gameserver/GameServerLine.h"

using Validation = FreePlayRequestValidation;

struct TeamLivesTest : TeamWorld {
  Validation Ask() { return Wait(Lives().RequestFreePlayAsync()); }
  static int CoinsOwed() { return Goods::AmountOwed(GiftType::Coin); }
  // Empties the bank first, because AddLifeToBank adds: after 11 lives, SetBank(10) leaves 10 and
  // not 21.
  static void SetBank(int lives) {
    LifeController::Instance->LifeBank = 0;
    LifeController::Instance->AddLifeToBank(lives);
  }
  // Moves the clock alone and runs no frame, so nothing reacts to the new time before the test
  // goes on.
  static void Pass(TimeSpan span) { DeviceClock::Pass(span); }
  // As the machine is fast enough to do in one frame.
  void Step() {
    // A step counts as a fiftieth of a second of the game's time: 100 of them are two seconds.
    World::WaitBeside(2);
    world.Frames();
  }
  // Null if nobody of that name has an open request. The pointer leads into the manager's list,
  // which is read anew while frames run, so copy the request before waiting for anything.
  const FreePlayRequest* RequestOf(const std::string& name) {
    for (auto& request : Lives().RequestsInTeam())
      if (request.ownerDisplayName == name) return &request;
    return nullptr;
  }
};

TEST_F(TeamLivesTest, CanBeAskedForEveryFourHours) {
  EXPECT_EQ(Ask(), Validation::IsNotInTeam);
  JoinTeamOf("Ben", true);
  // Eleven lives are too many and ten are not, so ten is the highest amount with which one can
  // still ask.
  LifeController::Instance->AddLifeToBank(11);
  EXPECT_EQ(Ask(), Validation::HasTooManyKeys);
  SetBank(10);
  // Both are started before either is awaited, so the second has to be refused even if the first
  // has no answer yet.
  auto one = Lives().RequestFreePlayAsync(), other = Lives().RequestFreePlayAsync();
  EXPECT_EQ(Wait(one), Validation::IsValid);
  EXPECT_EQ(Wait(other), Validation::IsInCooldown) << "a double tap";
  EXPECT_TRUE(Wait(Teams().LeaveTeamAsync()));
  JoinTeamOf("Eve", true);
  // The cooldown must outlast the running game as well as the team. The wait is for the new game
  // to have read the request again.
  Restart();
  ASSERT_TRUE(Until([] { return Lives().CurrentRequest().has_value(); }));
  EXPECT_EQ(Ask(), Validation::IsInCooldown) << "another team doesn't shorten it";
  Wait(Lives().GetTeamFreePlayRequestsAsync());
  EXPECT_TRUE(Lives().RequestsInTeam().empty()) << "it was for the other team";
  // 0.01 hours are 36 seconds, which puts the clock clearly past the four hours rather than on
  // their edge.
  Pass(TimeSpan::Hours(4.01));
  EXPECT_EQ(Ask(), Validation::IsValid);
}

// Else the games of all mates would read whatever somebody writes there.
TEST_F(TeamLivesTest, CantBeAskedForWithALongText) {
  ApiStorageObject request;
  request.Collection = "dadiravivedor";
  request.Key = "freePlayRequest";
  // This is well-formed JSON of 2,008 characters, so it is the length and not the form that the
  // server has to object to.
  request.Value = Format(R"({"x":"{0}"})", std::string(2000, 'x'));
  auto me = Wait(Root().SessionProvider->PrepareSessionAsync());
  EXPECT_ANY_THROW(Wait(Root().Client->WriteStorageObjectsAsync(me, std::vector(1, request))));
}

TEST_F(TeamLivesTest, CanBeAskedForAgainThoughTheClockWasAhead) {
  JoinTeamOf("Ben", true);
  auto now = DeviceClock::UtcNow();
  // The request is made with a time 100 days ahead. Once the clock is right again, the cooldown
  // must be the full four hours and not 100 days more.
  DeviceClock::Set(now + TimeSpan::Days(100));
  EXPECT_EQ(Ask(), Validation::IsValid);
  DeviceClock::Set(now);
  EXPECT_EQ(Lives().Cooldown(), TimeSpan::Hours(4));
  for (int i = 0; i < 20; ++i) Step();
  Pass(TimeSpan::Hours(1));
  // An hour and the steps before it have passed, so strictly less than three hours may be left.
  EXPECT_LT(Lives().Cooldown(), TimeSpan::Hours(3));
  Restart();
  ASSERT_TRUE(Until([] { return Lives().CurrentRequest().has_value(); }));
  // 1 + 3.5 hours are more than four since the clock was put right. If the restart began the four
  // hours again, 3.5 would not be enough and this would fail.
  Pass(TimeSpan::Hours(3.5));
  EXPECT_EQ(Ask(), Validation::IsValid);
}

// Whatever is lost on the way, and in whichever frame the game is closed.
TEST_F(TeamLivesTest, AreBankedOnceEach) {
  JoinTeamOf("Ben", true);
  // In each case the trouble is written as value and taken back as end, for as many rounds as
  // steps says. The first case writes "false" both times, so there only the restart disturbs the
  // game.
  const struct {
    const char *trouble, *value, *end;
    int steps;
  } cases[] = {{"LosesAnswers", "false", "false", 6}, {"LosesAnswers", "true", "false", 6}, {"Delay", "0.05", "0", 12}};
  int sent = 0;
  for (auto& c : cases) {
    for (int steps = 0; steps < c.steps; ++steps) {
      // A request takes five lives, so each fifth round needs a new one and the clock has to pass
      // the cooldown first. The 6 + 6 + 12 = 24 rounds ask five times: at 0, 5, 10, 15 and 20
      // sent.
      if (sent % 5 == 0) {
        Pass(TimeSpan::Hours(4.01));
        ASSERT_EQ(Ask(), Validation::IsValid);
      }
      ASSERT_TRUE(Until([] { return Root().SocketMessageHandler->IsConnected(); }));
      for (int i = 0; i < 5; ++i) Step();
      Mates().Send(Format("Mate {0}", sent++ % 5));
      // The same number of frames runs before the trouble and during it. With steps at 3, the
      // trouble begins three frames after the life was sent and the game is closed three frames
      // later; with 0 it is closed at once.
      for (int i = 0; i < steps; ++i) Step();
      auto trouble = std::string("GameServerLine.") + c.trouble;
      WriteMember(trouble, c.value);
      for (int i = 0; i < steps; ++i) Step();
      WriteMember(trouble, c.end);
      Restart();
      ASSERT_TRUE(Until([] { return Bank() > 0; })) << "closed after " << steps << " with " << c.trouble;
      // The wait above ends with the first life. These frames leave time for a second one to be
      // banked by mistake, which the exact comparison would show.
      for (int i = 0; i < 5; ++i) Step();
      ASSERT_EQ(Bank(), 1) << "closed after " << steps << " with " << c.trouble;
      SetBank(0);
    }
  }
}

// Something else reaches the server just before the player takes his lives: another of his devices, which takes them,
// or what he sent a minute ago.
struct OvertakenClient : HttpGameServerClient {
  OvertakenClient(GameServerAddress address, bool isOtherDevice)
      : HttpGameServerClient(std::move(address)), isOtherDevice(isOtherDevice) {}
  bool isOtherDevice;
  std::string faster;
  // Goes by the state of faster: empty before the first change, then the body that is to overtake,
  // then "gone" so that it happens once. For the late message the first change is kept and throws
  // without reaching the server, and the next change sends the kept body ahead of its own. For the
  // other device both happen within the first change: the altered body goes out, then the player's
  // own.
  Task<std::string> Call(std::string method, std::string path, std::string authorization, std::string body) override {
    static constexpr auto none = "gone";
    bool isChange = method == "PUT" && path == "/v2/storage";
    if (isChange && faster.empty()) {
      faster = body;
      if (!isOtherDevice) throw std::runtime_error("there is no answer in time");
      // The stored value is JSON inside JSON, hence the escaped quotes in the pattern. Nine digits
      // replace nine characters, so the length stays. If the pattern were missing, replace would
      // throw std::out_of_range instead of letting an unaltered body through.
      faster.replace(faster.find(R"(.\",\"helperIds)") - 9, 9, "123456789");  // the number of its claim
    }
    if (isChange && faster != none)
      co_await HttpGameServerClient::Call(method, path, authorization, std::exchange(faster, none));
    co_return co_await HttpGameServerClient::Call(method, path, authorization, body);
  }
};

TEST_F(TeamLivesTest, AreBankedOnceWhateverOvertakesTheClaim) {
  JoinTeamOf("Ben", true);
  ASSERT_EQ(Ask(), Validation::IsValid);
  // One request serves both rounds, first with Ann as helper and then with Eve too. In the first
  // round the player's own late claim arrived, so the life is his. In the second the other device
  // has taken it, so this one must bank nothing.
  for (bool isOtherDevice : {false, true}) {
    SetBank(0);
    auto mates = MatesInTeam();
    auto mate = mates.PlayNewcomer(isOtherDevice ? "Eve" : "Ann");
    mates.Join(mate);
    for (int i = 0; i < 20; ++i) Step();
    // Calls the server directly and sends no message to the team, so the game's own manager isn't
    // told and leaves the life for the one made below.
    EXPECT_EQ(mate.Call("KeySending", {{"ownerId", mates.PlayerId()}}), "success");
    OvertakenClient client(Root().Client->Address(), isOtherDevice);
    NakamaFreePlayManager lives(client, *Root().SessionProvider);
    for (int i = 0; i < 20; ++i) Step();
    Wait(lives.ProcessReceivedFreePlayAsync());
    EXPECT_EQ(client.faster, "gone");
    EXPECT_EQ(Bank(), isOtherDevice ? 0 : 1);
    EXPECT_EQ(lives.CurrentRequest()->claimedCount, lives.CurrentRequest()->HelperCount());
  }
}

TEST_F(TeamLivesTest, AreNotLostWithTheNextRequest) {
  JoinTeamOf("Ben", true);
  ASSERT_EQ(Ask(), Validation::IsValid);
  auto mates = MatesInTeam();
  auto eve = mates.PlayNewcomer("Eve");
  mates.Join(eve);
  for (int i = 0; i < 20; ++i) Step();
  EXPECT_EQ(eve.Call("KeySending", {{"ownerId", mates.PlayerId()}}), "success");  // and tells nobody
  Pass(TimeSpan::Hours(4.01));
  // The new request takes the place of the old one, and with it the list of who helped. The bank
  // is compared without a frame in between, so Eve's life must be banked while asking.
  EXPECT_EQ(Ask(), Validation::IsValid);
  EXPECT_EQ(Bank(), 1);
}

TEST_F(TeamLivesTest, AreNotLostWithTheTeam) {
  JoinTeamOf("Ben", true);
  ASSERT_EQ(Ask(), Validation::IsValid);
  ASSERT_TRUE(Until([] { return Root().SocketMessageHandler->IsConnected(); }));
  // The life and the refusal both reach the server while the game is cut off. It learns of them
  // together when it is back, and has to bank the life although the player is no longer in the
  // team.
  WriteMember("LocalConnectivity.IsOffline", "true");
  world.Play(3);
  Mates().Send("Eve");
  auto mates = MatesInTeam();
  mates.Answer(false);  // he is out
  WriteMember("LocalConnectivity.IsOffline", "false");
  EXPECT_TRUE(Until([] { return Bank() == 1; }));
  EXPECT_TRUE(Until([] { return Role() == TeamUserRole::None; }));
}

TEST_F(TeamLivesTest, AreFiveHoweverManySend) {
  JoinTeamOf("Ben", true);
  ASSERT_EQ(Ask(), Validation::IsValid);
  auto mates = MatesInTeam();
  // Counted from eight threads at once, hence atomic, and read only after all have been joined.
  // Each thread takes its own copy of i, since the loop goes on changing it.
  std::atomic<int> taken = 0;
  std::vector<std::thread> eight;
  for (int i = 0; i < 8; ++i)
    eight.emplace_back([&, i] {
      auto mate = mates.PlayNewcomer(Format("Mate {0}", i));
      mates.Join(mate);
      if (mates.Send(mate, mates.PlayerId(), 0)) ++taken;
    });
  for (auto& one : eight) one.join();
  EXPECT_EQ(taken, 5);
  EXPECT_TRUE(Until([] { return Bank() == 5; }));
  EXPECT_EQ(Lives().CurrentRequest()->HelperCount(), 5);
}

TEST_F(TeamLivesTest, PayWhoSendsThemOnce) {
  JoinTeamOf("Ben", true);
  ASSERT_TRUE(Until([] { return Root().SocketMessageHandler->IsConnected(); }));
  Mates().Ask("Ben");
  ASSERT_TRUE(Until([&] { return RequestOf("Ben"); }));
  auto ben = *RequestOf("Ben");
  // Both use the same copy of the request, which has no helper yet, so the row itself can't tell
  // the second that the first is under way.
  auto one = Lives().SendFreePlayAsync(ben), other = Lives().SendFreePlayAsync(ben);
  EXPECT_EQ(Wait(one), FreePlaySendResult::Sent);
  EXPECT_EQ(Wait(other), FreePlaySendResult::Refused);
  EXPECT_EQ(Wait(Lives().SendFreePlayAsync(ben)), FreePlaySendResult::Refused) << "from a row that is old";
  EXPECT_EQ(CoinsOwed(), 5);
  EXPECT_NE(world.Log().find("SendLives"), std::string::npos) << "it is reported";
  Restart();
  ASSERT_TRUE(Until([&] { return RequestOf("Ben"); }));
  // Gives the restarted game time to pay again for what it has already paid; the sum must stay at
  // 5.
  for (int i = 0; i < 20; ++i) Step();
  EXPECT_EQ(CoinsOwed(), 5);
}

// Also if the answer is lost, and in whichever frame the game is closed.
TEST_F(TeamLivesTest, PayEvenIfNobodyHearsOfIt) {
  JoinTeamOf("Ben", true);
  for (int steps = 0; steps < 8; ++steps) {
    ASSERT_TRUE(Until([] { return Root().SocketMessageHandler->IsConnected(); }));
    auto name = Format("Mate {0}", steps);
    Mates().Ask(name);
    ASSERT_TRUE(Until([&] { return RequestOf(name); }));
    // Odd rounds lose the answers, and half the round is the number of frames before closing.
    // Round 5 closes after two frames with answers lost, round 4 after two frames without.
    bool isLost = steps % 2;
    WriteMember("GameServerLine.LosesAnswers", isLost ? "true" : "false");
    Lives().SendFreePlayAsync(*RequestOf(name)).Forget();
    for (int i = 0; i < steps / 2; ++i) Step();
    WriteMember("GameServerLine.LosesAnswers", "false");
    Restart();
    ASSERT_TRUE(Until([&] { return RequestOf(name) && RequestOf(name)->HelperCount() == 1; })) << steps;
    for (int i = 0; i < 5; ++i) Step();
    // Nothing is collected in between, so the debt grows by five coins a round: 5 after the first
    // and 40 after the eighth.
    ASSERT_EQ(CoinsOwed(), 5 * (steps + 1)) << "closed after " << steps / 2 << (isLost ? ", answers lost" : "");
  }
}

TEST_F(TeamLivesTest, PayOnceTheServerIsHeardAgain) {
  JoinTeamOf("Ben", true);
  ASSERT_TRUE(Until([] { return Root().SocketMessageHandler->IsConnected(); }));
  Mates().Ask("Ben");
  ASSERT_TRUE(Until([&] { return RequestOf("Ben"); }));
  ForgetfulClient client(Root().Client->Address());
  client.forgets = "/KeySending";
  NakamaFreePlayManager lives(client, *Root().SessionProvider);
  EXPECT_EQ(Wait(lives.SendFreePlayAsync(*RequestOf("Ben"))), FreePlaySendResult::Delayed);
  // Two rounds without an answer pay nothing. Before the third the client stops forgetting, so the
  // delayed sending is settled and paid, and the fourth shows that it isn't paid again.
  for (int coins : {0, 0, 5, 5}) {
    if (coins) client.forgets = "";
    for (int i = 0; i < 32 * 50; ++i) Step();  // half a minute
    EXPECT_EQ(CoinsOwed(), coins);
  }
}

TEST_F(TeamLivesTest, BelongToTheAccount) {
  JoinTeamOf("Ben", true);
  ASSERT_EQ(Ask(), Validation::IsValid);
  auto ann = "ann" + bens.substr(5), zoe = "zoe" + bens.substr(5);
  auto signIn = [&](const std::string& user) {
    WriteMember("LocalFacebookLogin.User", user);
    WriteMember("LocalFacebookLogin.HasLoggedIn", "true");
    Wait(Root().SessionProvider->PrepareSessionForceAsync());
  };
  signIn(ann);  // the account is hers from now on
  auto& client = *Root().Client;
  // Zoe's account is made with another device and linked to her login beforehand. Signing in as
  // her therefore changes the account instead of linking her to the one in use.
  Wait(client.LinkFacebookAsync(Wait(client.AuthenticateDeviceAsync("phone-of-" + zoe, true)), zoe, false));
  signIn(zoe);
  EXPECT_TRUE(Until([] { return Role() == TeamUserRole::None && !Lives().CurrentRequest(); }));
  JoinTeamOf("Eve", true);
  EXPECT_EQ(Ask(), Validation::IsValid);
  signIn(ann);
  EXPECT_TRUE(Until([] { return Role() == TeamUserRole::Member && Lives().CurrentRequest(); }));
  EXPECT_EQ(NakamaTeamManager::CurrentUserTeam()->Name, bens);
  EXPECT_EQ(Lives().CurrentRequest()->teamId, NakamaTeamManager::CurrentUserTeam()->Id);
  // Raised by itself, without a new sign-in. The check follows at once, so the team has to be
  // cleared by the event and not by a later answer from the server.
  NakamaSessionProvider::AccountChanged.Raise();
  EXPECT_FALSE(NakamaTeamManager::CurrentUserTeam()) << "nobody else sees her team, also without a network";
}

// Somebody floods the team's channel, or comes and goes without a pause.
TEST_F(TeamLivesTest, DontFloodTheServerWhenMessagesFloodTheTeam) {
  JoinTeamOf("Ben", true);
  ASSERT_TRUE(Until([] { return Root().SocketMessageHandler->IsConnected(); }));
  int calls = 0;
  Entity counter;
  // Counts what leaves for the server, whichever manager sends it.
  GameServerLine::Instance->Leaving.Add(&counter, [&] { ++calls; });
  for (auto code : {NakamaMessageCode::ChatMessage, NakamaMessageCode::JoinedGroup}) {
    // Two seconds for earlier calls to end before the count starts from zero.
    for (int i = 0; i < 100; ++i) Step();
    calls = 0;
    ApiChannelMessage message;
    message.Code = int(code);
    // 250 frames with two messages each make 500 for either manager in five seconds. They may
    // cause no more than ten calls together, but more than three, so that the lists are still kept
    // up to date.
    for (int frame = 0; frame < 5 * 50; ++frame) {
      for (int i = 0; i < 2; ++i) {
        Lives().OnReceivedChannelMessage(message);
        Teams().OnReceivedChannelMessage(message);
      }
      Step();
    }
    EXPECT_GT(calls, 3);
    EXPECT_LE(calls, 10);
    auto name = Format("Mate {0}", int(code));
    Mates().Ask(name);
    EXPECT_TRUE(Until([&] { return RequestOf(name); })) << "the last message isn't lost";
  }
  // Leaving straight after the flood finds a read still put off; the list must be empty without
  // waiting for it.
  EXPECT_TRUE(Wait(Teams().LeaveTeamAsync()));
  EXPECT_TRUE(Lives().RequestsInTeam().empty()) << "though it would wait to read them again";
}

// What stands in a message doesn't count, only that one has come.
TEST_F(TeamLivesTest, AreReadAnewWithEachMessage) {
  JoinTeamOf("Ben", true);
  ASSERT_EQ(Ask(), Validation::IsValid);
  auto mates = MatesInTeam();
  auto eve = mates.PlayNewcomer("Eve");
  mates.Join(eve);
  auto hear = [&](const std::string& json) {
    ApiChannelMessage message;
    message.SenderId = eve.Id();
    message.Content = json;
    // The message is handed over directly and the list is then read and awaited, so the checks
    // after it see what the server says.
    Lives().OnReceivedChannelMessage(message);
    Wait(Lives().GetTeamFreePlayRequestsAsync());
  };
  // Neither text is true: the first claims that Eve has asked, the second that she has sent a
  // life. The list must go on showing the player's request alone, without a helper.
  hear(Format(R"({"timestamp":"05/01/2026 09:00:00","ownerId":"{0}","teamId":"{1}","helperIds":[]})", eve.Id(),
              NakamaTeamManager::CurrentUserTeam()->Id));
  hear(Format(R"({"timestamp":"05/01/2026 09:00:00","helperId":"{0}","recipientId":"{1}"})", eve.Id(),
              NakamaSessionProvider::UserId()));
  ASSERT_EQ(Lives().RequestsInTeam().size(), 1u) << "she hasn't asked";
  EXPECT_EQ(Lives().RequestsInTeam()[0].HelperCount(), 0) << "nor sent any";
  EXPECT_EQ(eve.Call("KeySending", {{"ownerId", mates.PlayerId()}}), "success");
  // Says nothing about a life, yet the one Eve really sent just before must be found.
  hear(R"({"somethingNew":true})");
  EXPECT_TRUE(Until([] { return Bank() == 1; }));
  ASSERT_TRUE(Until([] { return Root().SocketMessageHandler->IsConnected(); }));
  // Eve's life is the first, so the bank equals i after each mate and the request is full at 5.
  for (int i = 2; i <= 5; ++i) {
    Mates().Send(Format("Mate {0}", i));
    EXPECT_TRUE(Until([&] { return Bank() == i; })) << "also the last, with which the server lists it no more";
  }
}
