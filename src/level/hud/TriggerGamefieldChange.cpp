/*
 * Asks for the next lower field index when a ball, or a level object of a listed type, touches the
 * trigger.
 */
#include "level/hud/TriggerGamefieldChange.h"

#include "level/core/BallBase.h"
#include "level/core/InteractionManager.h"
#include "level/hud/LevelFieldsManager.h"
#include "level/obstacles/BaseLevelObject.h"

DESCRIBE(TriggerGamefieldChange, LevelObjTypesToInclude)

void TriggerGamefieldChange::OnOverlapBegin(Ref<Collider> other) {
  // Touches during a running change don't count, so balls that follow skip no field.
  if (InteractionManager::IsAnyInteractionRunning("GameScreenChange")) return;
  auto ball = BallOf(other);
  if (ball && ball->isPinned) return;
  auto levelObj = other->Get<BaseLevelObject>();
  bool isIncluded = levelObj && std::ranges::count(LevelObjTypesToInclude, levelObj->LevelObjType) > 0;
  if (ball || isIncluded) LevelFieldsManager::Instance->DecreaseCurrentFieldIndexByOne();
}
