#include "platform/gameserver/local/LocalGameServers.h"

#include "engine/Storage.h"
#include "platform/gameserver/local/LocalGameServer.h"

DESCRIBE(LocalGameServers)

LocalGameServers::LocalGameServers() = default;
LocalGameServers::~LocalGameServers() = default;

// "http://127.0.0.1:7350"
static GameServerAddress Read(const std::string& url, std::string serverKey) {
  auto host = url.find("://"), port = url.rfind(':');
  if (host == url.npos || port == host)
    throw std::runtime_error("TUMBIX_GAME_SERVER is no address with a port: " + url);
  return {url.substr(0, host), url.substr(host + 3, port - host - 3), std::stoi(url.substr(port + 1)), serverKey};
}

GameServerAddress LocalGameServers::Start(std::string name, std::string serverKey) {
  if (auto* real = std::getenv("TUMBIX_GAME_SERVER")) return Read(real, std::move(serverKey));
  auto& server = running[name];
  if (!server) {
    auto folder = std::filesystem::path(Files::Folder()) / "gameserver" / name;
    server = std::make_unique<LocalGameServer>(folder, serverKey, LocalGameServer::Clock::Game);
  }
  return {"http", "127.0.0.1", server->Port(), serverKey};
}
