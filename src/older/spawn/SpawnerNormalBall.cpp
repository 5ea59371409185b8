#include "older/spawn/SpawnerNormalBall.h"

#include "classic/BallTypeData.h"
#include "level/balls/BallManager.h"

DESCRIBE(SpawnerNormalBall, WaitTimeNormalBall)

static SpawnTypeEnum TodaysNameOf(NormalBallSpawnType type) {
  return type == NormalBallSpawnType::Random          ? SpawnTypeEnum::Random
         : type == NormalBallSpawnType::OrderedRandom ? SpawnTypeEnum::Ordered
                                                      : SpawnTypeEnum::Percentage;
}

static SpawnEntry EntryOf(const AllObjectsSpawnInfo& rows, NormalBallSpawnType type, int most) {
  static constexpr int fine = 1000;  // so that a draw of 0 hardly favours the first
  auto entry = std::make_shared<SpawnGroupDataEntry>();
  entry->MainType = "Normal";
  entry->ShouldCheckMission = false;
  entry->SpawnType = TodaysNameOf(type);
  entry->MaxAmount = most;
  entry->OrderedCounter = -1;  // the first colour comes first
  for (auto& row : rows.normalBallTypeList)
    if (auto colour = GetBallTypeData(row); colour.IsKnown())
      entry->SubTypesWithSliders.push_back(
          {.MainType = "Normal", .SubType = colour.SubType, .Percentage = row.amount * fine, .IsIced = row.iced});
  return entry;
}

// One entry uses all spawn points; several have one each and share out the number of balls.
void SpawnerNormalBall::AddEntries() {
  auto& manager = *BallSpawnManager::Instance;
  auto& lists = manager.NormalBallSpawnInfoObjects;
  int count = int(lists.size());
  for (int i = 0; i < count; ++i) {
    auto& rows = lists[std::size_t(i)];
    auto type = lists[0].NormalBallSpawnType;
    int share = lists[0].BallSpawnCount / count;
    int most = type == NormalBallSpawnType::PercentagesBall ? rows.AmountOfColours()
               : i < count - 1                              ? share
                                                            : lists[0].BallSpawnCount - share * (count - 1);
    auto points = count == 1 ? manager.SpawnPoints() : SpawnPointManager::Points{manager.SpawnPointAt(i)};
    auto entry = EntryOf(rows, type, most);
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
      auto& entry = CurrentBalls[LastIndexForAlreadyExistingBalls++ % CurrentBalls.size()].entry;
      if (!Has(*entry, ball->SubType)) continue;
      ball->SetConnectedSpawnEntry(entry);
      ++entry->CurrentAmount;
    }
  }
}

void SpawnerNormalBall::StartSpawn() {
  StopSpawn();
  CurrentBalls.clear();
  AddEntries();
  CountBalls();
  spawning = Run(Spawn());
}

void SpawnerNormalBall::SpawnOne(NormalSpawnInfo& info) {
  if (!SpawnPoint::CheckCanSpawn(*info.entry)) return;
  auto& point = info.SpawnPointsToSpawn[info.LastSpawnedSpawnPointIndex];
  info.LastSpawnedSpawnPointIndex = (info.LastSpawnedSpawnPointIndex + 1) % info.SpawnPointsToSpawn.size();
  if (point && point->TrySpawnBall(info.entry)) ++info.entry->CurrentAmount;
}

Routine SpawnerNormalBall::Spawn() {
  for (;; co_await Seconds(BallSpawnManager::FrameTime * float(WaitTimeNormalBall)))
    if (BallSpawnManager::Instance->AreColouredBallsAllowed())
      for (auto& info : CurrentBalls) SpawnOne(info);
}
