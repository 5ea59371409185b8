#include "level/core/TerrainChecker.h"

#include "engine/Scenes.h"
#include "engine/Shape.h"
#include "level/core/BallManager.h"
#include "level/core/LevelDesignManager.h"
#include "level/core/SpawnPointManager.h"
#include "level/core/TickBase.h"

DESCRIBE(TerrainChecker, InitTerrainBounds, StartColliderCheck, StopColliderCheck)

void TerrainChecker::InitTerrainBounds() {
  TerrainPolygons.clear();
  for (auto& terrain : LevelDesignManager::Instance->object->GetAllInChildren<Shape>()) {
    if (!terrain->IsFilled || !terrain->IsClosed) continue;
    auto outline = terrain->Outline();
    for (auto& point : outline) point = terrain->object->ToWorld(point);
    TerrainPolygons.emplace_back(outline);
  }
}

void TerrainChecker::StartColliderCheck() {
  StopColliderCheck();
  check = Run(ColliderCheck());
}
Routine TerrainChecker::ColliderCheck() {
  for (;;) {
    co_await EndOfFrame();
    FreeBalls();
  }
}

static bool IsStuck(const TerrainPolygon& polygon, Vector2 ball) {
  constexpr float reach = 0.5f;
  for (Vector2 side : {Vector2{-reach, 0}, Vector2{reach, 0}, Vector2{0, reach}, Vector2{0, -reach}})
    if (polygon.Has(ball + side)) return true;
  return false;
}

void TerrainChecker::FreeBalls() const {
  auto spawnPoints = SpawnPointManager::Instance;
  for (auto& polygon : TerrainPolygons)
    for (auto& [index, ball] : BallManager::Instance->BallsByTransformsForTerrain) {
      if (!ball || !IsStuck(polygon, ball->Position())) continue;
      Ref<SpawnPoint> back;
      if (spawnPoints->TryGetSpawnPointForStuckBall(spawnPoints->CurrentFieldIndex, back))
        ball->SetPosition(back->object->Position());
      else Log::Error("{0} is stuck, and field {1} has no spawn point", ball->Name, spawnPoints->CurrentFieldIndex);
    }
}

class TerrainCheckStep : public TickBase {
  Routine Tick() override {
    if (TerrainChecker::Instance) Switch(*TerrainChecker::Instance);
    else Log::Error("TerrainChecker Instance not found!");
    co_return;
  }
  virtual void Switch(TerrainChecker& checker) = 0;
};
class TickStartTerrainCheck : public TerrainCheckStep {
  void Switch(TerrainChecker& checker) override {
    checker.InitTerrainBounds();
    checker.StartColliderCheck();
  }
};
class TickStopTerrainCheck : public TerrainCheckStep {
  void Switch(TerrainChecker& checker) override { checker.StopColliderCheck(); }
};
DESCRIBE(TickStartTerrainCheck)
DESCRIBE(TickStopTerrainCheck)
