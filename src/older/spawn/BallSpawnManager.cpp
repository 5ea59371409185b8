#include "older/spawn/BallSpawnManager.h"

#include "classic/BallTypeData.h"
#include "level/core/InteractionManager.h"
#include "level/core/LevelInitializer.h"
#include "level/core/TickBase.h"

DESCRIBE(BallSpawnManager, UseNewSpawnSystem, AllSpawnStopControl, FirstBallSpawnInfoObjects,
         NormalBallSpawnInfoObjects, GetCurrentNormalBallsColors, field)

void BallSpawnManager::OnAwake() {
  auto level = LevelInitializer::Instance;
  if (level && level->CurrentScriptableLevel) record = level->CurrentScriptableLevel->classicLevel;
  FirstBallSpawnInfoObjects = record.firstlBallSpawnInfo;
  NormalBallSpawnInfoObjects = record.normalBallSpawnInfo;
}

void BallSpawnManager::OnStart() {
  SpawnPointManager::Instance->OnFieldSpawns.Add(this, &BallSpawnManager::OnFieldSpawns);
}

// --- fields
void BallSpawnManager::OnFieldSpawns(int fieldIndex, bool isStarted) {
  AllSpawnStopControl = !isStarted;
  if (!isStarted) return;
  StartAllCreates();
  if (fieldIndex == field) OnSpawnsGoOn.Raise();
}

void BallSpawnManager::StartAllCreates() {
  int current = SpawnPointManager::Instance->CurrentFieldIndex;
  if (current == field) return;
  bool isFirst = std::exchange(field, current) == -1;
  if (!isFirst) FirstBallSpawnInfoObjects.clear();  // those were for the field above
  TakeListsOfField();
  OnFieldBegins.Raise();
}

// What a field doesn't say stays as it was above.
void BallSpawnManager::TakeListsOfField() {
  for (auto& lists : record.spawnInfosPerGameField) {
    if (lists.gameFieldIndex != field) continue;
    if (!lists.firstSpawnInfo.empty()) FirstBallSpawnInfoObjects = lists.firstSpawnInfo;
    if (!lists.spawnInfo.empty()) NormalBallSpawnInfoObjects = lists.spawnInfo;
  }
}

Ref<SpawnPoint> BallSpawnManager::SpawnPointAt(int index) const {
  auto points = SpawnPoints();
  return points.empty() ? nullptr : points[std::size_t(index) % points.size()];
}

bool BallSpawnManager::AreColouredBallsAllowed() const {
  static const std::vector<std::string> explosions{"DiscoExplosion", "DiscoDiscoMerge", "RocketDiscoMerge",
                                                   "BombDiscoMerge", "CrossRocketDiscoMerge"};
  return !AllSpawnStopControl && !InteractionManager::IsAnyInteractionRunning(explosions);
}

// --- colours
static std::vector<std::string> ColoursOf(const SpawnList& list) {
  std::vector<std::string> colours;
  for (auto& entry : list)
    for (auto& row : entry.normalBallTypeList) {
      auto colour = GetBallTypeData(row).SubType;
      if (!colour.empty() && std::ranges::count(colours, colour) == 0) colours.push_back(colour);
    }
  return colours;
}
std::vector<std::string> BallSpawnManager::GetCurrentNormalBallsColors() const {
  auto colours = ColoursOf(FirstBallSpawnInfoObjects);
  if (colours.empty()) colours = ColoursOf(NormalBallSpawnInfoObjects);
  if (!colours.empty()) return colours;
  for (auto& ball : BallManager::Instance->GetBallByMainTypeAsList("Normal"))
    if (std::ranges::count(colours, ball->SubType) == 0) colours.push_back(ball->SubType);
  return colours;
}

// --- a step of the level's beginning: all but the coloured balls
class TickStartAllCreates : public TickBase {
  Routine Tick() override {
    BallSpawnManager::Instance->StartAllCreates();
    co_return;
  }
};
DESCRIBE(TickStartAllCreates)
