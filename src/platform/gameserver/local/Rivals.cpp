/*
 * Lets chosen players win stages in the champions league without anybody playing them. Choose or
 * Come sets up the table `rival`, whose existence tells that they are there. LiveOn then goes
 * through the rounds that others take part in and has Race compare the wins due by now with those
 * counted in `rival_wins`. The difference is written through a module, like a player's own record,
 * with `past` set to the moment of the last win.
 */
#include "platform/gameserver/local/Rivals.h"

#include "engine/Log.h"
#include "engine/Time.h"

namespace gameserver {

void Rivals::Choose(Database& database) {
  // Fails if the table exists, so this can run only once for each database.
  database.Do(R"(CREATE TABLE rival AS SELECT id, username, display_name FROM users WHERE id IN
    (SELECT owner_id FROM leaderboard_record WHERE leaderboard_id = 'CHAMPIONS_LEAGUE'))");
  database.Do("CREATE TABLE rival_wins (id TEXT, round INTEGER, wins INTEGER, PRIMARY KEY (id, round))");
}

static bool AreThere(Database& database) {
  // Asks `main` by name, as an attached database has a table `rival` of its own.
  return !database.Ask("SELECT 1 FROM main.sqlite_master WHERE name = 'rival'").empty();
}

// Whoever is there already is known by his device.
void Rivals::Come(const std::filesystem::path& beginning) try {
  auto& database = parts.database;
  if (AreThere(database) || !std::filesystem::exists(beginning)) return;
  database.Do("ATTACH $1 AS new", {beginning.string()});
  {
    Database::Change change(database);
    // `coming` pairs each new id with the one to use here. If a device belongs to A in the new
    // file and to B here, the pair is A and B, and A's record is entered for B. OR IGNORE keeps
    // what is already here.
    for (auto* sql :
         {R"(CREATE TEMP TABLE coming AS SELECT device.user_id AS new_id, coalesce(known.user_id, device.user_id) AS id
              FROM new.user_device device LEFT JOIN main.user_device known ON known.id = device.id
              WHERE device.user_id IN (SELECT id FROM new.rival))",
          "INSERT OR IGNORE INTO main.users SELECT * FROM new.users WHERE id IN (SELECT id FROM coming)",
          "INSERT OR IGNORE INTO main.user_device SELECT * FROM new.user_device WHERE user_id IN (SELECT id FROM "
          "coming)",
          R"(INSERT OR IGNORE INTO main.leaderboard_record SELECT leaderboard_id, coming.id, username, score, subscore,
              num_score, max_num_score, metadata, create_time, update_time, expiry_time
              FROM new.leaderboard_record JOIN coming ON new_id = owner_id WHERE leaderboard_id = 'CHAMPIONS_LEAGUE')"})
      database.Do(sql);
    // Needs the records copied above. Names without a database mean `main` before an attached one.
    Choose(database);
    change.Finish();
  }
  // Stands after the block, since SQLite won't detach a database that an open transaction uses.
  database.Do("DETACH new");
} catch (const std::exception& error) {
  parts.log('W', Format("Nobody else comes to the champions league: {0}", error.what()));
}

void Rivals::LiveOn() {
  constexpr int pause = 60;
  auto now = parts.now();
  // At most once a minute, but at once if the clock was set back. As `last` is set before the
  // work, a failure waits a minute, too.
  if (now >= last && now < last + pause) return;
  last = now;
  try {
    if (!AreThere(parts.database)) return;
    auto rounds = parts.database.Ask(R"(SELECT DISTINCT expiry_time AS ends FROM leaderboard_record
      WHERE leaderboard_id = 'CHAMPIONS_LEAGUE_ROUND' AND owner_id NOT IN (SELECT id FROM rival) ORDER BY ends)");
    auto rivals = parts.database.Ask("SELECT * FROM rival ORDER BY display_name");
    for (auto& round : rounds)
      for (auto& rival : rivals) Race(rival, round["ends"]);
  } catch (const std::exception& error) {
    parts.log('W', Format("Nobody else plays in the champions league: {0}", error.what()));
  }
  // Reached after a failure as well, or the clock would stay at the last win.
  past = 0;
}

// The same on every machine.
std::vector<std::int64_t> Rivals::WinsOf(const std::string& name, std::int64_t roundEnd) {
  constexpr int week = 7 * 24 * 3600, mostWins = 10;
  // Name and round are the whole seed. Another order or number of draws would change the wins of
  // rounds under way, which no longer fit those counted.
  Dice dice(HashOf(Format("{0} {1}", name, roundEnd)));
  bool takesPart = dice.Range(0, 5) < 2;
  std::vector<std::int64_t> moments(std::size_t(takesPart ? dice.Range(1, mostWins + 1) : 0));
  for (auto& moment : moments) moment = roundEnd - dice.Range(1, week);
  std::ranges::sort(moments);
  return moments;
}

// With moments 100, 200 and 300 and `last` at 250, two wins are due. If one was counted and the
// stage is 7, the module gets a score of 8 at the moment 200, and 2 is stored.
void Rivals::Race(const Json& rival, std::int64_t roundEnd) {
  auto wins = WinsOf(rival["display_name"], roundEnd);
  std::erase_if(wins, [&](auto moment) { return moment > last; });
  const std::vector<Json> which{rival["id"], roundEnd};
  auto known = parts.database.Ask("SELECT wins FROM rival_wins WHERE id = $1 AND round = $2", which);
  auto before = known.empty() ? std::size_t() : known[0]["wins"].get<std::size_t>();
  if (wins.size() <= before) return;
  int stage = parts.database.Ask(
      "SELECT score FROM leaderboard_record WHERE leaderboard_id = 'CHAMPIONS_LEAGUE' AND owner_id = $1",
      {rival["id"]})[0]["score"];
  past = wins.back();
  modules.Call("rpc_write_record_cl", {rival["id"], rival["username"]},
               Json{{"score", stage + int(wins.size() - before)}}.dump());
  // Only after the call: if that throws, the wins stay uncounted and the next round of LiveOn
  // tries again.
  parts.database.Do("INSERT OR REPLACE INTO rival_wins VALUES ($1, $2, $3)", {which[0], which[1], wins.size()});
}

}  // namespace gameserver
