/*
 * Checks how a player's account on the game server is found, kept, renewed and changed, against a
 * local game server. The tests load a small scene, run the world until an awaited answer is there,
 * and compare tokens and user ids: a new token with the same id is a new session of the same
 * account. The network, the device's clock and the social logins are steered by writing members of
 * their local replacements. What is stored outlives world.Restart(), and several tests depend on
 * that.
 */
#include <fstream>

#include "../platform/gameserver/Awaited.h"
#include "engine/Storage.h"
#include "engine/data/Bound.h"
#include "online/backend/AppleSignAuthorization.h"
#include "online/backend/NakamaInitializer.h"
#include "online/backend/NakamaSessionProvider.h"
#include "online/save/AccountCopies.h"
#include "platform/gameserver/local/LocalGameServer.h"
#include "platform/social/AppleLogin.h"

// Holds the world and the way to a session. A test that needs a server calls Start() first, since
// Sessions() goes through the initializer's instance.
struct AccountTest : testing::Test {
  TestWorld world;

  void Start() {
    world.Load(R"({ "children": [{ "name": "Internet", "InternetConnectionListener": {} },
      { "name": "Game server", "NakamaInitializer": { "requirement": "InternetConnection" } }] })");
    ASSERT_TRUE(Until(world, [] { return NakamaInitializer::Instance->IsInitialized; }));
  }
  ISessionProvider& Sessions() { return *NakamaInitializer::Instance->SessionProvider; }
  GameServerSession Session() { return Awaited(world, Sessions().PrepareSessionAsync()); }
  // Counts sign-ins by the line that each leaves in the log. The count begins again after
  // world.Restart(): a kept session gives 0 there, though the run before had 1.
  int SignIns() {
    int count = 0;
    auto log = world.Log();
    // Searching on from at + 1 keeps the same line from being found again.
    for (auto at = log.find(created); at != log.npos; at = log.find(created, at + 1)) ++count;
    return count;
  }
  static constexpr const char* created = "Created & stored new session!";
};

TEST_F(AccountTest, IsKeptFromStartToStart) {
  Start();
  auto first = Session();
  EXPECT_EQ(SignIns(), 1);

  world.Restart();
  Start();
  EXPECT_EQ(Session().AuthToken, first.AuthToken);
  EXPECT_EQ(SignIns(), 0);

  // The session is 22.5 hours old here and still good; one hour later, at 23.5, it is replaced
  // ahead of its end. The user stays the same, as only the token is new.
  DeviceClock::Pass(TimeSpan::Hours(22.5));
  world.Frames(2);
  EXPECT_EQ(Session().AuthToken, first.AuthToken);
  DeviceClock::Pass(TimeSpan::Hours(1));
  world.Frames(2);
  auto next = Session();
  EXPECT_NE(next.AuthToken, first.AuthToken) << "an hour to spare";
  EXPECT_EQ(next.UserId, first.UserId);
}

TEST_F(AccountTest, IsMadeAnewIfTheServerForgetsIt) {
  Start();
  auto first = Session();
  world.Restart();
  // Deleted between Restart and Start, so that the server comes up without accounts while the
  // phone still holds its old session.
  Files::Delete("gameserver");
  Start();
  // Nobody has asked for a session in this run yet: starting alone has to notice that the old one
  // is worthless and sign in.
  ASSERT_TRUE(Until(world, [&] { return SignIns() == 1; }));
  EXPECT_NE(Session().UserId, first.UserId);
  // Asking the server itself shows that the new id is an account there and not just a value on the
  // phone.
  EXPECT_EQ(Awaited(world, NakamaInitializer::Instance->Client->GetAccountAsync(Session())).User.Id, Session().UserId);
}

