/*
 * Lowers the current field when a loose ball or a listed obstacle falls in; while the view is
 * already moving, further ones are ignored.
 */
#include "level/view/TriggerGamefieldChange.h"

#include "level/balls/BallBase.h"
#include "level/core/InteractionManager.h"
#include "level/obstacles/BaseLevelObject.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(TriggerGamefieldChange, LevelObjTypesToInclude)

void TriggerGamefieldChange::OnOverlapBegin(Ref<Collider> other) {
  if (InteractionManager::IsAnyInteractionRunning("GameScreenChange")) return;
  auto ball = BallOf(other);
  // Leaves before the list is asked, so a pinned ball doesn't count as an obstacle either.
  if (ball && ball->isPinned) return;
  auto levelObj = other->Get<BaseLevelObject>();
  bool isIncluded = levelObj && std::ranges::count(LevelObjTypesToInclude, levelObj->LevelObjType) > 0;
  if (ball || isIncluded) LevelFieldsManager::Instance->DecreaseCurrentFieldIndexByOne();
}
