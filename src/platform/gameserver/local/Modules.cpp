#include "platform/gameserver/local/Modules.h"

#include <fstream>

#include "engine/Log.h"
#include "platform/gameserver/local/LuaData.h"

namespace gameserver {

// --- what modules call

// The arguments of a call, from 1. Wrong ones raise an error in the module.
class Given {
 public:
  explicit Given(std::vector<Json> values) : values(std::move(values)) {}
  const Json& At(std::size_t place) const {
    static const Json none;
    return place <= values.size() ? values[place - 1] : none;
  }
  bool Has(std::size_t place) const { return !At(place).is_null(); }
  std::string Text(std::size_t place) const {
    Need(place, At(place).is_string(), "a string");
    return At(place);
  }
  std::string Id(std::size_t place) const {
    Need(place, At(place).is_string() && IsId(Text(place)), "an id");
    return At(place);
  }
  std::optional<std::string> IdIfAny(std::size_t place) const {
    if (!Has(place)) return {};
    return Id(place);
  }
  std::int64_t Count(std::size_t place) const {  // 0 if it is missing
    if (!Has(place)) return 0;
    Need(place, At(place).is_number() && At(place) >= 0, "a number from 0");
    return At(place).get<std::int64_t>();
  }
  Json List(std::size_t place) const {
    auto& value = At(place);
    Need(place, value.is_null() || value.is_structured(), "a table");
    return value.is_array() ? value : Json::array();
  }
  Json Ids(std::size_t place) const {
    auto ids = List(place);
    for (auto& id : ids) Need(place, id.is_string() && IsId(id.get<std::string>()), "ids");
    return ids;
  }
  Page Part(std::size_t limit, std::size_t cursor) const {
    Page page;
    if (Has(limit)) page.limit = int(Count(limit));
    Need(limit, page.limit >= 1 && page.limit <= 100, "a limit of 1 to 100");
    if (Has(cursor)) page.cursor = Text(cursor);
    return page;
  }
  std::optional<int> State(std::size_t place) const {
    if (!Has(place)) return {};
    return int(Count(place));
  }

