/*
 * Gives out the address of a game server by its name: the one from the environment if that is set,
 * else one on this machine, started when first asked for.
 */
#include "platform/gameserver/local/LocalGameServers.h"

#include "engine/Base64.h"
#include "engine/RandomBytes.h"
#include "engine/Storage.h"
#include "platform/gameserver/local/LocalGameServer.h"

DESCRIBE(LocalGameServers)

LocalGameServers::LocalGameServers() = default;
LocalGameServers::~LocalGameServers() = default;

GameServerAddress LocalGameServers::Start(std::string name, std::string serverKey) {
  if (auto* real = std::getenv("TUMBIX_GAME_SERVER")) return GameServerAddress::Read(real, std::move(serverKey));
  static const auto ownKey = ToBase64Url(RandomBytes(16));  // others on this machine can find the port
  // A new name gets an empty pointer, which is filled below; later calls find the same server and
  // port.
  auto& server = running[name];
  if (!server) {
    auto folder = std::filesystem::path(Files::Folder()) / "gameserver" / name;
    server = std::make_unique<LocalGameServer>(folder, ownKey, LocalGameServer::Clock::Game);
  }
  return {"http", "127.0.0.1", server->Port(), ownKey};
}
