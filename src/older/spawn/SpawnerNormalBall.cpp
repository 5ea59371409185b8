/*
 * Replaces coloured balls by pairing each entry of the field's lists with the spawn points it may
 * use. StartSpawn builds these pairs in CurrentBalls and credits the balls in play to them; a
 * coroutine then offers each entry one ball per round. CurrentAmount ties the two together: it
 * rises for a ball found as for a ball spawned.
 */
#include "older/spawn/SpawnerNormalBall.h"

#include "level/balls/BallManager.h"
#include "older/spawn/TodaysEntries.h"

DESCRIBE(SpawnerNormalBall, WaitTimeNormalBall)

// One entry uses all spawn points; several have one each.
void SpawnerNormalBall::AddEntries() {
  auto& manager = *BallSpawnManager::Instance;
  auto entries = TodaysEntriesOf(manager.NormalBallSpawnInfoObjects);
  for (int i = 0; i < int(entries.size()); ++i) {
    auto points = entries.size() == 1 ? manager.SpawnPoints() : SpawnPointManager::Points{manager.SpawnPointAt(i)};
    auto entry = std::make_shared<SpawnGroupDataEntry>(entries[std::size_t(i)]);
    if (!entry->SubTypesWithSliders.empty() && !points.empty() && points[0]) CurrentBalls.push_back({entry, points});
  }
}

static bool Has(const SpawnGroupDataEntry& entry, const std::string& colour) {
  return std::ranges::count(entry.SubTypesWithSliders, colour, &SubTypeWithOptions::SubType) > 0;
}

// In turn, each for an entry of its colour. Balls of other colours don't count, and aren't replaced.
void SpawnerNormalBall::CountBalls() {
  for (auto& ball : BallManager::Instance->GetBallByMainTypeAsList("Normal")) {
    ball->SetConnectedSpawnEntry(nullptr);
    for (std::size_t tries = 0; tries < CurrentBalls.size() && !ball->GetConnectedSpawnEntry(); ++tries) {
      // The index runs on from ball to ball, so entries with the same colour share: with two red
      // entries, three red balls go to the first, the second and the first again.
      auto& entry = CurrentBalls[LastIndexForAlreadyExistingBalls++ % CurrentBalls.size()].entry;
      if (!Has(*entry, ball->SubType)) continue;
      ball->SetConnectedSpawnEntry(entry);
      ++entry->CurrentAmount;
    }
  }
}

void SpawnerNormalBall::StartSpawn() {
  // The order matters: balls can be counted only for entries that exist, and spawning before the
  // count would bring too many.
  StopSpawn();
  CurrentBalls.clear();
  AddEntries();
  CountBalls();
  spawning = Run(Spawn());
}

void SpawnerNormalBall::SpawnOne(NormalSpawnInfo& info) {
  if (!SpawnPoint::CheckCanSpawn(*info.entry)) return;
  auto& point = info.SpawnPointsToSpawn[info.LastSpawnedSpawnPointIndex];
  // The turn passes on even if the point is missing or refuses, so one blocked point doesn't hold
  // up the rest.
  info.LastSpawnedSpawnPointIndex = (info.LastSpawnedSpawnPointIndex + 1) % info.SpawnPointsToSpawn.size();
  if (point && point->TrySpawnBall(info.entry)) ++info.entry->CurrentAmount;
}

Routine SpawnerNormalBall::Spawn() {
  for (;; co_await Seconds(BallSpawnManager::FrameTime * float(WaitTimeNormalBall)))
    if (BallSpawnManager::Instance->AreColouredBallsAllowed())
      for (auto& info : CurrentBalls) SpawnOne(info);
}
