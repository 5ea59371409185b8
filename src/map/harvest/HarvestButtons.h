// What the buttons of the harvest do.
#pragma once
#include "engine/Object.h"

void TellNextHarvest();  // in a short message; while the player waits for new levels, when these come
