// What the buttons of the harvest do.
#pragma once
#include "engine/Object.h"

void TellNextHarvest(Ref<Object> button);  // in a short message, or when new levels come
