/*
 * Runs Lua modules against the server's parts, in a new interpreter for each call. The constructor
 * reads a folder into two maps, one of code and one of other texts, and starts the modules once as
 * a trial. Start gives an interpreter its libraries and operations and runs the modules, which
 * enter their functions in tables of the registry. Call and Judge look a function up there by its
 * name in small letters and hand it to Run, which turns a Lua error into a Refusal. The maps
 * outlive the interpreters, so Require keeps translated code in them for the next one.
 */
#include "platform/gameserver/local/Modules.h"

#include <fstream>

#include "engine/Log.h"
#include "engine/RandomBytes.h"
#include "platform/gameserver/local/LuaData.h"
#include "platform/gameserver/local/ModuleOperations.h"

namespace gameserver {

// Register takes these by reference as template arguments, so they have to be objects with static
// storage, not literals.
static constexpr const char* functions = "registered functions";  // by their names in small letters
static constexpr const char* judges = "registered judges";        // the same for what they judge
static constexpr const char* required = "required modules";

static std::string Small(std::string name) {
  std::ranges::transform(name, name.begin(), [](unsigned char c) { return char(std::tolower(c)); });
  return name;
}

// An error of C++ becomes one of Lua when nothing is left that would have to be destroyed.
template <class F> static int Guard(lua_State* lua, F f) {
  try {
    return f();
  } catch (const std::exception& e) {
    // Leaves the message on the stack, behind the place in the Lua code that called. The caller
    // must raise it after -1, because lua_error may jump past destructors.
    luaL_where(lua, 1);
    lua_pushstring(lua, e.what());
    lua_concat(lua, 2);
    return -1;
  }
}

// Serves all operations: the two upvalues that Start bound say which one is meant and on which
// parts. Each call is a change of its own through Parts::Do, so what it stored stays even if the
// module fails later.
static int Answer(lua_State* lua) {
  int count = Guard(lua, [&] {
    auto& parts = *static_cast<Parts*>(lua_touserdata(lua, lua_upvalueindex(1)));
    auto& operation = *static_cast<const ModuleOperation*>(lua_touserdata(lua, lua_upvalueindex(2)));
    std::vector<Json> values;
    for (int i = 1; i <= lua_gettop(lua); ++i) values.push_back(Take(lua, i));
    auto answers = parts.Do([&] { return operation.answer(parts, Given(std::move(values))); });
    for (auto& answer : answers) Push(lua, answer);
    return int(answers.size());
  });
  return count < 0 ? lua_error(lua) : count;
}

// A second function under the same name, in whatever case, replaces the first. Lua copies the key,
// so the temporary text from Small may go at the end of its line.
template <const char* const& table> static int Register(lua_State* lua) {  // a function and its name
  luaL_checktype(lua, 1, LUA_TFUNCTION);
  luaL_checkstring(lua, 2);
  lua_getfield(lua, LUA_REGISTRYINDEX, table);
  lua_pushvalue(lua, 1);
  lua_setfield(lua, -2, Small(lua_tostring(lua, 2)).c_str());
  return 0;
}

static int ReadText(lua_State* lua) {
  auto* name = luaL_checkstring(lua, 1);
  auto& texts = *static_cast<const Modules::Files*>(lua_touserdata(lua, lua_upvalueindex(1)));
  auto text = texts.find(name);
  if (text == texts.end()) return luaL_error(lua, "there is no file %s", name);
  // With the length given, zero bytes in a file don't cut it short.
  lua_pushlstring(lua, text->second.data(), text->second.size());
  return 1;
}

static int Append(lua_State*, const void* part, std::size_t size, void* all) {
  static_cast<std::string*>(all)->append(static_cast<const char*>(part), size);
  // Anything but 0 would make lua_dump stop.
  return 0;
}

static int Require(lua_State* lua) {
  auto* name = luaL_checkstring(lua, 1);
  // From here the table of loaded modules is at 2 on the stack, which the lua_setfield at the end
  // relies on.
  lua_getfield(lua, LUA_REGISTRYINDEX, required);
  lua_getfield(lua, -1, name);
  if (!lua_isnil(lua, -1)) return 1;
  auto& files = *static_cast<Modules::Files*>(lua_touserdata(lua, lua_upvalueindex(1)));
  auto file = files.find(name);
  if (file == files.end()) return luaL_error(lua, "there is no module %s", name);
  auto& code = file->second;
  if (luaL_loadbuffer(lua, code.data(), code.size(), name)) return lua_error(lua);
  if (!code.starts_with(LUA_SIGNATURE[0])) {  // still a text: the next call needn't translate it again
    // Append only adds, so the old text must go first. lua_dump leaves the function on top of the
    // stack, where lua_call needs it.
    code.clear();
    lua_dump(lua, &Append, &code);
  }
  lua_call(lua, 0, 1);
  // A module that returns nothing is entered as true: a nil would look like one not yet loaded,
  // and it would run again. The value is then doubled, as lua_setfield takes one and the other is
  // the result.
  if (lua_isnil(lua, -1)) lua_pushboolean(lua, true);
  lua_pushvalue(lua, -1);
  lua_setfield(lua, 2, name);
  return 1;
}

// What a real server's modules have, too. Texts have no operations of their own there: text:sub() fails.
static void OpenLibraries(lua_State* lua) {
  const luaL_Reg libraries[] = {{"", luaopen_base},
                                {LUA_TABLIBNAME, luaopen_table},
                                {LUA_STRLIBNAME, luaopen_string},
                                {LUA_MATHLIBNAME, luaopen_math},
                                {LUA_OSLIBNAME, luaopen_os}};
  for (auto& library : libraries) {
    lua_pushcfunction(lua, library.func);
    lua_pushstring(lua, library.name);
    lua_call(lua, 1, 0);
  }
  lua_getglobal(lua, LUA_OSLIBNAME);
  for (auto* name : {"execute", "exit", "getenv", "remove", "rename", "setlocale", "tmpname"}) {
    lua_pushnil(lua);
    lua_setfield(lua, -2, name);
  }
  // All strings share one metatable, so any of them leads to it. string.sub(text) still works
  // without __index.
  lua_pushliteral(lua, "");
  lua_getmetatable(lua, -1);
  lua_pushnil(lua);
  lua_setfield(lua, -2, "__index");
  lua_getglobal(lua, LUA_MATHLIBNAME);
  lua_getfield(lua, -1, "randomseed");
  std::uint32_t seed = 0;
  std::memcpy(&seed, RandomBytes(sizeof seed).data(), sizeof seed);
  lua_pushnumber(lua, seed);
  lua_call(lua, 1, 0);
  lua_settop(lua, 0);
}

static void Close(lua_State* lua) { lua_close(lua); }

// Code is known by its path with dots and without its ending, other files by their plain path:
// "a/b.lua" becomes "a.b" in files, "a/b.json" stays as it is in texts.
Modules::Modules(Parts& parts, const std::filesystem::path& folder) : parts(parts) {
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    auto name = entry.path().lexically_relative(folder);
    bool isModule = name.extension() == ".lua";
    auto known = isModule ? name.replace_extension().string() : name.string();
    if (isModule) std::ranges::replace(known, '/', '.');
    std::ifstream file(entry.path(), std::ios::binary);
    (isModule ? files : texts)[known] = {std::istreambuf_iterator<char>(file), {}};
  }
  // This interpreter is dropped at once. The run shows whether all modules load, and leaves their
  // translated code in files.
  Start();
}

