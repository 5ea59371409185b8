// What a player can read on the screen now: this is how scenarios see texts.
#pragma once
#include "engine/Object.h"

// Of labels that are active, opaque enough through all groups above, large enough, and neither outside the screen nor
// clipped away.
std::vector<std::string> ReadableTexts();

std::vector<Ref<Object>> ObjectsToRead(std::string_view text);  // whose whole text this is
