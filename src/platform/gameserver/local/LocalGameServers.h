// The game servers that the game starts by itself, each with data of its own, for as long as it runs.
#pragma once
#include "engine/Service.h"
#include "platform/gameserver/GameServerClient.h"

class LocalGameServer;

class LocalGameServers : public Entity {
 public:
  static inline Service<LocalGameServers> Instance;
  LocalGameServers();
  ~LocalGameServers() override;
  GameServerAddress Start(std::string name, std::string serverKey);  // or the one that runs already

 private:
  OrderedMap<std::string, std::unique_ptr<LocalGameServer>> running;
};
