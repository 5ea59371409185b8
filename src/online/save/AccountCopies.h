// Each account that has ever signed in on this phone has a copy of its own there, as if it had a phone of its own. One
// of them is in use; the others are put away with all that belongs to them, and come back when their account signs in.
// So accounts never touch each other.
//
// Lives, crowns and settings, an end to ads and a tester's rights belong to the phone.
#pragma once
#include "engine/Storage.h"

class PlayerDataClass;

struct AccountCopies {
  // Whose copy is in use, also once he has signed out; "": a guest's, which the next account takes over.
  static constexpr Stored<std::string> Owner{"accountOfCopy"};
  static bool IsAnothers(const std::string& account);  // this account's own is put away, or still to come

  // In the frame in which the account's file is merged with its copy. Who signs in here for the first time begins as on
  // a new phone. Without a file he begins with what is here, less what another account has paid for. Answers whether
  // another copy is in use now.
  static bool SignIn(const std::string& account, const std::optional<PlayerDataClass>& file);

  // Something was bought since the copy's owner has signed out. It goes to who signs in next.
  static bool HasGuestsPurchases();

  // The player of the game server whose place in the rankings is the copy's. Who isn't signed in with the social
  // network is the phone's owner there. If somebody else has signed out and plays on, that place mustn't become his.
  static constexpr Stored<std::string> PlayerOnServer{"playerOnServer"};
  static bool IsAnothersPlayer(const std::string& player);
};