TEST_F(AccountTest, IsNotNeededIfNoServerCanStart) {
  // A plain file stands where the server wants its folder, so it can't start. Start() would fail
  // here, since it waits for IsInitialized; the end to wait for is IsMaintenanceMode.
  Files::Write("gameserver", "no folder");
  world.Load(R"({ "InternetConnectionListener": {} })");
  world.Load(R"({ "NakamaInitializer": { "requirement": "InternetConnection" } })");
  ASSERT_TRUE(Until(world, [] { return NakamaInitializer::Instance->IsMaintenanceMode; }));
  EXPECT_FALSE(NakamaInitializer::Instance->IsInitialized);
  EXPECT_ANY_THROW(NakamaInitializer::Instance->SessionProvider->DeviceId()) << "and ends nothing but who asks";
}

TEST_F(AccountTest, SignsInOnceForAllWhoAsk) {
  Start();
  // Both are asked before either is awaited, so the second comes while the first is still under
  // way and has to share its result.
  auto one = Sessions().PrepareSessionAsync(), other = Sessions().PrepareSessionAsync();
  EXPECT_EQ(Awaited(world, one).AuthToken, Awaited(world, other).AuthToken);
  EXPECT_EQ(SignIns(), 1);
  ASSERT_TRUE(Until(world, [&] { return world.Log().find("Nakama initialized.") != std::string::npos; }));

  // The session is cleared while this forced sign-in is under way. Its answer then has to be
  // dropped: the caller gets an exception, nothing is stored and no sign-in is logged. The next
  // Session() signs in afresh, to the same user.
  auto late = Sessions().PrepareSessionForceAsync();
  Sessions().ClearSession();
  EXPECT_ANY_THROW(Awaited(world, late));
  EXPECT_FALSE(Storage::Exists("nakama.session")) << "of a sign-in that nobody wants any more";
  EXPECT_EQ(SignIns(), 1);
  EXPECT_EQ(Session().UserId, Awaited(world, one).UserId);
}

TEST_F(AccountTest, IsTriedAgainWhenTheNetworkIsBack) {
  Start();
  auto before = Session();
  WriteMember("GameServerLine.IsOffline", "true");
  // Offline, the two calls fail differently: a forced session throws, while a new display name is
  // answered with false and leaves the stored name as it was.
  EXPECT_ANY_THROW(Awaited(world, Sessions().PrepareSessionForceAsync()));
  EXPECT_FALSE(Awaited(world, Sessions().UpdateDisplayNameAsync("Ann Lee")));
  EXPECT_EQ(NakamaSessionProvider::DisplayName(), "");
  WriteMember("GameServerLine.IsOffline", "false");
  EXPECT_TRUE(Awaited(world, Sessions().UpdateDisplayNameAsync("Ann Lee")));
  EXPECT_EQ(NakamaSessionProvider::DisplayName(), "Ann Lee");
  EXPECT_EQ(Session().UserId, before.UserId);
}

// Real servers have the world's time, whatever the device says.
TEST_F(AccountTest, DoesWithoutTheRightTime) {
  TemporaryFolder folder;
  // A server of the test's own that goes by the world's clock, in place of the one that Start()
  // brings up. Locals go in reverse order, so the provider ends before its client and the server
  // before its folder.
  LocalGameServer server(folder.path, "key", LocalGameServer::Clock::World);
  HttpGameServerClient client({"http", "127.0.0.1", server.Port(), "key"});
  NakamaSessionProvider sessions(client);
  // By this clock a session of the server's would have run out long ago. Three calls must still
  // make one sign-in, not three; two hours later on the device's clock a second one is due.
  DeviceClock::Set(DateTime(2090, 1, 1, 0, 0, 0, DateTime::Kind::Utc));
  for (int call = 0; call < 3; ++call) Awaited(world, sessions.PrepareSessionAsync());
  EXPECT_EQ(SignIns(), 1);
  DeviceClock::Pass(TimeSpan::Hours(2));
  Awaited(world, sessions.PrepareSessionAsync());
  EXPECT_EQ(SignIns(), 2);
}

