// Brings the player's name to those who show it. Names belong to the account: the game server judges and keeps them.
#pragma once
#include "engine/Task.h"

class NewName {
 public:
  static Task<bool> Send(std::string name);  // false if it is refused or can't be sent
  static Task<> TellOthers();                // the first one: from now on the player has a place in the rankings

  // --- changing it, which a player may do once, on whichever device
  static Task<bool> CanBeChanged();            // asks the server; fails if that doesn't answer
  static Task<bool> Change(std::string name);  // as Send
};
