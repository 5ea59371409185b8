// Leaderboards. Only modules write to them; highest first, and each record replaces the one before. Some begin anew
// from time to time; what was there then stays as it was.
#pragma once
#include "platform/gameserver/local/Accounts.h"

namespace gameserver {

class Boards {
 public:
  Boards(Database& database, const Accounts::Clock& now);

  // If it isn't there. `schedule` is when it begins anew, in UTC: minute, hour, day, month and day of the week, each a
  // number or a star. "0 16 * * 1" is each Monday at four. "": never.
  void Create(const std::string& board, const std::string& schedule);
  Json Get(const Json& ids);
  Json Write(const std::string& board, const std::string& owner, const Json& name, std::int64_t score,
             std::int64_t subscore, const Json& metadata);  // null keeps the old name or metadata
  void Delete(const std::string& board, const std::string& owner);

  // `expiry` is when the round ends that is wanted, 0 the one that runs.
  Json Top(const std::string& board, std::int64_t expiry, Page& page);
  Json Of(const Json& owners, const std::string& board, std::int64_t expiry);
  Json Around(const std::string& owner, const std::string& board, std::int64_t expiry, int limit);
  void Need(const std::string& board);  // refuses one that isn't there

 private:
  Json Find(const std::string& condition, const std::string& board, std::int64_t expiry, const std::vector<Json>& more);
  std::int64_t NextReset(const std::string& board);  // 0: there is none

  Database& database;
  const Accounts::Clock& now;
  struct Schedule {
    std::string text;
    std::int64_t from = 0, next = 0;  // what was found last, and from when on it holds
  };
  std::map<std::string, Schedule> known;  // modules create theirs at each call
};

}  // namespace gameserver