TEST_F(AccountTest, BelongsToWhoLogsInToTheSocialNetwork) {
  Start();
  auto device = Session();
  EXPECT_FALSE(NakamaSessionProvider::IsFacebookAuthenticated(device));
  WriteMember("LocalFacebookLogin.User", "zoe");
  WriteMember("LocalFacebookLogin.HasLoggedIn", "true");
  // The server has no account for this login, so it is joined to the account that the phone
  // already has.
  auto zoe = Awaited(world, Sessions().PrepareSessionForceAsync());
  EXPECT_EQ(zoe.UserId, device.UserId) << "nobody knew her";
  EXPECT_TRUE(NakamaSessionProvider::IsFacebookAuthenticated(zoe));

  // With a login that is no longer good, the phone's own id still leads to the account.
  WriteMember("LocalFacebookLogin.User", "bad");  // her login has run out
  EXPECT_EQ(Awaited(world, Sessions().PrepareSessionForceAsync()).UserId, device.UserId);

  WriteMember("LocalFacebookLogin.User", "max");  // who borrows her phone doesn't get her account
  EXPECT_NE(Awaited(world, Sessions().PrepareSessionForceAsync()).UserId, device.UserId);
  // Unlike Zoe's case above, falling back on the phone's id would now give Max her account, so the
  // call has to fail.
  WriteMember("LocalFacebookLogin.User", "bad");  // nor when his has run out
  EXPECT_ANY_THROW(Awaited(world, Sessions().PrepareSessionForceAsync()));
  WriteMember("LocalFacebookLogin.User", "zoe");

  // Without the stored id and with a new provider, the login is all that can lead back to the
  // account.
  Storage::Delete("nakama.deviceId");  // another phone
  NakamaSessionProvider phone(*NakamaInitializer::Instance->Client);
  EXPECT_EQ(Awaited(world, phone.PrepareSessionForceAsync()).UserId, device.UserId);
}

TEST_F(AccountTest, StaysWithWhoHasLentThePhone) {
  Start();
  auto device = Session();
  WriteMember("LocalFacebookLogin.User", "max");  // whom nobody knows yet
  WriteMember("LocalFacebookLogin.HasLoggedIn", "true");
  // Somebody owns what is on the phone, and whether Max is the same person can't be told, so no
  // account is made or joined for him.
  AccountCopies::Owner = "ann";
  EXPECT_ANY_THROW(Awaited(world, Sessions().PrepareSessionForceAsync())) << "is he somebody else?";
  AccountCopies::Owner = "";
  // A key with an owner's name and a space in front belongs to a copy that is put away. It marks
  // the phone's account as Ann's, so Max gets another one.
  Storage::Set("ann playerOnServer", device.UserId);  // her progress is put away
  EXPECT_NE(Awaited(world, Sessions().PrepareSessionForceAsync()).UserId, device.UserId);
}

TEST_F(AccountTest, TellsWhenAnotherOneIsInUse) {
  Start();
  EXPECT_TRUE(Awaited(world, Sessions().UpdateDisplayNameAsync("Ann Lee")));
  auto device = Session().UserId;
  auto& client = *NakamaInitializer::Instance->Client;
  // Made directly through the client, so that Zoe has an account of her own on the server before
  // this phone hears of her.
  auto zoe = Awaited(world, client.AuthenticateFacebookAsync("zoe", true, false, {}));
  Awaited(world, client.UpdateAccountAsync(zoe, zoe.Username, "Zoe Fox"));
  // Each notice adds the name shown and a sign: + for the phone's first account, - for another.
  // "Zoe Fox-Ann Lee+" therefore means exactly two notices, in that order, with name and id
  // already changed when they come.
  std::string told;
  auto connection = NakamaSessionProvider::AccountChanged.Always(
      [&] { told += NakamaSessionProvider::DisplayName() + (NakamaSessionProvider::UserId() == device ? "+" : "-"); });

  WriteMember("LocalFacebookLogin.User", "zoe");
  WriteMember("LocalFacebookLogin.HasLoggedIn", "true");
  Awaited(world, Sessions().LinkFacebookAsync());
  Awaited(world, Sessions().LogOutFacebookAsync());
  Awaited(world, Sessions().PrepareSessionForceAsync());
  EXPECT_EQ(told, "Zoe Fox-Ann Lee+");
  // The signal is static and the handler refers to locals of this test, so it has to go before
  // they do.
  NakamaSessionProvider::AccountChanged.Remove(connection);
}

