// Groups and who is in them, in which state: 0 superadmin, 1 admin, 2 member, 3 asks to join, 4 banned.
#pragma once
#include "platform/gameserver/local/Channels.h"

namespace gameserver {

class Groups {
 public:
  enum State { Superadmin, Admin, Member, Asking, Banned };
  enum class Act { Add, Kick, Ban, Promote, Demote };

  Groups(Database& database, const Accounts::Clock& now, Accounts& accounts, Channels& channels);

  Json List(std::string name, Page& page);  // "reds%": that begin so, in any letter case
  Json Get(const Json& ids);
  Json MembersOf(const std::string& group, std::optional<int> state, Page& page);  // {user, state}, lowest first
  Json GroupsOf(const std::string& user, std::optional<int> state, Page& page);    // {group, state}, lowest first
  std::optional<int> StateOf(const std::string& user, const std::string& group);

  // `values` are columns; what is missing or empty stays as it was.
  Json Create(const std::string& user, Json values);
  void Change(const std::string& group, const std::optional<std::string>& by, const Json& values);
  void Delete(const std::string& group);

  void Join(const Player& player, const std::string& group);
  void Leave(const Player& player, const std::string& group);
  // Whoever may not do it to somebody leaves him as he is. Without `by` it is the server itself, which may.
  void Do(Act act, const std::string& group, const Json& users, const std::optional<std::string>& by);

 private:
  Json Find(const std::string& group);
  void Set(const std::string& user, const std::string& group, std::optional<int> state);  // none: he is out
  void DoTo(Act act, const Json& group, const Player& player, int byState, const std::string& by);
  void NeedPlace(const Json& group, std::size_t count);
  bool IsLastSuperadmin(const std::string& user, const std::string& group);

  Database& database;
  const Accounts::Clock& now;
  Accounts& accounts;
  Channels& channels;
};

}  // namespace gameserver
