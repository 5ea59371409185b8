/*
 * Turns JSON into Lua values and back, by recursion over lists and tables. Push leaves exactly one
 * value on top of the stack; Take reads the one at `place` and leaves the stack as it was.
 */
#include "platform/gameserver/local/LuaData.h"

namespace gameserver {

// Lua's stack doesn't grow by itself for C++ code, so each level of nesting reserves its slots
// first.
static void NeedRoom(lua_State* lua) {
  static constexpr int each = 8;
  if (!lua_checkstack(lua, each)) throw std::runtime_error("the data is nested too deeply");
}

void Push(lua_State* lua, const Json& value) {
  NeedRoom(lua);
  if (value.is_boolean()) lua_pushboolean(lua, value.get<bool>());
  else if (value.is_number()) lua_pushnumber(lua, value.get<double>());
  else if (value.is_string())
    lua_pushlstring(lua, value.get_ref<const std::string&>().data(), value.get_ref<const std::string&>().size());
  else if (value.is_structured()) {
    lua_newtable(lua);
    int count = 0;
    for (auto& [name, item] : value.items()) {
      Push(lua, item);
      if (value.is_array()) lua_rawseti(lua, -2, ++count);
      else lua_setfield(lua, -2, name.c_str());
    }
  } else lua_pushnil(lua);
}

static Json TakeNumber(double number) {
  static constexpr double exact = 1LL << 53;
  // Lua numbers are doubles here, exact for whole numbers up to 2^53. So 3.0 becomes the integer
  // 3, while 2.5 stays as it is.
  if (std::abs(number) <= exact && number == std::floor(number)) return std::int64_t(number);
  return number;
}

// `place` must count from the bottom, since the loop moves the top. {[1]="a", [3]="c"} becomes
// ["a", null, "c"]. If a table has both kinds of keys, the list wins and the named items are
// dropped.
static Json TakeTable(lua_State* lua, int place) {
  auto list = Json::array();
  auto object = Json::object();
  for (lua_pushnil(lua); lua_next(lua, place); lua_pop(lua, 1)) {
    if (lua_type(lua, -2) == LUA_TSTRING) {
      object[lua_tostring(lua, -2)] = Take(lua, lua_gettop(lua));
    } else if (lua_type(lua, -2) == LUA_TNUMBER) {
      auto number = lua_tonumber(lua, -2);
      static constexpr double most = 1 << 20;
      if (number >= 1 && number <= most) list[std::size_t(number) - 1] = Take(lua, lua_gettop(lua));  // gaps are null
    }
  }
  return list.empty() ? object : list;
}

Json Take(lua_State* lua, int place) {
  NeedRoom(lua);
  switch (lua_type(lua, place)) {
    case LUA_TBOOLEAN:
      return bool(lua_toboolean(lua, place));
    case LUA_TNUMBER:
      return TakeNumber(lua_tonumber(lua, place));
    case LUA_TSTRING: {
      std::size_t length = 0;
      auto* text = lua_tolstring(lua, place, &length);
      return std::string(text, length);
    }
    case LUA_TTABLE:
      return TakeTable(lua, place);
    case LUA_TNIL:
    case LUA_TNONE:
      return {};
    default:
      throw std::runtime_error(std::string("a ") + lua_typename(lua, lua_type(lua, place)) + " is no data");
  }
}

}  // namespace gameserver