// Joins the contents of all files that the game has written, starting one folder above
// Files::Folder() to take in its neighbours.
static std::string AllThatIsStored() {
  std::string all;
  // Written out first, or values still in memory would be missing from the search.
  Storage::Save();
  for (auto& entry :
       std::filesystem::recursive_directory_iterator(std::filesystem::path(Files::Folder()).parent_path())) {
    // The local server's own folder is left out: what a server knows of its accounts isn't kept by
    // the game.
    if (!entry.is_regular_file() || entry.path().string().find("/gameserver/") != std::string::npos) continue;
    std::ifstream file(entry.path(), std::ios::binary);
    all.append(std::istreambuf_iterator<char>(file), {});
  }
  return all;
}

TEST_F(AccountTest, IsOpenToNobodyWhoReadsTheGamesFiles) {
  Start();
  auto session = Session();
  ASSERT_TRUE(Until(world, [&] { return world.Log().find("User is not in a team.") != std::string::npos; }));
  world.Load(R"({ "AppleSignAuthorization": {} })");
  EXPECT_TRUE(Awaited(world, AppleSignAuthorization::Instance->SignInWithApple()));
  auto stored = AllThatIsStored(), log = world.Log();
  // The user id may be seen. Finding it in both texts shows that the searches below look in the
  // right place and don't succeed on empty texts.
  EXPECT_NE(stored.find(session.UserId), stored.npos) << "this is where to look";
  EXPECT_NE(log.find(session.UserId), log.npos);
  for (auto& secret : {session.AuthToken, Sessions().DeviceId(), AppleSignAuthorization::IdentityToken()}) {
    // An empty text would be found at position 0 of everything, and a very short one by chance, so
    // each secret has to be there and have some length.
    EXPECT_GT(secret.size(), 10u);
    EXPECT_EQ(stored.find(secret), stored.npos);
    EXPECT_EQ(log.find(secret), log.npos);
  }
}

TEST_F(AccountTest, EndsWithTheLoginThatThePlayerTakesBack) {
  auto start = [&] {
    world.Load(R"({ "AppleSignAuthorization": {} })");
    world.Play(1);
  };
  start();
  WriteMember("LocalAppleLogin.Refuses", "true");
  EXPECT_FALSE(Awaited(world, AppleSignAuthorization::Instance->SignInWithApple()));
  WriteMember("LocalAppleLogin.Refuses", "false");
  // Left pending on purpose: the second request has to be turned down at once, and the first still
  // has to succeed.
  auto first = AppleSignAuthorization::Instance->SignInWithApple();
  EXPECT_FALSE(Awaited(world, AppleSignAuthorization::Instance->SignInWithApple())) << "one at a time";
  EXPECT_TRUE(Awaited(world, first));

  // Each case begins with the login that the one before has left, so Revoked, which ends it, has
  // to be last. A login that is Transferred is kept, but no token is handed out.
  const struct {
    const char* state;
    bool isKept, isToldOf;
  } cases[] = {{"Authorized", true, true}, {"Transferred", true, false}, {"Revoked", false, false}};
  std::string told;
  for (auto& c : cases) {
    WriteMember("LocalAppleLogin.State", c.state);
    world.Restart();
    told = "";
    // Added before start(), since the token is announced while the game starts.
    AppleSignAuthorization::Authorized.Add(&*AppleLogin::Instance, [&](std::string token) { told = token; });
    start();
    EXPECT_EQ(AppleSignAuthorization::IsSignedIn(), c.isKept) << c.state;
    EXPECT_EQ(!told.empty(), c.isToldOf) << c.state;
  }
  EXPECT_EQ(AppleSignAuthorization::IdentityToken(), "");

  EXPECT_TRUE(Awaited(world, AppleSignAuthorization::Instance->SignInWithApple()));
  // Takes the login back while the game runs; it has to end without a restart.
  world.Call("LocalAppleLogin.Revoke");
  EXPECT_FALSE(AppleSignAuthorization::IsSignedIn());
}
