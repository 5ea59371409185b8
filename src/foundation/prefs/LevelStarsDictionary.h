// The stars of each level, as they stand in the player's record online.
#pragma once
#include "foundation/common/ListSerializedDictionary.h"

using LevelStarsDictionary = ListSerializedDictionary<int, int>;
