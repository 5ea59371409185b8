/*
 * Lists the fields of the explosion areas by name for the engine; the derived structs add none, so
 * their lists are empty.
 */
#include "level/balls/special/ExplosionAreas.h"

#include "engine/Describe.h"

DESCRIBE(RocketBallExplosionAreaProperties, AffectedAreaSize, FlightTime, FlightSpeed, EndsAfterFlightTime, RayRange,
         FirstImpenetrableControlRayThreshold)
DESCRIBE(BombRocketBallExplosionAreaProperties)
DESCRIBE(BombBallExplosionAreaProperties, StartAreaSize, AreaGrowthAmount, AreaGrowthCount)
DESCRIBE(BombBombBallExplosionAreaProperties)
DESCRIBE(DiscoDiscoBallExplosionAreaProperties)
