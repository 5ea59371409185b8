/*
 * Puts a whole game server together in one object: the door takes calls and sockets from the
 * network, and Inside answers them with the parts and the modules. Requests are handled on the
 * door's thread, while the game's frames run on another. The game's time crosses over through an
 * atomic number, which is copied each frame, and log lines are posted back to the world.
 */
#include "platform/gameserver/local/LocalGameServer.h"

#include <atomic>
#include <chrono>
#include <cstdio>

#include "engine/DateTime.h"
#include "engine/data/Folders.h"
#include "engine/world/World.h"
#include "platform/gameserver/GameServerLine.h"
#include "platform/gameserver/local/Address.h"
#include "platform/gameserver/local/Calls.h"
#include "platform/gameserver/local/Rivals.h"
#include "platform/gameserver/local/SocketCalls.h"

using namespace gameserver;

// Works on the door's thread, once it is open.
class LocalGameServer::Inside : public Host {
 public:
  Inside(const std::filesystem::path& folder, std::string key, Clock clock, int port,
         const std::filesystem::path& rules)
      : key(std::move(key)),
        clock(clock),
        parts(folder / "server.db", BuiltFolder() / "players.db", now, log),
        modules(parts, rules),
        door(*this, port) {
    rivals.Come(BuiltFolder() / "players.db");
    if (parts.database.WasDamaged()) log('W', "The game server begins anew, for its file was damaged.");
  }
  int Port() const { return door.Port(); }
  // Called from the game's side. The door's thread reads only the copy and never touches
  // DeviceClock.
  void CopyClock() { gameTime = DeviceClock::UtcNow().UnixSeconds(); }

 private:
  gameserver::Answer Reply(const Question& question) override {
    // The rivals get their turn before each HTTP call is answered, so the answer already shows
    // what they did.
    rivals.LiveOn();
    return AnswerCall(parts, modules, key, question);
  }
  // The path must be exactly `ws` and the token must belong to a player. Open looks the token up
  // again, as time passes in between.
  bool Welcomes(const std::string& text) override {
    Address address(text);
    return address.path == std::vector<std::string>{"ws"} && parts.accounts.Find(address.Value("token"));
  }
  int Open(const std::string& text, Function<void(std::string)> send) override {
    Address address(text);
    auto player = parts.accounts.Find(address.Value("token"));
    if (!player) return 0;  // his token has expired since he was welcome
    int socket = parts.channels.Open(*player, address.Value("status") == "true", std::move(send));
    parts.channels.Deliver();
    return socket;
  }
  bool Hear(int socket, const std::string& text) override { return AnswerMessage(parts, modules, socket, text); }
  void Close(int socket) override {
    parts.channels.Close(socket);
    parts.channels.Deliver();
  }

  const std::string key;
  const Clock clock;
  std::atomic<std::int64_t> gameTime = clock == Clock::Game ? DeviceClock::UtcNow().UnixSeconds() : 0;
  // While this isn't 0 it is the time for everything that asks `now`, whichever clock was chosen.
  std::int64_t past = 0;
  const Accounts::Clock now = [this]() -> std::int64_t {
    if (past) return past;
    if (clock == Clock::Game) return gameTime;
    return std::chrono::system_clock::to_time_t(std::chrono::system_clock::now());
  };
  const Parts::Log log = [](char level, std::string line) {
    // Without a world there is nobody to post to, so the line goes to stderr. The posted function
    // runs later and therefore holds copies.
    if (!World::IsThere()) std::fprintf(stderr, "%c %s\n", level, line.c_str());
    else World::Post([level, line] { Log::Write(level, line); });
  };
  Parts parts;
  Modules modules;
  Rivals rivals{parts, modules, past};
  // Declared last, so it opens when all that it needs is there and is destroyed first, before the
  // parts its thread works with.
  Door door;
};

LocalGameServer::LocalGameServer(const std::filesystem::path& folder, std::string key, Clock clock, int port,
                                 const std::filesystem::path& modules)
    : inside(std::make_unique<Inside>(folder, std::move(key), clock, port,
                                      modules.empty() ? BuiltFolder() / "server/modules" : modules)) {
  // The world's clock is read directly in `now`, so nothing has to be copied for it.
  if (clock == Clock::World) return;
  GameServerLine::Instance->Leaving.Add(this,
                                        [this] { inside->CopyClock(); });  // which may have been set in this frame
  KeepTime().Forget();
}
// Defaulted here and not in the header, because unique_ptr needs the complete Inside to delete it.
LocalGameServer::~LocalGameServer() = default;

Task<> LocalGameServer::KeepTime() {
  for (;;) {
    co_await NextFrame();
    inside->CopyClock();
  }
}

int LocalGameServer::Port() const { return inside->Port(); }
