#include "level/core/SpawnPointManager.h"

#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/BallManager.h"
#include "level/core/LevelDataHelper.h"

DESCRIBE(SpawnPointManager, SpawnPointTemplate, CurrentFieldIndex)

void SpawnPointManager::OnEnabled() { BallManager::Instance->OnBallRemove.Add(this, &SpawnPointManager::ForgetBall); }

void SpawnPointManager::ForgetBall(Ref<BallBase> ball) {
  if (auto entry = ball->GetConnectedSpawnEntry()) --entry->CurrentAmount;
}

std::vector<std::shared_ptr<SpawnGroupDataEntry>> SpawnPointManager::EntriesOf(const std::string& group) {
  if (!levelInfo)
    if (auto file = LevelDataHelper::LoadScriptableLevel(StaticPlayerPref::CurrentLevel()))
      levelInfo = file->levelInfo.GetFreshCopyOfLevelInfo();
  std::vector<std::shared_ptr<SpawnGroupDataEntry>> entries;
  if (!levelInfo) return entries;
  for (auto& data : levelInfo->SpawnData.Datas)
    if (data.SpawnGroupDataName == group)
      for (auto& entry : data.Entries) entries.emplace_back(levelInfo, &entry);
  return entries;
}

bool SpawnPointManager::TryGetSpawnPointForStuckBall(int fieldIndex, Ref<SpawnPoint>& spawnPoint) const {
  auto points = object->GetAllInChildren<SpawnPoint>();
  std::erase_if(points, [&](auto& point) { return point->Data.AssignedFieldIndex != fieldIndex; });
  if (points.empty()) return false;
  auto best = std::ranges::find_if(points, [](auto& point) { return point->Data.UseIfBallsStuck; });
  spawnPoint = best != points.end() ? *best : points[std::size_t(Random::Range(0, int(points.size())))];
  return true;
}
