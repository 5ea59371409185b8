// The game servers that the game starts by itself, each with data of its own, for as long as it runs.
//
// Tests and journeys can play on a real one instead: TUMBIX_GAME_SERVER=http://127.0.0.1:7350 in the environment. Such
// a server has the world's clock and remembers earlier runs.
#pragma once
#include "engine/Service.h"
#include "platform/gameserver/GameServerClient.h"

class LocalGameServer;

class LocalGameServers : public Entity {
 public:
  static inline Service<LocalGameServers> Instance;
  LocalGameServers();
  ~LocalGameServers() override;
  GameServerAddress Start(std::string name, std::string serverKey);  // unless it runs. Only a real one needs the key
  bool IsInUse() const { return !running.IsEmpty(); }                // no real one

 private:
  OrderedMap<std::string, std::unique_ptr<LocalGameServer>> running;
};
