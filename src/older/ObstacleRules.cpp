// What obstacles do otherwise in levels of the older kind: locks open from the lowest order up, and explosions start
// what they reach, also what a lock holds.
#include "engine/Physics.h"
#include "level/balls/special/SpreadingExplosion.h"
#include "level/obstacles/LockableLevelObject.h"
#include "level/obstacles/locks/LockManagerBase.h"

class ObstacleRules : public Component {
  void OnAwake() override {
    NormalLockManager::Instance->LowestFirst = true;
    SpecialLockManager::Instance->LowestFirst = true;
    SpreadingExplosion::MeetsObstacle.Add(this, &ObstacleRules::Free);
  }

  // An obstacle as a whole, such as both ends of a teleport. Where a fan blows is no part of it.
  void Free(Ref<Collider> met, Vector2 from) {
    auto obstacle = met->object->GetInParents<LockableLevelObject>();
    if (!obstacle || (met->IsArea && !(obstacle->object == met->object))) return;
    Vector2 place = met->ClosestPoint(from);
    for (auto parent = obstacle->object->Parent(); parent; parent = obstacle->object->Parent()) {
      auto whole = parent->GetInParents<LockableLevelObject>();
      if (!whole) break;
      obstacle = whole;
    }
    for (auto& part : obstacle->object->GetAllInChildren<LockableLevelObject>()) part->FreeByExplosion(place);
  }
};
DESCRIBE(ObstacleRules)
