// What the buttons of the harvest do.
#pragma once
#include "engine/Object.h"

void TellNextHarvest();  // in a short message; after the last level, when new ones come
