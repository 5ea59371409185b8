// The player's figure walks on to the next level, whose button opens, or leaves the page that has been won.
#include "map/PlayerIconMove.h"
#include "map/turns/MapTurn.h"

class WalkTurn : public MapTurn {
  Routine Take() override { return PlayerIconMove::Instance->WalkOn(); }
};
DESCRIBE(WalkTurn)