 private:
  static void Need(std::size_t place, bool isSound, const char* wanted) {
    if (!isSound) throw std::runtime_error(Format("bad argument #{0} (expects {1})", place, wanted));
  }
  std::vector<Json> values;
};

using Answers = std::vector<Json>;

static Json AsModuleUser(Json user) {
  user["user_id"] = user["id"];
  user.erase("id");
  user["metadata"] = Parse(user["metadata"].get<std::string>());
  return user;
}
static Answers PageOf(Json rows, const Page& page) {
  return {std::move(rows), page.cursor.empty() ? Json() : Json(page.cursor)};
}

// From a place on: name, creator, lang, description, avatar, open, metadata, max.
static Json GroupValues(const Given& given, std::size_t from) {
  Json values;
  for (auto* name : {"name", "creator_id", "lang_tag", "description", "avatar_url"}) values[name] = given.At(from++);
  if (given.Has(from)) values["state"] = given.At(from) == true ? 0 : 1;
  values["metadata"] = given.At(from + 1);
  if (int count = int(given.Count(from + 2))) values["max_count"] = count;
  return values;
}

template <Groups::Act act> static Answers DoToUsers(Parts& parts, const Given& given) {
  parts.groups.Do(act, given.Id(1), given.Ids(2), given.IdIfAny(3));
  return {};
}

struct Operation {
  const char* name;
  Answers (*answer)(Parts& parts, const Given& given);
};
static const Operation operations[] = {
    {"group_create",
     [](Parts& parts, const Given& given) -> Answers {
       if (given.Text(2).empty()) throw std::runtime_error("a group needs a name");
       return {parts.groups.Create(given.Id(1), GroupValues(given, 2))};
     }},
    {"group_update",
     [](Parts& parts, const Given& given) -> Answers {
       parts.groups.Change(given.Id(1), given.IdIfAny(2), GroupValues(given, 3));
       return {};
     }},
    {"group_delete",
     [](Parts& parts, const Given& given) -> Answers {
       parts.groups.Delete(given.Id(1));
       return {};
     }},
    {"groups_get_id", [](Parts& parts, const Given& given) -> Answers { return {parts.groups.Get(given.Ids(1))}; }},
    {"group_users_list",
     [](Parts& parts, const Given& given) -> Answers {
       auto page = given.Part(2, 4);
       auto members = parts.groups.MembersOf(given.Id(1), given.State(3), page);
       for (auto& member : members) member["user"] = AsModuleUser(member["user"]);
       return PageOf(members, page);
     }},
    {"user_groups_list",
     [](Parts& parts, const Given& given) -> Answers {
       auto page = given.Part(2, 4);
       return PageOf(parts.groups.GroupsOf(given.Id(1), given.State(3), page), page);
     }},
    {"group_user_leave",
     [](Parts& parts, const Given& given) -> Answers {
       parts.groups.Leave({given.Id(2), given.Text(3)}, given.Id(1));
       return {};
     }},
    {"group_users_add", &DoToUsers<Groups::Act::Add>},
    {"group_users_kick", &DoToUsers<Groups::Act::Kick>},
    {"group_users_ban", &DoToUsers<Groups::Act::Ban>},
    {"group_users_promote", &DoToUsers<Groups::Act::Promote>},
    {"group_users_demote", &DoToUsers<Groups::Act::Demote>},

    {"storage_read",
     [](Parts& parts, const Given& given) -> Answers { return {parts.objects.Read(given.List(1), {})}; }},
    {"storage_write",
     [](Parts& parts, const Given& given) -> Answers {
       auto objects = given.List(1);
       for (auto& object : objects) {
         if (!object["value"].is_object()) throw std::runtime_error("a value must be a table");
         object["value"] = object["value"].dump();
       }
       return {parts.objects.Write(objects, {})};
     }},
    {"storage_delete",
     [](Parts& parts, const Given& given) -> Answers {
       parts.objects.Delete(given.List(1), {});
       return {};
     }},

    {"leaderboard_create",
     [](Parts& parts, const Given& given) -> Answers {
       if (given.At(2) != true || given.At(3) != "desc" || given.At(4) != "set" || given.Has(5))
         throw std::runtime_error("this server has no such boards");
       parts.boards.Create(given.Text(1));
       return {};
     }},
    {"leaderboards_get_id",
     [](Parts& parts, const Given& given) -> Answers { return {parts.boards.Get(given.List(1))}; }},
    {"leaderboard_record_write",
     [](Parts& parts, const Given& given) -> Answers {
       return {
           parts.boards.Write(given.Text(1), given.Id(2), given.At(3), given.Count(4), given.Count(5), given.At(6))};
     }},
    {"leaderboard_records_list",
     [](Parts& parts, const Given& given) -> Answers {
       Page page{int(given.Count(3)), given.Has(4) ? given.Text(4) : ""};
       auto board = given.Text(1);
       auto top = page.limit ? parts.boards.Top(board, given.Count(5), page) : Json::array();
       return {top, parts.boards.Of(given.Ids(2), board, given.Count(5)), PageOf({}, page)[1]};
     }},
    {"leaderboard_record_delete",
     [](Parts& parts, const Given& given) -> Answers {
       parts.boards.Delete(given.Text(1), given.Id(2));
       return {};
     }},

    {"users_get_id",
     [](Parts& parts, const Given& given) -> Answers {
       auto users = parts.accounts.Users(given.Ids(1));
       for (auto& user : users) user = AsModuleUser(user);
       return {users};
     }},
    {"sql_query",
     [](Parts& parts, const Given& given) -> Answers {
       return {parts.database.Ask(given.Text(1), given.List(2).get<Answers>())};
     }},
    {"sql_exec",
     [](Parts& parts, const Given& given) -> Answers {
       return {parts.database.Do(given.Text(1), given.List(2).get<Answers>())};
     }},
    {"time", [](Parts& parts, const Given&) -> Answers { return {parts.now() * 1000}; }},
    {"json_encode",
     [](Parts&, const Given& given) -> Answers {
       return {given.At(1).dump(-1, ' ', false, Json::error_handler_t::replace)};
     }},
    {"json_decode", [](Parts&, const Given& given) -> Answers { return {Parse(given.Text(1))}; }},
    {"logger_info",
     [](Parts& parts, const Given& given) -> Answers {
       parts.log('I', given.Text(1));
       return {};
     }},
};

// --- Lua

static constexpr const char* functions = "registered functions";  // by their names in small letters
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
    luaL_where(lua, 1);
    lua_pushstring(lua, e.what());
    lua_concat(lua, 2);
    return -1;
  }
}

static int Answer(lua_State* lua) {
  int count = Guard(lua, [&] {
    auto& parts = *static_cast<Parts*>(lua_touserdata(lua, lua_upvalueindex(1)));
    auto& operation = *static_cast<const Operation*>(lua_touserdata(lua, lua_upvalueindex(2)));
    Answers values;
    for (int i = 1; i <= lua_gettop(lua); ++i) values.push_back(Take(lua, i));
    auto answers = parts.Do([&] { return operation.answer(parts, Given(std::move(values))); });
    for (auto& answer : answers) Push(lua, answer);
    return int(answers.size());
  });
  return count < 0 ? lua_error(lua) : count;
}

static int Ignore(lua_State*) { return 0; }

