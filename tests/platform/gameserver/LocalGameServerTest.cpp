/*
 * Starts the local game server and asks it over HTTP, to check what survives a kill or a damaged
 * file, which keys and tokens are accepted, and how a bad line looks to the caller. A helper signs
 * a player in and keeps the token for later requests. The server to be killed runs in a forked
 * process and tells its port through a pipe. Each test has a fresh folder, and a server started
 * again within a test goes on with the data in it.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <nlohmann/json.hpp>
#include <thread>

#include "Visitor.h"
#include "engine/Base64.h"
#include "engine/DateTime.h"
#include "engine/Http.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "engine/world/World.h"
#include "platform/gameserver/GameServerLine.h"
#include "platform/gameserver/local/LocalGameServer.h"

using Json = nlohmann::json;

static constexpr auto worldClock = LocalGameServer::Clock::World;

class Game {  // of one player
 public:
  Game(int port, const std::string& name) : port(port), address(Format("http://127.0.0.1:{0}", port)) {
    session = Json::parse(
        Ask(address, "POST", "/v2/account/authenticate/device", Key("key"), Json{{"id", "device-of-" + name}}.dump())
            .body);
    // With a wrong key there is no token; the session then holds the error and later requests go
    // without authorization.
    if (session.contains("token")) token = "Bearer " + session["token"].get<std::string>();
  }
  static std::string Key(const std::string& key) { return "Basic " + ToBase64(key + ":"); }
  int StatusOf(const std::string& method, const std::string& path, const std::string& body = "") const {
    return Ask(address, method, path, token, body).status;
  }
  Json Get(const std::string& path) const { return Json::parse(Ask(address, "GET", path, token).body); }
  std::string Name() const { return Get("/v2/account")["user"].value("display_name", ""); }

  const int port;
  const std::string address;
  std::string token;
  Json session;
};

struct LocalGameServerTest : testing::Test {
  TestWorld world;
  TemporaryFolder folder;
};

// In a process of its own, which can be killed.
class Victim {
 public:
  explicit Victim(const std::string& folder) {
    int ends[2];
    if (pipe(ends)) throw std::runtime_error("no pipe");
    process = fork();
    // The server is made after the fork because only the forking thread lives on in the child. The
    // child never leaves this block, or it would run the rest of the tests as well.
    if (!process) {
      LocalGameServer server(folder, "key", worldClock);
      port = server.Port();
      if (write(ends[1], &port, sizeof port) != sizeof port) _exit(1);
      for (;;) pause();
    }
    // Waits until the child's server is up and has written its port.
    if (read(ends[0], &port, sizeof port) != sizeof port) port = 0;
    for (int end : ends) close(end);
  }
  void Kill() const {
    // This signal cannot be caught, so no destructor runs and nothing is saved at the end. Waiting
    // for the process makes sure that it is gone before the next one opens the folder.
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
  }
  int port = 0;

 private:
  pid_t process;
};

TEST_F(LocalGameServerTest, KeepsWhatItHasAnsweredWhenKilled) {
  std::string last;
  for (int round = 0; round < 10; ++round) {
    Victim server(folder.path);
    Game game(server.port, "ann");
    EXPECT_EQ(game.session.contains("created"), round == 0);
    auto name = game.Name();
    // The request sent during the kill may or may not have been carried out, so both names are
    // right. The one that was answered with 200 must not be lost to an older one.
    EXPECT_TRUE(name == last || name == "on its way") << name;
    last = Format("Ann {0}", round);
    EXPECT_EQ(game.StatusOf("PUT", "/v2/account", Json{{"display_name", last}}.dump()), 200);
    std::thread unheard([&] { game.StatusOf("PUT", "/v2/account", R"({"display_name":"on its way"})"); });
    server.Kill();
    unheard.join();
  }
}

TEST_F(LocalGameServerTest, BeginsAnewWhenItsFileIsDamaged) {
  std::string oldToken;
  {
    LocalGameServer server(folder.path, "key", worldClock);
    oldToken = Game(server.Port(), "ann").token;
  }
  // Opened for reading and writing, the file is not cut off: its first 30000 bytes are
  // overwritten. The server above must be closed by then.
  std::fstream(folder.path + "/server.db") << std::string(30'000, 'x');
  LocalGameServer server(folder.path, "key", worldClock);
  Game game(server.Port(), "ann");
  EXPECT_TRUE(game.session["created"]);
  EXPECT_EQ(Ask(game.address, "GET", "/v2/account", oldToken).status, 401);
  EXPECT_EQ(game.Get("/v2/leaderboard/GLOBAL?limit=100")["records"].size(), 100u) << "others play there";
}

TEST_F(LocalGameServerTest, HasItsOwnDataAndKey) {
  TemporaryFolder other;
  LocalGameServer test(folder.path, "key", worldClock), production(other.path, "other key", worldClock);
  EXPECT_TRUE(Game(test.Port(), "ann").session["created"]);
  // The other server refuses the first one's key with code 16. With its own key it does not know
  // ann, hence 404.
  EXPECT_EQ(Game(production.Port(), "ann").session["code"], 16);
  EXPECT_EQ(Ask(Format("http://127.0.0.1:{0}", production.Port()), "POST",
                "/v2/account/authenticate/device?create=false", Game::Key("other key"), R"({"id":"device-of-ann"})")
                .status,
            404);
  EXPECT_ANY_THROW(LocalGameServer(other.path + "/another", "key", worldClock, test.Port())) << "the port is taken";
}

TEST_F(LocalGameServerTest, OpensNoAccountWithATokenForRefreshing) {
  LocalGameServer server(folder.path, "key", worldClock);
  Game game(server.Port(), "ann");
  EXPECT_EQ(game.StatusOf("GET", "/v2/account"), 200);
  game.token = "Bearer " + game.session["refresh_token"].get<std::string>();
  EXPECT_EQ(game.StatusOf("GET", "/v2/account"), 401);
}

TEST_F(LocalGameServerTest, FollowsTheGamesClock) {
  LocalGameServer server(folder.path, "key", LocalGameServer::Clock::Game);
  Game game(server.Port(), "ann");
  EXPECT_EQ(game.Get("/v2/account")["user"]["create_time"], "2026-01-05T09:00:00Z");
  DeviceClock::Advance(TimeSpan::Hours(23));
  world.Frames(2);
  EXPECT_EQ(game.StatusOf("GET", "/v2/account"), 200);
  // That makes 25 hours since the sign-in, one more than a token lasts.
  DeviceClock::Advance(TimeSpan::Hours(2));
  world.Frames(2);
  EXPECT_EQ(game.StatusOf("GET", "/v2/account"), 401) << "a token lives for a day";
}

static Task<HttpReply> AskOverLine(std::string url) {
  auto& line = *GameServerLine::Instance;
  // A reply from Reach takes the place of the request, which is then not made at all. Bring gets
  // the real reply and can still turn it into a failure.
  auto instead = co_await line.Reach();
  if (instead) co_return *instead;
  co_return line.Bring(co_await Http::Get(url));
}

TEST_F(LocalGameServerTest, CanBeHardToReach) {
  LocalGameServer server(folder.path, "key", worldClock);
  auto ask = [&] { return AskOverLine(Format("http://127.0.0.1:{0}/healthcheck", server.Port())); };
  // The usual value is written back after each case so that the faults do not add up. Status 0
  // means that no answer came, and then there must be an error text.
  const struct {
    const char *member, *value, *usual;
    int status;
  } cases[] = {{"GameServerLine.Delay", "0", "0", 200},
               {"GameServerLine.IsOffline", "true", "false", 0},
               {"LocalConnectivity.IsOffline", "true", "false", 0},
               {"GameServerLine.FailsWith", "a \"bad\" disk", "", 500},
               {"GameServerLine.Refuses", "true", "false", 403},
               {"GameServerLine.LosesAnswers", "true", "false", 0}};
  for (auto& c : cases) {
    WriteMember(c.member, c.value);
    auto reply = ask();
    while (!reply.IsDone()) {
      World::WaitBeside(2);
      world.Frames();
    }
    EXPECT_EQ(reply.Result().status, c.status) << c.member;
    // The quotation marks in "a "bad" disk" must be escaped for the body to remain valid JSON.
    if (c.status) EXPECT_TRUE(Json::accept(reply.Result().body));
    else EXPECT_NE(reply.Result().error, "");
    WriteMember(c.member, c.usual);
  }
  WriteMember("GameServerLine.Delay", "10");
  auto late = ask();
  world.Play(9.5f);
  EXPECT_FALSE(late.IsDone());
  // The line goes down after 9.5 of the 10 seconds. The request fails nevertheless, so the state
  // of the line is looked at when the delay is over, not when it begins.
  WriteMember("GameServerLine.IsOffline", "true");  // meanwhile
  world.Play(1);
  EXPECT_EQ(late.Result().status, 0);
}
