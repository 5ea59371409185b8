// Makes the ground of a level.
#include "engine/Physics.h"
#include "engine/Shape.h"
#include "level/core/LevelDesignManager.h"
#include "level/files/AbstractLevelObjectLoader.h"
#include "level/obstacles/LevelObjsTypesDataManager.h"

// Builds one object for each simplified terrain of a level, as a child of the level design
// manager's object. The terrain type picks the template, the saved data then give rotation, scale,
// filling and path. KeepOnlyEdge comes last because it reads the outline from the finished shape.
class TerrainLoader : public AbstractLevelObjectLoader {
 public:
  void Load(const ScriptableLevel& level) override {
    for (auto& data : level.simplifiedTerrains) CreateTerrain(data, LevelDesignManager::Instance->object);
  }

 private:
  void CreateTerrain(const SimplifiedTerrainSaveData& data, Ref<Object> parent) const {
    // A type without an entry of its own gets defaultTemplate, so the terrain is still made.
    auto* type = LevelObjsTypesDataManager::Instance->LevelTerrainTemplatesData.Find(data.TerrainType);
    auto terrain = (type ? type->LevelTerrainTemplate : defaultTemplate).Create(data.Position, parent);
    terrain->SetRotation(data.Rotation.z);
    terrain->SetLocalScale(data.Scale);

    auto shape = terrain->GetInChildren<Shape>();
    shape->IsFilled = data.FillMode == TerrainFillMode::Normal;
    data.PathData.CopyTo(*shape);
    if (shape->IsFilled && !data.fillCollider) KeepOnlyEdge(*shape);
  }

  static void KeepOnlyEdge(const Shape& shape) {
    // The solid collider is only switched off. The edge that follows the outline takes over from
    // it.
    if (auto solid = shape.Get<ShapeCollider>()) solid->SetEnabled(false);
    auto edge = shape.object->Add<EdgeCollider>();
    edge->Points = shape.Outline();
    edge->IsClosed = shape.IsClosed;
  }

  Template defaultTemplate;
};
DESCRIBE(TerrainLoader, defaultTemplate)
