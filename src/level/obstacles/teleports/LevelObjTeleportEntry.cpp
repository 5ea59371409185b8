#include "level/obstacles/teleports/LevelObjTeleportEntry.h"

#include "engine/Physics.h"
#include "level/obstacles/ITeleportable.h"
#include "level/obstacles/teleports/LevelObjTeleportManager.h"

DESCRIBE(LevelObjTeleportEntry, ConnectedTeleportManager, TeleportTrigger)

void LevelObjTeleportEntry::OnLocked() { TeleportTrigger->SetEnabled(false); }
void LevelObjTeleportEntry::OnFreed() { TeleportTrigger->SetEnabled(true); }

// Balls and scissors have areas around them too: only their bodies count, so that they go once.
void LevelObjTeleportEntry::OnOverlapStay(Ref<Collider> other) {
  if (other->IsArea) return;
  auto guest = other->Get<ITeleportable>();
  if (guest && guest->CanBeTeleported()) ConnectedTeleportManager->TryTeleportToExit(other->object);
}
