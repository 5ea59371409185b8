// Data on its way between Lua and the rest.
#pragma once
#include <lua.hpp>

#include "platform/gameserver/local/Data.h"

namespace gameserver {

void Push(lua_State* lua, const Json& value);  // an empty list becomes an empty table
Json Take(lua_State* lua, int place);          // an empty table becomes {}

}  // namespace gameserver
