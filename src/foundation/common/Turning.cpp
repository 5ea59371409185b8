/*
 * Names what is described of the turning components: only Rotator's speed.
 */
#include "foundation/common/Turning.h"

DESCRIBE(Rotator, speed)
DESCRIBE(RotateObject)
DESCRIBE(FixedRotation)
