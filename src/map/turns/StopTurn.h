// A turn at something that stands by the road: the figure goes there, and its window opens. Then the next level's
// button opens, and so does its window, whatever else is due.
#pragma once
#include "map/turns/MapTurn.h"

class StopTurn : public MapTurn {
 protected:
  Routine StopAt(Vector2 place, Ref<Object> window);  // until the window has gone
  Routine GoOn();
};
