/*
 * Tops up obstacles and goal balls in one shared loop, while the two subclasses supply the kinds
 * and, for goal balls, a tighter limit. StartSpawn takes the infos anew and counts what is in play
 * before the loop begins. Each round then calls Refill for each info, which limits the number by
 * the goal, if there is one.
 */
#include "older/spawn/SpawnerRefill.h"

#include "level/core/GameStateManager.h"
#include "level/goals/MissionEntry.h"
#include "older/spawn/BallSpawnManager.h"

DESCRIBE(SpawnerRefill, WaitTime)
DESCRIBE(SpawnerObstacleBall)
DESCRIBE(SpawnerMissionBall)

static const SpawnList& Lists() { return BallSpawnManager::Instance->NormalBallSpawnInfoObjects; }

void SpawnerRefill::StartSpawn() {
  StopSpawn();
  infos = Infos();
  for (auto& info : infos) info.CountBalls();
  spawning = Run(Spawn());
}

Routine SpawnerRefill::Spawn() {
  auto& manager = *BallSpawnManager::Instance;
  for (;; co_await Seconds(BallSpawnManager::FrameTime * float(WaitTime))) {
    // The pause still follows, since continue goes through the loop's last expression.
    if (!manager.AreColouredBallsAllowed() || GameStateManager::IsWon()) continue;
    for (auto& info : infos)
      while (Refill(info) > 0 && !manager.UseNewSpawnSystem) {}  // the older system brings all at once
  }
}

int SpawnerRefill::MostFor(const ObjectSpawnInfo& info, const MissionEntry& goal) const {
  // With 5 allowed in play and a goal at 8 of 10, this gives 2.
  return std::min(info.MaxAmount, goal.MaxAmount - goal.CurrentAmount);
}

int SpawnerRefill::Refill(ObjectSpawnInfo& info) {
  auto* goal = info.Goal();
  int most = goal ? MostFor(info, *goal) : info.MaxAmount;
  bool isRuled = goal || !BallSpawnManager::Instance->UseNewSpawnSystem;
  if (!isRuled || Lists()[0].MissionBallSpawnType == MissionBallSpawnType::DestroySingle) return info.SpawnOnce(most);

  int current = info.CurrentAmount();
  // DestroyAllCounter is what a wave still has to bring. With most at 3 and none in play it
  // becomes 3, and falls as they come. At 0 the limit is the current number, so nothing is
  // replaced until the last one has gone.
  if (current == 0 && info.DestroyAllCounter < 1) info.DestroyAllCounter = most;
  int spawned = info.SpawnOnce(std::min(most, current + info.DestroyAllCounter));
  info.DestroyAllCounter -= spawned;
  return spawned;
}

// --- obstacles
ObjectSpawnInfos SpawnerObstacleBall::Infos() const {
  auto all = InfosOf(Lists(), &AllObjectsSpawnInfo::obstacleTypeList);
  for (auto& info : all) info.waitsAtFullPoint = info.Goal();
  return all;
}

// --- goal balls
ObjectSpawnInfos SpawnerMissionBall::Infos() const {
  return InfosOf(Lists(), &AllObjectsSpawnInfo::missionBallTypeList);
}
// A fragile one becomes four. The last ones come one at a time, so that none is left over.
int SpawnerMissionBall::MostFor(const ObjectSpawnInfo& info, const MissionEntry& goal) const {
  static constexpr int pieces = 4;
  int most = SpawnerRefill::MostFor(info, goal);
  // With a goal of 20 this begins at 16, since 16 + 4 reaches it; at 15 the usual limit holds.
  bool isLast = info.type.MainType == "MissionFragileCollect" && goal.CurrentAmount + pieces >= goal.MaxAmount;
  return isLast ? std::min(most, 1) : most;
}
