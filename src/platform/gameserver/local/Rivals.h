// Others in the champions league, so that nobody races alone: players with whom the server began. In each round that a
// real player takes part in, some of them win up to ten stages: by the clock, also for the time when the server was
// off.
#pragma once
#include "platform/gameserver/local/Modules.h"

namespace gameserver {

class Rivals {
 public:
  // While one of them wins a stage, `past` is the moment in which that was, and the server's clock shows it.
  Rivals(Parts& parts, Modules& modules, std::int64_t& past) : parts(parts), modules(modules), past(past) {}
  static void Choose(Database& database);             // for a server that begins: everybody who has a stage
  void Come(const std::filesystem::path& beginning);  // to one from before there was a league, out of a new one's file

  void LiveOn();  // before each call

 private:
  void Race(const Json& rival, std::int64_t roundEnd);
  static std::vector<std::int64_t> WinsOf(const std::string& name, std::int64_t roundEnd);  // their moments

  Parts& parts;
  Modules& modules;
  std::int64_t& past;
  std::int64_t last = 0;  // when they have lived on
};

}  // namespace gameserver
