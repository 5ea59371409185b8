/*
 * Creates the restricted areas of a level from its stored data and works out the rectangle that
 * each one covers.
 */
#include "level/boosters/MenuPlayBoosterSpawnRestrictedArea.h"

#include "engine/Scenes.h"
#include "level/files/AbstractLevelObjectLoader.h"

DESCRIBE(MenuPlayBoosterSpawnRestrictedArea, sizeX, sizeY)

Area MenuPlayBoosterSpawnRestrictedArea::Bounds() const {
  // The sizes are full widths: an area of 5 by 5 at (1, 2) reaches from (-1.5, -0.5) to (3.5,
  // 4.5).
  Vector2 half = Vector2{sizeX, sizeY} * 0.5f;
  return {object->Position() - half, object->Position() + half};
}

class MenuPlayBoosterSpawnRestrictedAreaLoader : public AbstractLevelObjectLoader {
  void Load(const ScriptableLevel& level) override {
    for (auto& data : level.MenuPlayBoosterSpawnRestrictedAreaSaveDatas) {
      auto area = data.Create(AreaTemplate, object)->Get<MenuPlayBoosterSpawnRestrictedArea>();
      // The stored sizes replace those that the template brought along.
      area->sizeX = data.sizeX;
      area->sizeY = data.sizeY;
    }
  }

 public:
  Template AreaTemplate;  // of those that name none
};
DESCRIBE(MenuPlayBoosterSpawnRestrictedAreaLoader, AreaTemplate)
