#pragma once
#include "engine/Drawing.h"

struct EndlessTreasureLook {  // of a chest
  Sprite closed, open;
};
