/*
 * Lists the fields of both move-modifier types for the engine's DESCRIBE.
 */
#include "analytics/LevelAnalytics.h"

#include "engine/Describe.h"

DESCRIBE(LevelMoveModifierData, app_version, platform, level_no, revision_no, segment_no, additive_move,
         move_revision_no)
DESCRIBE(MoveModifierData, TotalMove, CalculatedMove, LevelMoveModifier)
