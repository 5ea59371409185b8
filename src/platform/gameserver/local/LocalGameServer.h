// A game server on this machine, for games whose settings name no other. It answers like a real one, over HTTP and
// WebSocket, and runs the same modules (server/modules/).
//
//   LocalGameServer server(folder, "defaultkey", LocalGameServer::Clock::Game);
//   connect("http", "127.0.0.1", server.Port(), "defaultkey");
//
// It has begun when the constructor returns and ends with the object. Several can run beside each other, each in a
// folder of its own. Whatever it has answered is stored, even if the process is killed at once. A new one begins with
// a world of players and teams, and so does one whose file is damaged: tokens of the old one are then refused (401).
// Facebook knows the token "ann" as the user ann, "ann+bob+eve" names her friends too, "bad" is refused.
// GameServerLine.h has what can go wrong on the way to this or any other server.
#pragma once
#include <filesystem>
#include <memory>

#include "engine/Task.h"

class LocalGameServer : public Entity {
 public:
  enum class Clock {
    Game,   // as the device shows it in the game, journeys included
    World,  // for a server without a game
  };
  // `key` is what signing in needs. Port 0 takes a free one. Fails if the port or the folder can't be used. `modules`
  // is the folder of the server's rules, the game's own if it is empty.
  LocalGameServer(const std::filesystem::path& folder, std::string key, Clock clock, int port = 0,
                  const std::filesystem::path& modules = {});
  ~LocalGameServer() override;
  int Port() const;

 private:
  Task<> KeepTime();

  class Inside;
  std::unique_ptr<Inside> inside;
};
