// The server's own rules: Lua files that register functions, which players call by name. They are the same files that a
// real server runs.
#pragma once
#include <filesystem>

#include "platform/gameserver/local/Parts.h"

struct lua_State;

namespace gameserver {

class Modules {
 public:
  Modules(Parts& parts, const std::filesystem::path& folder);  // runs them all; fails if one does

  // Each call has the modules to itself, as if they had just been started: none can lean on what an earlier one left in
  // a variable.
  std::string Call(const std::string& name, const Player& player, const std::string& payload);
  // What a player asks the server itself: fails if a module says no.
  void Judge(const char* call, const Player& player, const Json& sent);

  using Files = std::map<std::string, std::string, std::less<>>;  // texts by the names that others require them by

 private:
  using State = std::unique_ptr<lua_State, void (*)(lua_State*)>;
  State Start();
  void Run(lua_State* lua, const std::string& name, const Player& player, const Json& payload);

  Parts& parts;
  Files files, texts;  // modules, and what they read
};

}  // namespace gameserver
