#include "platform/gameserver/local/LocalGameServers.h"

#include "engine/Storage.h"
#include "platform/gameserver/local/LocalGameServer.h"

DESCRIBE(LocalGameServers)

LocalGameServers::LocalGameServers() = default;
LocalGameServers::~LocalGameServers() = default;

GameServerAddress LocalGameServers::Start(std::string name, std::string serverKey) {
  if (auto* real = std::getenv("TUMBIX_GAME_SERVER")) return GameServerAddress::Read(real, std::move(serverKey));
  auto& server = running[name];
  if (!server) {
    auto folder = std::filesystem::path(Files::Folder()) / "gameserver" / name;
    server = std::make_unique<LocalGameServer>(folder, serverKey, LocalGameServer::Clock::Game);
  }
  return {"http", "127.0.0.1", server->Port(), serverKey};
}
