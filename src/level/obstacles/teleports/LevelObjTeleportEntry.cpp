#include "level/obstacles/teleports/LevelObjTeleportEntry.h"

#include "engine/Physics.h"
#include "level/obstacles/ITeleportable.h"
#include "level/obstacles/teleports/LevelObjTeleportManager.h"

DESCRIBE(LevelObjTeleportEntry, ConnectedTeleportManager, TeleportTrigger, AttachedLock, Lock, Unlock)

void LevelObjTeleportEntry::Lock() { TeleportTrigger->SetEnabled(false); }
void LevelObjTeleportEntry::Unlock() { TeleportTrigger->SetEnabled(true); }

// Balls also have a reach around them, on an object of its own: that isn't teleported.
void LevelObjTeleportEntry::OnOverlapStay(Ref<Collider> other) {
  auto guest = other->Get<ITeleportable>();
  if (guest && guest->CanBeTeleported()) ConnectedTeleportManager->TryTeleportToExit(other->object);
}
