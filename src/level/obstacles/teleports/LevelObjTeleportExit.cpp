#include "level/obstacles/teleports/LevelObjTeleportExit.h"

#include "engine/Physics.h"
#include "level/obstacles/teleports/LevelObjTeleportManager.h"

DESCRIBE(LevelObjTeleportExit, ConnectedTeleportManager, TeleportOffset, TeleportCheckSize, ObjMaskToCheckIfCanTeleport,
         isLocked, TeleportPosition, CanTeleport)

// Asked anew for each that wants to come: the one before may have arrived in the same step.
bool LevelObjTeleportExit::CanTeleport() const {
  return !isLocked && Physics::Box(object->Position(), TeleportCheckSize, 0, ObjMaskToCheckIfCanTeleport).empty();
}
