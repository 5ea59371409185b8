// A damaged or made-up level file can place things so far away that the game would never be done with them.
#pragma once
#include "engine/Math.h"

void AllowPlace(Vector2 place);  // fails beyond a kilometre, which no level reaches
