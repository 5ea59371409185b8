// Where the game server keeps what players store themselves: their progress, and their requests for lives.
#pragma once

inline constexpr auto playersCollection = "dadiravivedor";  // it means nothing, but stored objects are found by it