Modules::State Modules::Start() {
  State state(luaL_newstate(), &Close);
  auto* lua = state.get();
  if (!lua) throw std::runtime_error("there is no memory for modules");
  OpenLibraries(lua);
  // These must be there before a module runs, since Register looks them up.
  for (auto* table : {functions, judges}) {
    lua_newtable(lua);
    lua_setfield(lua, LUA_REGISTRYINDEX, table);
  }
  // The lower table becomes that of loaded modules, the upper one holds the operations. Entered
  // there as "nakama", it is found by require without a file.
  lua_newtable(lua);
  lua_newtable(lua);
  for (auto& operation : ModuleOperations()) {
    lua_pushlightuserdata(lua, &parts);
    lua_pushlightuserdata(lua, const_cast<ModuleOperation*>(&operation));
    lua_pushcclosure(lua, &Answer, 2);
    lua_setfield(lua, -2, operation.name);
  }
  // Both kinds of judges share one table, so a request and a socket message of the same name would
  // have the same judge.
  const luaL_Reg registers[] = {{"register_rpc", &Register<functions>},
                                {"register_req_before", &Register<judges>},
                                {"register_rt_before", &Register<judges>}};
  for (auto& one : registers) {
    lua_pushcfunction(lua, one.func);
    lua_setfield(lua, -2, one.name);
  }
  lua_pushlightuserdata(lua, &texts);
  lua_pushcclosure(lua, &ReadText, 1);
  lua_setfield(lua, -2, "file_read");
  lua_setfield(lua, -2, "nakama");
  lua_setfield(lua, LUA_REGISTRYINDEX, required);
  lua_pushlightuserdata(lua, &files);
  lua_pushcclosure(lua, &Require, 1);
  lua_setglobal(lua, "require");
  // Through require, a module that an earlier one has loaded doesn't run twice. Require changes
  // texts in the map meanwhile but adds no entries, so the loop stays valid.
  for (auto& [name, text] : files) {
    lua_getglobal(lua, "require");
    lua_pushstring(lua, name.c_str());
    if (lua_pcall(lua, 1, 0, 0)) throw std::runtime_error(Format("module {0}: {1}", name, lua_tostring(lua, -1)));
  }
  return state;
}

