/*
 * Keeps a JSON counter on a local game server and changes it from several overlapping tasks, to
 * see that no change is lost. A change gets the text that is stored now and returns the one to
 * store instead. The steps build on each other: one session and one stored value last through the
 * whole test.
 */
#include <nlohmann/json.hpp>

#include "../platform/gameserver/Awaited.h"
#include "online/backend/ServerValue.h"
#include "platform/gameserver/local/LocalGameServers.h"

using Json = nlohmann::json;

// No text yet counts as zero cheers, so the first change stores {"cheers":1} and the sixth
// {"cheers":6}.
static ServerText WithOneMore(const ServerText& there) {
  auto value = there ? Json::parse(*there) : Json{{"cheers", 0}};
  value["cheers"] = value["cheers"].get<int>() + 1;
  return value.dump();
}

TEST(ServerValue, LosesNoChangeHoweverManyMakeOne) {
  TestWorld world;
  HttpGameServerClient client(LocalGameServers::Instance->Start("production", "defaultkey"));
  auto session = Awaited(world, client.AuthenticateDeviceAsync("phone-of-somebody", true));
  ServerValue value(client, "things", "cheers");
  auto change = [&](ServerText (*next)(const ServerText&)) { return value.Change(session, next); };
  auto there = [&] { return Awaited(world, value.Read(session)).Text; };

  std::vector<Task<bool>> devices;
  for (int i = 0; i < 6; ++i) devices.push_back(change(WithOneMore));
  for (auto& one : devices) EXPECT_TRUE(Awaited(world, one));
  EXPECT_EQ(Json::parse(there().value())["cheers"], 6);

  EXPECT_FALSE(Awaited(world, change([](const ServerText& same) { return same; })));
  ApiStorageObject other;
  other.Collection = "things";
  other.Key = "note";
  other.Value = "{}";
  EXPECT_TRUE(Awaited(world, value.Change(session, WithOneMore, {other})));
  EXPECT_EQ(Awaited(world, ServerValue(client, "things", "note").Read(session)).Text, "{}");

  // This version is out of date after the next change, so the replacement that names it is refused
  // and the value stays.
  auto read = Awaited(world, value.Read(session)).Version;
  EXPECT_TRUE(Awaited(world, change(WithOneMore)));
  EXPECT_FALSE(Awaited(world, value.Replace(session, read, std::nullopt))) << "there is more by now";
  EXPECT_TRUE(there());

  // No text as the result deletes the value. Of two such changes under way together one reports
  // true and the other false, hence the sum of 1.
  auto none = [](const ServerText&) { return ServerText(); };
  auto first = change(none), second = change(none);
  EXPECT_EQ(Awaited(world, first) + Awaited(world, second), 1) << "one of them has deleted it";
  EXPECT_FALSE(there());
}
