// Leaderboards. Only modules write to them; highest first, and each record replaces the one before.
#pragma once
#include "platform/gameserver/local/Accounts.h"

namespace gameserver {

class Boards {
 public:
  Boards(Database& database, const Accounts::Clock& now);

  void Create(const std::string& board);  // if it isn't there
  Json Get(const Json& ids);
  Json Write(const std::string& board, const std::string& owner, const Json& name, std::int64_t score,
             std::int64_t subscore, const Json& metadata);  // null keeps the old name or metadata
  void Delete(const std::string& board, const std::string& owner);

  // `expiry` is when the round has ended that is wanted. No board has rounds yet: they are 0 everywhere.
  Json Top(const std::string& board, std::int64_t expiry, Page& page);
  Json Of(const Json& owners, const std::string& board, std::int64_t expiry);
  Json Around(const std::string& owner, const std::string& board, std::int64_t expiry, int limit);
  void Need(const std::string& board);  // refuses one that isn't there

 private:
  Json Find(const std::string& condition, const std::string& board, std::int64_t expiry, const std::vector<Json>& more);

  Database& database;
  const Accounts::Clock& now;
  std::set<std::string> known;  // modules create theirs at each call
};

}  // namespace gameserver
