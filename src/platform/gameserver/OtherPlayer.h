// Another player of a game server, who acts by the same calls as everybody's game. Each call waits for its answer: for
// threads of their own, and for programs without a game.
//
//   OtherPlayer ben(address, "everybody's", "Ben");
//   ben.Ask("POST", "/v2/group/" + team + "/join");
#pragma once
#include <nlohmann/json.hpp>

#include "platform/gameserver/GameServerClient.h"

class OtherPlayer {
 public:
  using Json = nlohmann::json;

  // Signs in; a new account has the name. Whoever knows the secret can play him. All of this fails if the server can't
  // be reached or says no.
  OtherPlayer(GameServerAddress address, const std::string& secret, const std::string& name);
  const std::string& Id() const { return id; }

  Json Ask(const char* method, const std::string& path, const Json& sent = {}, int fine = 200) const;
  std::string Call(const char* module, const Json& payload, int fine = 200) const;  // its answer, "" for a `fine` no
  void Say(const std::string& group, const std::string& json) const;                // in a group's channel

 private:
  Json Send(const char* method, const std::string& path, const std::string& authorization, const Json& sent,
            int fine) const;
  GameServerAddress address;
  std::string token, id;
};
