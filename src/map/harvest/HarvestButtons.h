// What the buttons of the harvest do.
#pragma once
#include "engine/Object.h"

bool IsHarvestForVideo();  // whether one can bring a harvest, or double it
void TellNextHarvest();    // in a short message; after the last level, when new ones come
