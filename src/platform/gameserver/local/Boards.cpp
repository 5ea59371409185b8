/*
 * Keeps leaderboards and their records in two tables and ranks the records whenever they are read.
 * A round is known by the second at which it ends: NextReset finds it for the running round, and
 * Write and Delete use it as expiry_time. Once it has passed, new records get another key and the
 * old rows stay untouched. Schedules live only in memory, so Create has to come before whatever
 * needs the running round of a board with a schedule.
 */
#include "platform/gameserver/local/Boards.h"

#include <ctime>
#include <iterator>
#include <sstream>

namespace gameserver {

Boards::Boards(Database& database, const Accounts::Clock& now) : database(database), now(now) {
  database.Do("CREATE TABLE IF NOT EXISTS leaderboard (id TEXT PRIMARY KEY, create_time INTEGER)");
  // Modules read and change this table.
  database.Do(R"(CREATE TABLE IF NOT EXISTS leaderboard_record (leaderboard_id TEXT, owner_id TEXT, username TEXT,
    score INTEGER, subscore INTEGER, num_score INTEGER DEFAULT 1, max_num_score INTEGER DEFAULT 1000000,
    metadata TEXT DEFAULT '{}', create_time INTEGER, update_time INTEGER, expiry_time INTEGER DEFAULT 0,
    PRIMARY KEY (leaderboard_id, expiry_time, owner_id)))");
}

void Boards::Create(const std::string& board, const std::string& schedule) {
  // Only the first call for a board gets to the database; later ones, even with another schedule,
  // change nothing.
  if (known.try_emplace(board, Schedule{schedule}).second)
    database.Do("INSERT OR IGNORE INTO leaderboard VALUES ($1, $2)", {board, now()});
}

// Tries minute after minute, from the one after `after`, until all five parts fit. From 0, a
// Thursday, "0 16 * * 1" gives 403200, Monday the 5th at 16:00. Sunday is 0. A schedule that
// doesn't have exactly five words fits nowhere and throws.
static std::int64_t NextMinute(const std::string& schedule, std::int64_t after) {
  std::istringstream words(schedule);
  const std::vector<std::string> wanted(std::istream_iterator<std::string>(words), {});
  constexpr int minutesInYear = 366 * 24 * 60;
  for (std::int64_t minute = after / 60 + 1; minute < after / 60 + minutesInYear; ++minute) {
    std::time_t time = minute * 60;
    std::tm date{};
    gmtime_r(&time, &date);
    const std::array parts{date.tm_min, date.tm_hour, date.tm_mday, date.tm_mon + 1, date.tm_wday};
    if (std::ranges::equal(wanted, parts,
                           [](auto& word, int part) { return word == "*" || word == std::to_string(part); }))
      return time;
  }
  throw std::runtime_error("no board begins anew at \"" + schedule + "\"");
}
std::int64_t Boards::NextReset(const std::string& board) {
  auto found = known.find(board);
  if (found == known.end() || found->second.text.empty()) return 0;
  auto& schedule = found->second;
  auto time = now();
  // NextMinute may take half a million steps, so its result is kept while the clock is at `from`
  // or later and before `next`. A clock set back before `from` makes it search again.
  if (time < schedule.from || time >= schedule.next) {
    schedule.from = time;
    schedule.next = NextMinute(schedule.text, time);
  }
  return schedule.next;
}

Json Boards::Get(const Json& ids) {
  auto boards = database.Ask("SELECT * FROM leaderboard WHERE id IN (SELECT value FROM json_each($1))", {ids});
  for (auto& board : boards) {
    board.update({{"authoritative", true}, {"sort_order", "1"}, {"operator", "set"}, {"metadata", Json::object()}});
    if (auto reset = NextReset(board["id"])) board["next_reset"] = reset;
  }
  return boards;
}
void Boards::Need(const std::string& board) {
  if (Get(Json::array({board})).empty()) throw Refusal(Refusal::NotFound, "Leaderboard not found.");
}