static int Register(lua_State* lua) {  // a function and its name
  luaL_checktype(lua, 1, LUA_TFUNCTION);
  luaL_checkstring(lua, 2);
  lua_getfield(lua, LUA_REGISTRYINDEX, functions);
  lua_pushvalue(lua, 1);
  lua_setfield(lua, -2, Small(lua_tostring(lua, 2)).c_str());
  return 0;
}

static int Require(lua_State* lua) {
  auto* name = luaL_checkstring(lua, 1);
  lua_getfield(lua, LUA_REGISTRYINDEX, required);
  lua_getfield(lua, -1, name);
  if (!lua_isnil(lua, -1)) return 1;
  auto& files = *static_cast<const Modules::Files*>(lua_touserdata(lua, lua_upvalueindex(1)));
  auto file = files.find(name);
  if (file == files.end()) return luaL_error(lua, "there is no module %s", name);
  if (luaL_loadbuffer(lua, file->second.data(), file->second.size(), name)) return lua_error(lua);
  lua_call(lua, 0, 1);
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

Modules::Modules(Parts& parts, const std::filesystem::path& folder) : parts(parts) {
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".lua") continue;
    auto name = entry.path().lexically_relative(folder).replace_extension().string();
    std::ranges::replace(name, '/', '.');
    std::ifstream file(entry.path(), std::ios::binary);
    files[name] = {std::istreambuf_iterator<char>(file), {}};
  }
  Start(true);
}

Modules::State Modules::Start(bool isFirst) {
  State state(luaL_newstate(), &Close);
  auto* lua = state.get();
  if (!lua) throw std::runtime_error("there is no memory for modules");
  OpenLibraries(lua);
  lua_newtable(lua);
  lua_setfield(lua, LUA_REGISTRYINDEX, functions);
  lua_newtable(lua);
  lua_newtable(lua);
  for (auto& operation : operations) {
    lua_pushlightuserdata(lua, &parts);
    lua_pushlightuserdata(lua, const_cast<Operation*>(&operation));
    lua_pushcclosure(lua, &Answer, 2);
    lua_setfield(lua, -2, operation.name);
  }
  if (!isFirst) {  // the boards are there
    lua_pushcfunction(lua, &Ignore);
    lua_setfield(lua, -2, "leaderboard_create");
  }
  lua_pushcfunction(lua, &Register);
  lua_setfield(lua, -2, "register_rpc");
  lua_setfield(lua, -2, "nakama");
  lua_setfield(lua, LUA_REGISTRYINDEX, required);
  lua_pushlightuserdata(lua, &files);
  lua_pushcclosure(lua, &Require, 1);
  lua_setglobal(lua, "require");
  for (auto& [name, text] : files) {
    lua_getglobal(lua, "require");
    lua_pushstring(lua, name.c_str());
    if (lua_pcall(lua, 1, 0, 0)) throw std::runtime_error(Format("module {0}: {1}", name, lua_tostring(lua, -1)));
  }
  return state;
}

// error({"text", code}) reaches the player with that code, any other error as the server's own failure.
static Refusal TakeError(lua_State* lua) {
  if (lua_istable(lua, -1)) {
    auto error = Take(lua, lua_gettop(lua));
    if (error.is_array() && error.size() == 2 && error[0].is_string() && error[1].is_number())
      return {Refusal::Code(error[1].get<int>()), error[0]};
  }
  return {Refusal::Failed, lua_isstring(lua, -1) ? lua_tostring(lua, -1) : "the module failed"};
}

std::string Modules::Call(const std::string& name, const Player& player, const std::string& payload) {
  auto state = Start(false);
  auto* lua = state.get();
  lua_getfield(lua, LUA_REGISTRYINDEX, functions);
  lua_getfield(lua, -1, Small(name).c_str());
  if (lua_isnil(lua, -1)) throw Refusal(Refusal::NotFound, "RPC function not found");
  int before = lua_gettop(lua) - 1;
  Push(lua, {{"user_id", player.id}, {"username", player.username}});
  lua_pushlstring(lua, payload.data(), payload.size());
  if (lua_pcall(lua, 2, LUA_MULTRET, 0)) {
    auto error = TakeError(lua);
    if (error.code == Refusal::Failed) parts.log('E', Format("{0}: {1}", name, error.what()));
    throw error;
  }
  if (lua_gettop(lua) == before || lua_isnil(lua, -1)) return "";
  if (lua_type(lua, -1) != LUA_TSTRING) {
    parts.log('E', Format("{0} returned no text", name));
    throw Refusal(Refusal::Failed, "Runtime function returned invalid data");
  }
  std::size_t length = 0;
  auto* text = lua_tolstring(lua, -1, &length);
  return {text, length};
}

}  // namespace gameserver
