// Shows the one of its landscapes that is called like the level's ground. The ground comes later than the background.
#include "engine/Shape.h"
#include "level/core/LevelDesignManager.h"

class LandscapeOfGround : public Component {
  void OnEnabled() override { Run(Choose()); }

  static Ref<Object> Ground() {
    auto design = LevelDesignManager::Instance;
    auto shape = design ? design->object->GetInChildren<Shape>() : nullptr;
    return shape ? shape->object : nullptr;
  }
  Routine Choose() {
    co_await Until([] { return bool(Ground()); });
    auto fitting = object->Child(Ground()->Name);
    if (!fitting) co_return;
    for (auto& landscape : object->Children()) landscape->SetActive(landscape == fitting);
  }
};
DESCRIBE(LandscapeOfGround)
