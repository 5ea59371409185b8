#include "level/core/SpawnPoint.h"

#include "level/core/BallManager.h"
#include "level/core/BallTypesDataManager.h"
#include "level/core/SpawnPointManager.h"

DESCRIBE(SpawnPoint, Data)

void SpawnPoint::LoadData(const SpawnPointSaveData& data) {
  Data = data.SpawnData;
  Rotation = data.Rotation;
  ScaleX = data.Scale.x;
  ScaleY = data.Scale.y;
  ApplyEdit();
}
SpawnPointSaveData SpawnPoint::SaveData() { return {object->Position(), Rotation, {ScaleX, ScaleY, 1}, Data}; }

void SpawnPoint::OnStart() {
  auto manager = SpawnPointManager::Instance;
  for (auto& name : {Data.AssignedFirstSpawnGroupDataName, Data.AssignedSpawnGroupDataName})
    for (auto& entry : manager->EntriesOf(name)) Run(Spawn(entry));
}

static const SubTypeWithOptions& Pick(const SpawnGroupDataEntry& entry) {
  int all = 0;
  for (auto& type : entry.SubTypesWithSliders) all += type.Percentage;
  int drawn = Random::Range(0, all);
  for (auto& type : entry.SubTypesWithSliders)
    if ((drawn -= type.Percentage) < 0) return type;
  return entry.SubTypesWithSliders.front();
}

Routine SpawnPoint::Spawn(std::shared_ptr<SpawnGroupDataEntry> entry) {
  auto made = BallTypesDataManager::Instance->GetBallTemplateByType(entry->MainType);
  for (; made && !entry->SubTypesWithSliders.empty(); co_await Seconds(entry->SpawnCooldown)) {
    if (entry->CurrentAmount >= entry->MaxAmount) continue;
    ++entry->CurrentAmount;
    Vector2 aside = Vector2{0, Random::Range(0.0f, Data.SpawnAreaSize)}.Turned(Random::Range(0.0f, 360.0f));
    auto ball = made.Create<BallBase>(object->Position() + aside, BallManager::Instance->object);
    ball->SetConnectedSpawnEntry(entry);
    ball->ChangeToType(Pick(*entry).SubType);
  }
}
