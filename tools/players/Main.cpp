// Brings the players and teams of server/players.json to a game server, by the same calls that everybody's game makes.
//
//   tumbix-players                       makes the file that new game servers on players' machines begin with
//   tumbix-players ADDRESS KEY SECRET    adds them to a server that runs. Whoever knows the secret can play them.
#include <openssl/sha.h>

#include <cstdio>
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/Base64.h"
#include "engine/DateTime.h"
#include "engine/data/Folders.h"
#include "engine/storage/TemporaryFolder.h"
#include "engine/storage/Transfer.h"
#include "engine/world/World.h"
#include "platform/gameserver/local/Database.h"
#include "platform/gameserver/local/LocalGameServer.h"

using Json = nlohmann::json;
namespace fs = std::filesystem;

class Server {
 public:
  Server(std::string address, const std::string& key, std::string secret)
      : address(std::move(address)), key("Basic " + ToBase64(key + ":")), secret(std::move(secret)) {}

  struct Player {
    std::string token, id;
  };
  Player SignIn(const std::string& name) const {
    auto known = secret + "/" + name;
    unsigned char device[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(known.data()), known.size(), device);
    Json sent{{"id", ToBase64Url({reinterpret_cast<const char*>(device), sizeof device})}};
    std::string token = Ask("POST", "/v2/account/authenticate/device?create=true", key, sent)["token"];
    auto claims = token.substr(token.find('.') + 1);
    return {"Bearer " + token, Json::parse(FromBase64Url(claims.substr(0, claims.find('.'))))["uid"]};
  }
  Json Ask(const char* method, const std::string& path, const std::string& authorization, const Json& sent = {},
           int fine = 200) const {
    Transfer transfer(address + path, 30);
    transfer.AddHeader(("Authorization: " + authorization).c_str());
    transfer.Send(sent.is_null() ? "" : sent.dump());
    transfer.SetMethod(method);
    transfer.Run();
    auto& reply = transfer.reply;
    if (reply.status != 200 && reply.status != fine)
      throw std::runtime_error(path.substr(0, path.find('?')) + ": " + reply.error + reply.body);
    return Json::parse(reply.body);
  }
  std::string Call(const char* module, const Player& player, const Json& payload, int fine = 200) const {
    return Ask("POST", std::string("/v2/rpc/") + module, player.token, payload.dump(), fine).value("payload", "");
  }

 private:
  const std::string address, key, secret;
};

struct Team {
  std::string id;
  Server::Player leader;
};

static Team Found(const Server& server, const Server::Player& player, const Json& team) {
  static constexpr int taken = 409;
  auto founded = server.Call("GroupCreationWithValues", player,
                             {{"name", team["Name"]},
                              {"lang", team["Region"]},
                              {"description", team["Description"]},
                              {"avatar_url", std::to_string(team["Emblem"].get<int>())},
                              {"open", team["IsOpen"]},
                              {"metadata", {{"min_level", team["MinLevel"]}}}},
                             taken);
  if (!founded.empty()) return {Json::parse(founded)["id"], player};
  for (auto& found : Json::parse(server.Call("GroupSearching", player, team["Name"])))
    if (found["name"] == team["Name"]) return {found["id"], player};  // it was there already
  throw std::runtime_error("team not found: " + team["Name"].get<std::string>());
}

static void Settle(const Server& server) {
  std::ifstream file(BuiltFolder() / "server/players.json");
  auto world = Json::parse(file, nullptr, true, true);
  std::map<std::string, Team> teams;
  for (auto& one : world["Players"]) {
    auto player = server.SignIn(one["Name"]);
    server.Ask("PUT", "/v2/account", player.token, {{"display_name", one["Name"]}});
    static constexpr int unknown = 401;  // to the real network
    if (one.contains("Facebook"))
      server.Ask("POST", "/v2/account/link/facebook?sync=false", player.token, {{"token", one["Facebook"]}}, unknown);
    Json metadata{{"TeamAvatarIndex", 0}, {"TeamUserRole", "None"}};
    if (auto name = one.value("Team", ""); !name.empty()) {
      auto team = std::ranges::find(world["Teams"], name, [](const Json& t) { return t["Name"].get<std::string>(); });
      if (team == world["Teams"].end()) throw std::runtime_error("there is no team " + name);
      bool isLeader = !teams.contains(name);
      if (isLeader) teams[name] = Found(server, player, *team);
      auto& [id, leader] = teams[name];
      static constexpr int full = 400;  // when everybody is in already
      server.Ask("POST", "/v2/group/" + id + "/join", player.token, {}, full);
      server.Ask("POST", "/v2/group/" + id + "/add?user_ids=" + player.id, leader.token, {}, full);
      metadata = {{"TeamId", id},
                  {"TeamName", name},
                  {"TeamAvatarIndex", (*team)["Emblem"]},
                  {"TeamUserRole", isLeader ? "SuperAdmin" : "Member"}};
    }
    server.Call("rpc_write_record", player,
                {{"leaderboardId", one["Region"]},
                 {"score", one["Level"]},
                 {"subScore", one["Stars"]},
                 {"metadata", metadata}});
  }
  for (auto& [name, team] : teams) server.Call("GroupUpdateScore", team.leader, team.id);
}

static void MakeFile() {
  auto made = BuiltFolder() / "players.db";
  fs::remove(made);  // or the server would begin with it
  TemporaryFolder folder, data;
  World world(data.path);
  DeviceClock::Set(DateTime(2025, 1, 1, 0, 0, 0, DateTime::Kind::Utc));  // whenever somebody plays, it was before
  {
    LocalGameServer server(folder.path, "key", LocalGameServer::Clock::Game);
    Settle(Server(Format("http://127.0.0.1:{0}", server.Port()), "key", "everybody's"));
  }
  auto file = fs::path(folder.path) / "server.db";
  {
    gameserver::Database database(file, {});
    database.Do("DELETE FROM secret");  // each server has its own
    for (auto* sql : {"DELETE FROM notification", "VACUUM"}) database.Do(sql);
  }
  fs::copy_file(file, made.string() + "-new", fs::copy_options::overwrite_existing);
  fs::rename(made.string() + "-new", made);
}

int main(int count, char** words) {
  try {
    if (count == 1) MakeFile();
    else if (count == 4) Settle(Server(words[1], words[2], words[3]));
    else return 2;
    return 0;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
    return 1;
  }
}
