/*
 * Holds the spawn lists that the spawning systems read, and tells them through two events when to
 * look again. The lists begin as copies from the level record. When the current field changes,
 * StartAllCreates fits them to it and raises OnFieldBegins. OnFieldSpawns opens and closes the
 * gate for coloured balls, while triggers and overflowing water go through Swap, which puts
 * another normal list in place. A view that has come to rest and a swap both raise OnSpawnsGoOn.
 */
#include "older/spawn/BallSpawnManager.h"

#include "classic/BallTypeData.h"
#include "level/core/InteractionManager.h"
#include "level/core/LevelInitializer.h"
#include "level/core/TickBase.h"
#include "level/goals/MissionsManager.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/chains/LevelObjChain.h"
#include "level/obstacles/locks/Padlock.h"
#include "level/obstacles/water/LevelObjWater.h"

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
  SpawnPointManager::Instance->OnTrigger.Add(this, &BallSpawnManager::OnTrigger);
  LevelObjWater::Overflows.Add(this, [this](const LevelObjWater& water) {
    Swap(record.spawnCondition.SwapOf(&SpawnInfoList::waterIndex, NumberIn(water.LevelObjName)));
  });
}

// --- fields
void BallSpawnManager::OnFieldSpawns(int fieldIndex, bool isStarted) {
  AllSpawnStopControl = !isStarted;
  if (!isStarted) return;
  // The field has to begin before OnSpawnsGoOn is raised, so that listeners find its lists and
  // points. If the level's first step has begun it already, this call does nothing.
  StartAllCreates();
  if (fieldIndex == field) OnSpawnsGoOn.Raise();
}

void BallSpawnManager::StartAllCreates() {
  int current = SpawnPointManager::Instance->CurrentFieldIndex;
  if (current == field) return;
  // Set before the event, because SpawnPoints reads it. An old value of -1 marks the first field,
  // and only then are the balls already there noted as placed.
  bool isFirst = std::exchange(field, current) == -1;
  if (!isFirst) FirstBallSpawnInfoObjects.clear();  // those were for the field above
  else
    for (auto& [index, ball] : BallManager::Instance->BallsByIndex) placed.push_back(index);
  record.TakeListsOfField(field, FirstBallSpawnInfoObjects, NormalBallSpawnInfoObjects);
  OnFieldBegins.Raise();
}

Ref<SpawnPoint> BallSpawnManager::SpawnPointAt(int index) const {
  auto points = SpawnPoints();
  // With 3 points, index 7 gives point 1.
  return points.empty() ? nullptr : points[std::size_t(index) % points.size()];
}

bool BallSpawnManager::AreColouredBallsAllowed() const {
  static const std::vector<std::string> explosions{"DiscoExplosion", "DiscoDiscoMerge", "RocketDiscoMerge",
                                                   "BombDiscoMerge", "CrossRocketDiscoMerge"};
  return !AllSpawnStopControl && !InteractionManager::IsAnyInteractionRunning(explosions);
}

// --- other balls from now on
void BallSpawnManager::Swap(const SpawnInfoList* swap) {
  if (!swap) return;
  // The lists of the first balls stay as they are. BallSpawnRoutines reads this list anew each
  // frame for its coloured balls, but its obstacle and goal balls need the event to start over.
  NormalBallSpawnInfoObjects = swap->Lists();
  OnSpawnsGoOn.Raise();
}

// A lock that has held something changes nothing: what it held does.
void BallSpawnManager::OnTrigger(const std::string& triggerId) {
  auto& swaps = record.spawnCondition;
  // Goals come first, and a match ends the search even if it brings no swap: Swap takes null as no
  // change.
  for (auto& goal : MissionsManager::Instance->MissionEntries->Entries)
    if (triggerId == goal.SpawnTrigger()) return Swap(swaps.SwapOfGoal(goal.MainType, goal.SubType));
  auto levelObj = LevelObjsManager::Instance->GetLevelObjByName(triggerId);
  auto lock = levelObj ? levelObj->Get<Padlock>() : nullptr;
  if (lock && lock->LockData.LockedObjName.empty()) Swap(swaps.SwapOf(&SpawnInfoList::lockIndex, NumberIn(triggerId)));
  if (levelObj && levelObj->Get<LevelObjChain>()) Swap(swaps.SwapOf(&SpawnInfoList::chainIndex, NumberIn(triggerId)));
}

// --- colours
static std::vector<std::string> ColoursOf(const SpawnList& list) {
  std::vector<std::string> colours;
  for (auto& entry : list)
    for (auto& row : entry.normalBallTypeList) {
      auto colour = GetBallTypeData(row).SubType;
      // Keeps each colour once, in the order in which the rows first name it.
      if (!colour.empty() && std::ranges::count(colours, colour) == 0) colours.push_back(colour);
    }
  return colours;
}
std::vector<std::string> BallSpawnManager::GetCurrentNormalBallsColors() const {
  auto colours = ColoursOf(FirstBallSpawnInfoObjects);
  // The first lists win as long as they name a colour, even after their balls have fallen. The
  // balls on the field count only if neither list names one.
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
