// How to reach a game server, and what it allows. The remote value "nakamaModuleDataPair" holds one for players and one
// for testers; without it the settings do.
#pragma once
#include "platform/gameserver/GameServerClient.h"

struct NakamaModuleData {
  std::string scheme = "http";
  std::string expectedCertHash, serverKey;
  std::string host;  // in the settings "" stands for a server on this machine, which the game starts
  int port = 7350;
  bool isCloud = false;
  bool isMaintenance = true;  // players have levels only
  int leaderboardEntryLimit = 100;
  int requestPeriod = 10;  // seconds between two refreshes of the boards
  int teamCapacity = 50;

  void AfterReading() { isThere = true; }
  bool isThere = false;  // where null is sent, nothing is read

  bool IsHttps() const { return scheme == "https"; }
  GameServerAddress Address() const { return {scheme, host, port, serverKey}; }
};
using NakamaModuleDataPair = OrderedMap<std::string, NakamaModuleData>;  // "test" and "production"; one may be missing
