/*
 * Collects the steps found on the active children of a parent object and appends them in child
 * order.
 */
#include "level/core/GameLoopBuilder.h"

DESCRIBE(GameLoopBuilder, InternalLoopsParent, InternalFTAsParent, InternalWinActionsParent, InternalLoseActionsParent)

bool GameLoopBuilder::IsComplete() const {
  return InternalLoopsParent && InternalFTAsParent && InternalWinActionsParent && InternalLoseActionsParent;
}

void GameLoopBuilder::Add(Ref<Object> parent, Steps& list) const {
  for (auto& child : parent->Children()) {
    if (!child->IsActive()) continue;
    // A child without an ITick is logged and skipped, so the rest of the list is still built.
    if (auto step = child->Get<ITick>()) list.push_back(step);
    else Log::Error("On GameLoop : {0}, {1} has no step!", object->Name, child->Name);
  }
}