// error({"text", code}) reaches the player with that code, any other error as the server's own failure.
static Refusal TakeError(lua_State* lua) {
  // For example error({"No coins", 3}) becomes a Refusal with code 3 and the text "No coins". A
  // table of another shape has no text to show and ends as "the module failed".
  if (lua_istable(lua, -1)) {
    auto error = Take(lua, lua_gettop(lua));
    if (error.is_array() && error.size() == 2 && error[0].is_string() && error[1].is_number())
      return {Refusal::Code(error[1].get<int>()), error[0]};
  }
  return {Refusal::Failed, lua_isstring(lua, -1) ? lua_tostring(lua, -1) : "the module failed"};
}

// Expects the function on top of the stack and leaves its results there. Only failures are logged,
// as other codes are answers meant for the player.
void Modules::Run(lua_State* lua, const std::string& name, const Player& player, const Json& payload) {
  Push(lua, {{"user_id", player.id}, {"username", player.username}});
  Push(lua, payload);
  if (!lua_pcall(lua, 2, LUA_MULTRET, 0)) return;
  auto error = TakeError(lua);
  if (error.code == Refusal::Failed) parts.log('E', Format("{0}: {1}", name, error.what()));
  throw error;
}

// Without a judge of that name the call passes. What a judge returns is ignored: only an error
// refuses.
void Modules::Judge(const char* call, const Player& player, const Json& sent) {
  auto state = Start();
  auto* lua = state.get();
  lua_getfield(lua, LUA_REGISTRYINDEX, judges);
  lua_getfield(lua, -1, Small(call).c_str());
  if (!lua_isnil(lua, -1)) Run(lua, call, player, sent);
}

std::string Modules::Call(const std::string& name, const Player& player, const std::string& payload) {
  auto state = Start();
  auto* lua = state.get();
  lua_getfield(lua, LUA_REGISTRYINDEX, functions);
  lua_getfield(lua, -1, Small(name).c_str());
  if (lua_isnil(lua, -1)) throw Refusal(Refusal::NotFound, "RPC function not found");
  // lua_pcall takes the function away with its arguments. With the table at 1 and the function at
  // 2 this is 1, so a top of 1 afterwards means no result.
  int before = lua_gettop(lua) - 1;
  Run(lua, name, player, payload);
  if (lua_gettop(lua) == before || lua_isnil(lua, -1)) return "";
  // lua_isstring would accept numbers, too.
  if (lua_type(lua, -1) != LUA_TSTRING) {
    parts.log('E', Format("{0} returned no text", name));
    throw Refusal(Refusal::Failed, "Runtime function returned invalid data");
  }
  std::size_t length = 0;
  auto* text = lua_tolstring(lua, -1, &length);
  return {text, length};
}

}  // namespace gameserver
