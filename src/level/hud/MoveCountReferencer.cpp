/*
 * Holds nothing but the description of the label for the moves.
 */
#include "level/hud/MoveCountReferencer.h"

DESCRIBE(MoveCountReferencer, MoveCountText)
