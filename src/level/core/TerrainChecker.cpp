#include "level/core/TerrainChecker.h"

#include "engine/Physics.h"
#include "engine/Shape.h"
#include "level/balls/BallManager.h"
#include "level/core/LevelDesignManager.h"
#include "level/core/SpawnPointManager.h"
#include "level/core/TickBase.h"

DESCRIBE(TerrainChecker, TerrainPolygons, InitTerrainBounds, StartColliderCheck, StopColliderCheck)

void TerrainChecker::InitTerrainBounds() {
  TerrainPolygons.clear();
  for (auto& terrain : LevelDesignManager::Instance->object->GetAllInChildren<Shape>()) {
    if (!terrain->IsFilled || !terrain->IsClosed) continue;
    auto& polygon = TerrainPolygons.emplace_back(terrain->Outline());
    for (auto& point : polygon) point = terrain->object->ToWorld(point);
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

// --- inside is where an odd number of edges passes to the right
static bool PassesToTheRight(Vector2 from, Vector2 to, Vector2 point) {
  if ((from.y > point.y) == (to.y > point.y)) return false;
  return point.x < Mix(from.x, to.x, (point.y - from.y) / (to.y - from.y));
}

bool TerrainChecker::isInside(const Polygon& polygon, Vector2 point) {
  if (polygon.size() < 3) return false;
  bool isInside = false;
  Vector2 from = polygon.back();
  for (Vector2 to : polygon) {
    isInside ^= PassesToTheRight(from, to, point);
    from = to;
  }
  return isInside;
}

// Whether one of the ball's sides is inside. Every ball asks in every frame, so the many edges that lie wholly above or
// below it cost next to nothing.
static bool IsStuck(const TerrainChecker::Polygon& polygon, Vector2 ball, float reach) {
  if (polygon.empty()) return false;
  const Vector2 sides[]{ball + Vector2{-reach, 0}, ball + Vector2{reach, 0}, ball + Vector2{0, reach},
                        ball + Vector2{0, -reach}};
  const float top = ball.y + reach, bottom = ball.y - reach;
  bool isInside[4]{};
  Vector2 from = polygon.back();
  for (Vector2 to : polygon) {
    if (std::min(from.y, to.y) <= top && std::max(from.y, to.y) >= bottom)
      for (int i = 0; i < 4; ++i) isInside[i] ^= PassesToTheRight(from, to, sides[i]);
    from = to;
  }
  return isInside[0] || isInside[1] || isInside[2] || isInside[3];
}

static bool IsStuck(const TerrainChecker::Polygon& polygon, Ref<Object> ball) {
  const Vector2 position = ball->Position();
  if (!IsStuck(polygon, position, 0.5f)) return false;
  auto capsule = ball->Get<CapsuleCollider>();  // a carrot lies flatter than a ball
  return !capsule || IsStuck(polygon, position, std::min({0.5f, capsule->Size.x / 2, capsule->Size.y / 2}));
}

void TerrainChecker::FreeBalls() const {
  auto spawnPoints = SpawnPointManager::Instance;
  for (auto& polygon : TerrainPolygons)
    for (auto& [index, ball] : BallManager::Instance->BallsByTransformsForTerrain) {
      if (!ball || !IsStuck(polygon, ball)) continue;
      Ref<SpawnPoint> back;
      if (spawnPoints->TryGetSpawnPointForStuckBall(spawnPoints->CurrentFieldIndex, back))
        ball->SetPosition(back->GetSpawnPosition());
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
