/*
 * Follows a player's chat line through his time in a team: no socket without a team, a socket but
 * no channel while he asks to join, the channel once he is a member, and no socket after he is
 * kicked. The fixture wires sessions, team manager and line handler for that player, and a second
 * session plays the founder who lets him in and talks to him. Each step starts from the state that
 * the one before it left.
 */
#include "../platform/gameserver/Awaited.h"
#include "engine/data/Bound.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/ranking/NakamaLeaderboardManager.h"
#include "online/teams/NakamaClientRpcExtensions.h"
#include "online/teams/NakamaSocketMessageHandler.h"
#include "online/teams/NakamaTeamManager.h"
#include "platform/gameserver/local/LocalGameServers.h"

// Joins all chat texts into one string, so that a message heard twice or out of order shows in a
// plain comparison.
struct Ear : ISocketMessageListener {
  std::string heard;
  void OnReceivedChannelMessage(const ApiChannelMessage& message) override {
    if (message.Code == int(NakamaMessageCode::ChatMessage)) heard += message.Content;
  }
  void OnReceivedNotification(const ApiNotification&) override {}
};

// .ci/run plays this on a real server, too.
struct TeamLineTest : testing::Test {
  TestWorld world;
  Ref<Object> internet = world.Load(R"({ "InternetConnectionListener": {} })");
  HttpGameServerClient client{LocalGameServers::Instance->Start("production", "defaultkey")};
  NakamaSessionProvider sessions{client};
  SimpleUserRegionService regions;
  NakamaLeaderboardManager boards{client, sessions, regions, 100, 10};
  NakamaTeamManager teams{client, 50, sessions, regions, boards};
  Ear ear;
  // Stands after the objects it refers to, since members are built in this order and destroyed in
  // reverse.
  NakamaSocketMessageHandler line{client, sessions, {&teams, &ear}};

  template <class T> T Wait(Task<T> task) { return Awaited(world, task); }
  bool Until(Function<bool()> condition) { return ::Until(world, std::move(condition)); }
  bool Joins() {
    return Until([&] { return line.IsConnected(); });
  }
};

TEST_F(TeamLineTest, FollowsThePlayersRole) {
  auto me = Wait(sessions.PrepareSessionAsync());
  auto ann = Wait(client.AuthenticateDeviceAsync("phone-of-a-friend-of-" + me.UserId, true));
  auto team = Wait(NakamaClientRpcExtensions::RpcCreateTeamAsync(client, ann, "T" + me.UserId.substr(0, 8), "", 50,
                                                                 false, 0, "ENGLISH", "3"));
  Wait(teams.RefreshCurrentUserTeamAsync());
  EXPECT_EQ(line.Socket(), nullptr);

  Wait(client.JoinGroupAsync(me, team.Id));
  Wait(teams.RefreshCurrentUserTeamAsync());
  ASSERT_TRUE(Until([&] { return line.Socket() && line.Socket()->IsConnected(); })) << "to hear of the answer";
  // Kept to see that being accepted opens the channel on this same socket, without a new
  // connection.
  auto* socket = line.Socket();
  world.Play(1);
  EXPECT_FALSE(line.IsConnected()) << "the channel is for members";
  Wait(client.AddGroupUsersAsync(ann, team.Id, GameServerClient::Ids(1, me.UserId)));
  ASSERT_TRUE(Joins());
  EXPECT_EQ(line.Socket(), socket);

  GameServerSocket anns(client.Address());
  // Leaves the result of its last wait unchecked: the comparison of all that was heard tells
  // whether a text is missing.
  auto say = [&](const std::string& text) {
    if (!anns.IsConnected()) Wait(anns.ConnectAsync(ann, true, 30, "en"));
    auto channel = Wait(anns.JoinGroupChatAsync(team.Id));
    Wait(anns.WriteChatMessageAsync(channel.Id, text));
    Until([&] { return ear.heard.ends_with(text); });
  };
  say(R"({"a": 1})");
  WriteMember("LocalConnectivity.IsOffline", "true");
  world.Play(3);
  EXPECT_FALSE(line.IsConnected());
  WriteMember("LocalConnectivity.IsOffline", "false");
  ASSERT_TRUE(Joins());
  say(R"({"a": 2})");
  EXPECT_EQ(ear.heard, R"({"a": 1}{"a": 2})") << "each once";

  // The server ends it, as when the game has been away: once more, but not for ever.
  world.Play(6);
  // With more than 5,000 characters the write throws and the connection is lost. The line comes
  // back by itself the first time, but after the second it stays down until somebody asks for a
  // retry.
  auto tooLong = Format(R"({"a": "{0}"})", std::string(5000, 'x'));
  EXPECT_ANY_THROW(Wait(line.Socket()->WriteChatMessageAsync(line.Channel()->Id, tooLong)));
  ASSERT_TRUE(Joins());
  EXPECT_ANY_THROW(Wait(line.Socket()->WriteChatMessageAsync(line.Channel()->Id, tooLong)));
  world.Play(3);
  EXPECT_FALSE(line.IsConnected());
  line.RetryConnectionAsync().Forget();
  Wait(line.RetryConnectionAsync());
  ASSERT_TRUE(line.IsConnected()) << "whoever asks waits for the connection under way";

  Wait(client.KickGroupUsersAsync(ann, team.Id, GameServerClient::Ids(1, me.UserId)));
  EXPECT_TRUE(Until([&] { return !line.Socket(); })) << "not in the team any more";
}
