// What is stored for players: JSON objects, each named by collection, key and owner.
#pragma once
#include "platform/gameserver/local/Accounts.h"

namespace gameserver {

class Objects {
 public:
  Objects(Database& database, const Accounts::Clock& now);

  // Lists of {collection, key, user_id}, for writing also {value, version, permission_read, permission_write}, where
  // `value` is text. Players reach what its permissions say, and write their own only; without one it is the server.
  Json Read(const Json& wanted, const std::optional<Player>& by);
  Json Write(const Json& written, const std::optional<Player>& by);
  void Delete(const Json& unwanted, const std::optional<Player>& by);

 private:
  Json Find(const Json& named, const std::string& owner);

  Database& database;
  const Accounts::Clock& now;
};

}  // namespace gameserver