Json Boards::Write(const std::string& board, const std::string& owner, const Json& name, std::int64_t score,
                   std::int64_t subscore, const Json& metadata) {
  Need(board);
  // The key has the round's end in it, so a conflict means that the owner already has a record in
  // this round. The same score and subscore leave that row wholly as it was, with its name,
  // metadata and num_score.
  database.Do(R"(INSERT INTO leaderboard_record (leaderboard_id, owner_id, username, score, subscore, metadata,
      create_time, update_time, expiry_time) VALUES ($1, $2, $3, $4, $5, coalesce($6, '{}'), $7, $7, $8)
    ON CONFLICT DO UPDATE SET username = coalesce($3, username), score = $4, subscore = $5,
      metadata = coalesce($6, metadata), num_score = num_score + 1, update_time = $7
    WHERE score != $4 OR subscore != $5)",
              {board, owner, name, score, subscore, metadata, now(), NextReset(board)});
  return Of(Json::array({owner}), board, 0)[0];
}
void Boards::Delete(const std::string& board, const std::string& owner) {
  Need(board);
  database.Do("DELETE FROM leaderboard_record WHERE leaderboard_id = $1 AND owner_id = $2 AND expiry_time = $3",
              {board, owner, NextReset(board)});
}

// `condition` becomes part of the SQL, so it must be fixed text; values go into `more`, which
// counts from $3. Ranks are given in the inner query, before the condition filters, so a single
// owner's row still has his place among all. Of equal scores the one updated earlier is ahead.
Json Boards::Find(const std::string& condition, const std::string& board, std::int64_t expiry,
                  const std::vector<Json>& more) {
  std::vector<Json> values{board, expiry ? expiry : NextReset(board)};
  values.insert(values.end(), more.begin(), more.end());
  auto rows =
      database.Ask(R"(SELECT * FROM (SELECT *, row_number() OVER (ORDER BY score DESC, subscore DESC, update_time,
    rowid) AS rank FROM leaderboard_record WHERE leaderboard_id = $1 AND expiry_time = $2) WHERE )" +
                       condition,
                   values);
  for (auto& row : rows) {
    row["metadata"] = Parse(row["metadata"].get<std::string>());
    if (row["expiry_time"] == 0) row.erase("expiry_time");
  }
  return rows;
}

Json Boards::Top(const std::string& board, std::int64_t expiry, Page& page) {
  // One row above the limit shows page.Cut whether more follow.
  auto rows = Find("rank > $3 ORDER BY rank LIMIT $4", board, expiry, {page.Begin(), page.limit + 1});
  page.Cut(rows);
  return rows;
}
Json Boards::Of(const Json& owners, const std::string& board, std::int64_t expiry) {
  auto rows = Find("owner_id IN (SELECT value FROM json_each($3)) ORDER BY rank", board, expiry, {owners});
  if (expiry && expiry <= now())
    for (auto& row : rows) row["rank"] = 0;  // nobody has one in a round that is over
  return rows;
}
Json Boards::Around(const std::string& owner, const std::string& board, std::int64_t expiry, int limit) {
  auto own = Of(Json::array({owner}), board, expiry);
  if (own.empty()) return own;
  int count =
      database.Ask("SELECT count(*) AS n FROM leaderboard_record WHERE leaderboard_id = $1 AND expiry_time = $2",
                   {board, expiry ? expiry : NextReset(board)})[0]["n"];
  // Puts the owner in the middle, but moves the window to stay within the ranks. With limit 5,
  // rank 10 of 11 gives min(8, 7), so ranks 7 to 11; rank 1 gives -1, raised to 1.
  int first = std::max(1, std::min(own[0]["rank"].get<int>() - (limit - 1) / 2, count - limit + 1));
  return Find("rank >= $3 ORDER BY rank LIMIT $4", board, expiry, {first, limit});
}

}  // namespace gameserver
