/*
 * Plays one or two players against a local game server, over HTTP and over sockets. Each test has
 * its own server with its own folder, signs devices in and uses the session it gets for the calls
 * that follow. Waiting goes through Awaited, which keeps the game's frames running, because
 * answers and socket events need them to arrive. The tests look at the order of events and at what
 * remains after a line is closed or lost.
 */
#include "engine/data/Bound.h"
#include "gameserver/Awaited.h"
#include "platform/gameserver/GameServerSocket.h"
#include "platform/gameserver/GameServerWire.h"
#include "platform/gameserver/local/LocalGameServer.h"

struct GameServerPlayers : testing::Test {
  TestWorld world;
  TemporaryFolder folder;
  // The order of these members counts: the server needs the folder, and the client needs the port
  // of the running server. They are destroyed the other way round.
  LocalGameServer server{folder.path, "key", LocalGameServer::Clock::Game};
  HttpGameServerClient client{{"http", "127.0.0.1", server.Port(), "key"}};

  template <class T> T Wait(Task<T> task) { return Awaited(world, task); }
  // The device id is made from the name, so the same name signs in as the same user.
  GameServerSession SignIn(std::string name) { return Wait(client.AuthenticateDeviceAsync(name + "-device", true)); }
  // The same with a socket in the channel of a team that both are in.
  struct Speaker {
    GameServerSocket socket;
    std::string heard;
    // Writes down all events in the order they come, for example 0:{"a":1} for a message with code
    // 0. The handlers keep a pointer to this object, so it has to stay where it is.
    explicit Speaker(GameServerAddress address) : socket(address) {
      socket.ReceivedChannelMessage.Add(
          &socket, [this](ApiChannelMessage m) { heard += Format("{0}:{1} ", m.Code, m.Content); });
      socket.ReceivedNotification.Add(&socket, [this](ApiNotification n) { heard += Format("({0}) ", n.Code); });
      socket.Closed.Add(&socket, [this] { heard += "closed "; });
    }
  };
};

TEST_F(GameServerPlayers, KnowsWhoSignsIn) {
  auto ann = SignIn("annsphone");
  EXPECT_EQ(SignIn("annsphone").UserId, ann.UserId);
  EXPECT_GT(ann.ExpireTime, DeviceClock::UtcNow() + TimeSpan::Hours(2));
  Wait(client.UpdateAccountAsync(ann, ann.Username, "Ännchen Lee"));
  EXPECT_EQ(Wait(client.GetAccountAsync(ann)).User.DisplayName, "Ännchen Lee");

  // A single character more has to spoil the token.
  ann.AuthToken += "x";
  try {
    Wait(client.GetAccountAsync(ann));
    FAIL() << "a forged token counts";
  } catch (const ApiResponseException& error) {
    EXPECT_EQ(error.StatusCode, 401);
    // 16 is gRPC's code for an unauthenticated call, the counterpart of HTTP's 401.
    EXPECT_EQ(error.GrpcStatusCode, 16);
  }
  // Looks for the first 30 characters only, so that a shortened token in the log would be found as
  // well.
  EXPECT_EQ(world.Log().find(ann.AuthToken.substr(0, 30)), std::string::npos);
}

TEST_F(GameServerPlayers, IsLeftByWhoClosesHisSocketAtOnce) {
  auto ann = SignIn("annsphone");
  GameServerSocket socket(client.Address());
  auto isOnline = [&] {
    auto users = Wait(client.Call("GET", "/v2/user?ids=" + ann.UserId, "Bearer " + ann.AuthToken, ""));
    return users.find(R"("online":true)") != users.npos;
  };
  // Isn't awaited, so that the closing overtakes it.
  auto opening = socket.ConnectAsync(ann, true, 30, "en");
  Wait(socket.CloseAsync());
  EXPECT_THROW(Wait(opening), std::runtime_error);
  // Looks 20 times with pauses of 5 ms, because a connection that was on its way could still
  // arrive and show her online after the closing.
  for (int look = 0; look < 20; ++look) {
    ASSERT_FALSE(isOnline());
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  // The same socket can be opened again, and this also shows that isOnline is able to say yes.
  Wait(socket.ConnectAsync(ann, true, 30, "en"));
  EXPECT_TRUE(isOnline());
}

TEST_F(GameServerPlayers, LeaveNothingBehindWhoCloseALostLine) {
  auto wire = GameServerWire::Open({"http", "127.0.0.1", server.Port(), "key"}, "/ws?token=forged", 10,
                                   {[](const std::string&) {}, [](const std::string&) {}, [] {}});
  // The wire's thread holds a reference of its own while it runs; a count of 1 means only this
  // test's is left.
  ASSERT_TRUE(Until(world, [&] { return wire.use_count() == 1; }));  // its thread has ended
  // Neither call may throw on a line that is already dead, nor create a new reference to it.
  wire->Send("late");
  wire->Close();
  // Watches the wire without keeping it alive. It has expired after the reset only if nobody else
  // holds it.
  std::weak_ptr left = wire;
  wire.reset();
  EXPECT_TRUE(left.expired());
}

TEST_F(GameServerPlayers, BringsWhatIsSaidInTheTeam) {
  auto ann = SignIn("annsphone"), bob = SignIn("bobsphone");
  auto made = Wait(client.RpcAsync(ann, "GroupCreationWithValues",
                                   R"({"name":"Reds","lang":"ENGLISH","open":true,"avatar_url":"7","maxMemberCount":50,
                                       "metadata":{"score":0,"min_level":20}})"));
  auto team = FromServerJson<NakamaApiGroup>(made);
  EXPECT_EQ(team.AvatarUrl, "7");
  Wait(client.JoinGroupAsync(bob, team.Id));

  Speaker a(client.Address()), b(client.Address());
  Wait(a.socket.ConnectAsync(ann, true, 30, "en"));
  Wait(b.socket.ConnectAsync(bob, true, 30, "en"));
  // The channel id is put together by hand, since only joining the chat hands one out. Being in
  // the team isn't enough to write.
  EXPECT_THROW(Wait(a.socket.WriteChatMessageAsync("3." + team.Id + "..", "{}")), ApiResponseException) << "not joined";
  auto channel = Wait(a.socket.JoinGroupChatAsync(team.Id));
  Wait(b.socket.JoinGroupChatAsync(team.Id));
  // Drops what came while both were joining, so that the comparisons below start from nothing.
  a.heard = b.heard = "";
  auto said = Wait(a.socket.WriteChatMessageAsync(channel.Id, R"({"a":1})"));
  EXPECT_EQ(a.heard, R"(0:{"a":1} )") << "the own message comes before its answer";
  Wait(a.socket.UpdateChatMessageAsync(channel.Id, said.MessageId, R"({"a":2})"));
  // Code 0 is the new message and code 1 its change. Bob's socket gets them on its own time, hence
  // the waiting.
  EXPECT_TRUE(Until(world, [&] { return b.heard == R"(0:{"a":1} 1:{"a":2} )"; })) << b.heard;

  b.heard = "";
  // Cuts the line under an open socket: Bob hears of it once, and connecting fails until the line
  // is back.
  WriteMember("GameServerLine.IsOffline", "true");
  world.Play(1);
  EXPECT_EQ(b.heard, "closed ");
  EXPECT_FALSE(b.socket.IsConnected());
  EXPECT_THROW(Wait(b.socket.ConnectAsync(bob, true, 30, "en")), std::runtime_error);
  WriteMember("GameServerLine.IsOffline", "false");
  Wait(b.socket.ConnectAsync(bob, true, 30, "en"));
  EXPECT_TRUE(b.socket.IsConnected());
}
