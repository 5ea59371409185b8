// Brings the players and teams of server/players.json to a game server, by the same calls that everybody's game makes.
//
//   tumbix-players                       makes the file that new game servers on players' machines begin with
//   tumbix-players ADDRESS KEY SECRET    adds them to a server that runs. Whoever knows the secret can play them.
#include <cstdio>
#include <fstream>
#include <map>

#include "engine/DateTime.h"
#include "engine/data/Folders.h"
#include "engine/storage/TemporaryFolder.h"
#include "engine/world/World.h"
#include "platform/gameserver/OtherPlayer.h"
#include "platform/gameserver/local/LocalGameServer.h"
#include "platform/gameserver/local/Rivals.h"

using Json = nlohmann::json;
namespace fs = std::filesystem;

struct Team {
  std::string id;
  std::optional<OtherPlayer> leader;
};

static Team Found(const OtherPlayer& player, const Json& team) {
  static constexpr int taken = 409;
  auto founded = player.Call("GroupCreationWithValues",
                             {{"name", team["Name"]},
                              {"lang", team["Region"]},
                              {"description", team["Description"]},
                              {"avatar_url", std::to_string(team["Emblem"].get<int>())},
                              {"open", team["IsOpen"]},
                              {"metadata", {{"min_level", team["MinLevel"]}}}},
                             taken);
  if (!founded.empty()) return {Json::parse(founded)["id"], player};
  for (auto& found : Json::parse(player.Call("GroupSearching", team["Name"])))
    if (found["name"] == team["Name"]) return {found["id"], player};  // it was there already
  throw std::runtime_error("team not found: " + team["Name"].get<std::string>());
}

static void Settle(const std::string& url, const std::string& key, const std::string& secret) {
  auto address = GameServerAddress::Read(url, key);
  std::ifstream file(BuiltFolder() / "server/players.json");
  auto world = Json::parse(file, nullptr, true, true);
  std::map<std::string, Team> teams;
  for (auto& one : world["Players"]) {
    OtherPlayer player(address, secret, one["Name"]);
    static constexpr int unknown = 401;  // to the real network
    if (one.contains("Facebook"))
      player.Ask("POST", "/v2/account/link/facebook?sync=false", {{"token", one["Facebook"]}}, unknown);
    if (auto name = one.value("Team", ""); !name.empty()) {
      auto team = std::ranges::find(world["Teams"], name, [](const Json& t) { return t["Name"].get<std::string>(); });
      if (team == world["Teams"].end()) throw std::runtime_error("there is no team " + name);
      if (!teams.contains(name)) teams[name] = Found(player, *team);
      auto& [id, leader] = teams[name];
      static constexpr int full = 400;  // when everybody is in already
      player.Ask("POST", "/v2/group/" + id + "/join", {}, full);
      leader->Ask("POST", "/v2/group/" + id + "/add?user_ids=" + player.Id(), {}, full);
    }
    if (one.contains("Stars"))
      player.Call(
          "rpc_write_record",
          {{"leaderboardId", one.value("Board", one["Region"])}, {"score", one["Level"]}, {"subScore", one["Stars"]}});
    if (int stage = one.value("Stage", 0)) player.Call("rpc_write_record_cl", {{"score", stage}});
  }
  for (auto& [name, team] : teams) team.leader->Call("GroupUpdateScore", team.id);
}

static void MakeFile() {
  auto made = BuiltFolder() / "players.db";
  fs::remove(made);  // or the server would begin with it
  TemporaryFolder folder, data;
  World world(data.path);
  DeviceClock::Set(DateTime(2025, 1, 1, 0, 0, 0, DateTime::Kind::Utc));  // whenever somebody plays, it was before
  {
    LocalGameServer server(folder.path, "key", LocalGameServer::Clock::Game);
    Settle(Format("http://127.0.0.1:{0}", server.Port()), "key", "everybody's");
  }
  auto file = fs::path(folder.path) / "server.db";
  {
    gameserver::Database database(file, {});
    database.Do("DELETE FROM secret");  // each server has its own
    gameserver::Rivals::Choose(database);
    for (auto* sql : {"DELETE FROM notification", "VACUUM"}) database.Do(sql);
  }
  fs::copy_file(file, made.string() + "-new", fs::copy_options::overwrite_existing);
  fs::rename(made.string() + "-new", made);
}

int main(int count, char** words) {
  try {
    if (count == 1) MakeFile();
    else if (count == 4) Settle(words[1], words[2], words[3]);
    else return 2;
    return 0;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
  }
}
