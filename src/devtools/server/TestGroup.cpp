/*
 * Finds a group and at least two users for trials, from the settings if they name them and
 * otherwise from the server; each search throws rather than return too little.
 */
#include "devtools/server/TestGroup.h"

#include "engine/Content.h"

struct TestGroupSettings {
  std::string GroupId;
  std::vector<std::string> UserIds;
  std::string SeededTeam;
};
DESCRIBE(TestGroupSettings, GroupId, UserIds, SeededTeam)

static const Table<TestGroupSettings> settings{"settings.json", "testGroup"};

Task<std::string> TestGroup::FindGroup(GameServerClient& client, GameServerSession session) {
  if (!settings->GroupId.empty()) co_return settings->GroupId;
  auto found = co_await client.ListGroupsAsync(session, settings->SeededTeam, 1);
  if (found.empty()) throw std::runtime_error("There is no test group on this server.");
  co_return found[0].Id;
}
Task<GameServerClient::Ids> TestGroup::FindUsers(GameServerClient& client, GameServerSession session) {
  constexpr std::size_t wanted = 2;
  // A copy, so clearing it below leaves the settings alone.
  auto ids = settings->UserIds;
  if (ids.size() < wanted) {
    auto group = co_await FindGroup(client, session);
    // A single id from the settings is dropped, not topped up: the group's list might hold the
    // same player, and the two would be one.
    ids.clear();
    auto members = co_await client.ListGroupUsersAsync(session, group, std::nullopt, wanted);
    for (auto& member : members) ids.push_back(member.User.Id);
  }
  if (ids.size() < wanted) throw std::runtime_error("There are no test users on this server.");
  co_return ids;
}
