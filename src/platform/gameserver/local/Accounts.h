// Who plays: accounts, the ways to sign in, tokens, and friends from Facebook.
#pragma once
#include "engine/Function.h"
#include "platform/gameserver/local/Database.h"

namespace gameserver {

struct Player {  // whom a token names
  std::string id, username;
};

class Accounts {
 public:
  using Clock = Function<std::int64_t()>;  // seconds since 1970
  Accounts(Database& database, const Clock& now);

  struct Wish {  // what stands in the address when somebody signs in
    bool isCreated = true, takesFriends = true;
    std::string username;  // "": a random one
  };
  // Each answers with a session. `sent` has the ways' own members, and "vars" for the token.
  Json SignInWithDevice(const Json& sent, const Wish& wish);
  Json SignInWithFacebook(const Json& sent, const Wish& wish);
  Json SignInWithEmail(const Json& sent, const Wish& wish);
  Json Refresh(const Json& sent);
  std::optional<Player> Find(std::string_view token) const;  // none if it is forged or too old, or he is gone

  Json Account(const Player& player);
  void Update(const Player& player, const Json& sent);
  void Delete(const Player& player);  // with all that is kept of him
  void LinkFacebook(const Player& player, const Json& sent, bool takesFriends);
  Json Users(const Json& ids);  // in any order, unknown ones missing
  Json Friends(const Player& player, Page& page);

  std::multiset<std::string> online;  // users, once for each open socket

 private:
  struct Profile {
    std::string name;
    std::vector<std::string> friends;
  };
  static Profile AskFacebook(const Json& sent);
  std::string Create(const Wish& wish);
  Json Session(const std::string& user, const Json& sent, bool isNew);
  std::string Sign(const Json& claims, const char* purpose) const;
  Json Read(std::string_view token, const char* purpose) const;  // null if it isn't good
  void KeepProfile(const std::string& user, const Profile& profile, bool takesFriends);

  Database& database;
  const Clock& now;
  std::string secret;  // with which tokens are signed
};

// What is sent as a text; "" if it isn't there.
std::string TextOf(const Json& sent, const char* name);

}  // namespace gameserver
