/*
 * Turns the filled, closed shapes of a level into polygons in world coordinates and, at the end of
 * each frame, moves balls that reach into them to a spawn point. InitTerrainBounds builds the
 * polygons and FreeBalls reads them, so the bounds must be taken before the check starts, and
 * again if the terrain moves. TickStartTerrainCheck does both in that order; TickStopTerrainCheck
 * ends the loop and leaves the polygons as they are.
 */
#include "level/core/TerrainChecker.h"

#include "engine/Physics.h"
#include "engine/Shape.h"
#include "level/balls/BallManager.h"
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
  // Ends a check that may still run, so that starting twice leaves one loop.
  StopColliderCheck();
  check = Run(ColliderCheck());
}
Routine TerrainChecker::ColliderCheck() {
  for (;;) {
    co_await EndOfFrame();
    FreeBalls();
  }
}

// --- inside is where an odd number of edges passes to the right. Every ball asks in every frame, and only the edges at
// its height are looked at.
TerrainChecker::Ground::Ground(std::span<const Vector2> outline) {
  if (outline.size() < 3) return;
  auto [low, high] = std::ranges::minmax(outline, {}, &Vector2::y);
  // BandOf measures from bottom, so it has to be set before the first call. With bottom 1, an edge
  // from height 1.2 to 2.3 goes into bands 0, 1 and 2.
  bottom = low.y;
  bands.resize(BandOf(high.y) + 1);
  Vector2 from = outline.back();
  for (Vector2 to : outline) {
    for (auto band = BandOf(std::min(from.y, to.y)); band <= BandOf(std::max(from.y, to.y)); ++band)
      bands[band].push_back({from, to});
    from = to;
  }
}
std::size_t TerrainChecker::Ground::BandOf(float height) const {
  static constexpr float bandsPerMetre = 2;
  return std::size_t((height - bottom) * bandsPerMetre);
}

static bool PassesToTheRight(Vector2 from, Vector2 to, Vector2 point) {
  // An end at exactly the point's height counts as not above it, so a corner between edges from 1
  // to 2 and 2 to 3 counts once at height 2. Level edges leave here too, before they could cause a
  // division by 0.
  if ((from.y > point.y) == (to.y > point.y)) return false;
  return point.x < Mix(from.x, to.x, (point.y - from.y) / (to.y - from.y));
}
bool TerrainChecker::Ground::Has(Vector2 point) const {
  // The test against bottom comes first, because a negative difference can't be turned into an
  // unsigned band. An outline with fewer than three corners has no bands, so no point is inside
  // it.
  if (point.y < bottom || BandOf(point.y) >= bands.size()) return false;
  bool isInside = false;
  for (auto& [from, to] : bands[BandOf(point.y)]) isInside ^= PassesToTheRight(from, to, point);
  return isInside;
}

// Whether one of its sides is inside.
static bool IsStuck(const TerrainChecker::Ground& ground, Vector2 ball, float reach) {
  return ground.Has({ball.x - reach, ball.y}) || ground.Has({ball.x + reach, ball.y}) ||
         ground.Has({ball.x, ball.y + reach}) || ground.Has({ball.x, ball.y - reach});
}
static bool IsStuck(const TerrainChecker::Ground& ground, Ref<Object> ball) {
  const Vector2 position = ball->Position();
  // The widest reach is tried first, so that the collider is looked up just for balls near the
  // ground. A capsule of 1 by 0.6 is then tested again with a reach of 0.3.
  if (!IsStuck(ground, position, 0.5f)) return false;
  auto capsule = ball->Get<CapsuleCollider>();  // a carrot lies flatter than a ball
  return !capsule || IsStuck(ground, position, std::min({0.5f, capsule->Size.x / 2, capsule->Size.y / 2}));
}

void TerrainChecker::FreeBalls() const {
  auto spawnPoints = SpawnPointManager::Instance;
  for (auto& ground : TerrainPolygons)
    for (auto& [index, ball] : BallManager::Instance->BallsByTransformsForTerrain) {
      if (!ball || !IsStuck(ground, ball)) continue;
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
