// The files that the game downloads after each fetch of remote configuration. Whatever goes wrong is logged, and what
// was in use stays.
#pragma once
#include "engine/Event.h"
#include "engine/Task.h"

Task<> InitializeGameEconomyFromRemoteAsync();
Task<> InitializeLifeShopFromRemoteAsync();  // after it, for its prices belong to the economy in use

// Gives the champions league its levels: new ones, else those that were downloaded last.
Task<> InitializeChampionsLeagueFromRemoteAsync();
struct ChampionsLeagueFile {
  // The league takes the file's text and name, and says whether it can use them. Nothing is fetched while there is
  // none.
  static inline Event<bool(std::string json, std::string name)> Loaded;
};
