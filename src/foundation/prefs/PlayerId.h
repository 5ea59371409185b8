// What the backend service calls the player, for as long as he is signed in there. It is no secret: the settings show
// it, and reports to support name it.
#pragma once
#include "engine/Storage.h"

inline constexpr Stored<std::string> playerId{"PlayfabID"};
