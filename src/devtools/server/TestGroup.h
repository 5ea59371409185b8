// A team and two of its players, for trials with people whom the tester doesn't know. The settings can name them by
// their ids; otherwise they are some of those with whom the test server begins.
#pragma once
#include "platform/gameserver/GameServerClient.h"

class TestGroup {
 public:
  // Both fail if the server has none.
  static Task<std::string> FindGroup(GameServerClient& client, GameServerSession session);
  static Task<GameServerClient::Ids> FindUsers(GameServerClient& client, GameServerSession session);
};
