/*
 * Turns the entries of a point's spawn groups into coroutines that make balls one at a time. A
 * start first runs the first group until its entries have ended, then the connected group, whose
 * entries for goal balls join later. An attempt has to pass CheckCanSpawn, which keeps the entry's
 * limit, and TrySpawnBall, which draws a sub type, asks the goals and builds the ball.
 * CurrentAmount lies in the entry, so points that share a group fill it together. The groups have
 * to be connected before StartAllEntrySpawns, or there is nothing to run.
 */
#include "level/core/SpawnPoint.h"

#include "engine/DescribeShared.h"
#include "engine/Time.h"
#include "level/balls/BallManager.h"
#include "level/balls/BallTypesDataManager.h"
#include "level/balls/IDestroyLayered.h"
#include "level/balls/IIceLayered.h"
#include "level/balls/IIceable.h"
#include "level/core/GameStateManager.h"
#include "level/core/InteractionManager.h"
#include "level/core/SpawnPointManager.h"
#include "level/view/CameraSizeManager.h"

DESCRIBE(SpawnPoint, Data, StartAllEntrySpawns, StopAllEntrySpawns, ConnectedFirstSpawnData, ConnectedSpawnData,
         AreAllSpawnCorsDone, GetForceVector, GetSpawnPositionInsideSpawnArea, TryToConnectAssignedSpawnDataGroup)

// --- the level file
void SpawnPoint::LoadData(const SpawnPointSaveData& data) {
  Data = data.SpawnData;
  Rotation = data.Rotation;
  ScaleX = data.Scale.x;
  ScaleY = data.Scale.y;
  object->SetPosition(data.Position);
  object->Name = Format("SpawnPoint{0}", Data.SpawnPointIndex);
}
SpawnPointSaveData SpawnPoint::SaveData() { return {object->Position(), Rotation, {ScaleX, ScaleY, 1}, Data}; }

void SpawnPoint::TryToAddThisToSpawnPointsPerField() {
  if (!SpawnPointManager::Instance->TryAddToSpawnPointsPerField(this))
    Log::Error("There was an error adding this to SpawnPointsPerField : {0}", object->Name);
}

void SpawnPoint::TryToConnectAssignedSpawnDataGroup() {
  auto manager = SpawnPointManager::Instance;
  // The first group is optional: its result is dropped, and an unknown name just leaves
  // ConnectedFirstSpawnData null.
  manager->TryGetSpawnPointGroupData(Data.AssignedFirstSpawnGroupDataName, ConnectedFirstSpawnData);
  bool hasGroup = manager->TryGetSpawnPointGroupData(Data.AssignedSpawnGroupDataName, ConnectedSpawnData);
  if (!hasGroup && !manager->IsWithoutGroups())
    Log::Error("There was an error getting SpawnGroupData for SpawnPoint : {0}", object->Name);
}

// --- when balls come
void SpawnPoint::StartAllEntrySpawns() {
  // Comes before the test for a win, so that a start after the win still ends what was running.
  // Without it a restart would leave two coroutines for an entry.
  StopAllEntrySpawns();
  if (GameStateManager::IsWon()) return;
  SpawnStarterCor = Run(StartFirstAndContiniousSpawns());
}
void SpawnPoint::StopAllEntrySpawns() {
  // The starter goes first, since it is what adds to SpawnCors.
  SpawnStarterCor.Stop();
  for (auto& spawning : std::exchange(SpawnCors, {})) spawning.Stop();
}
bool SpawnPoint::AreAllSpawnCorsDone() const {
  return std::ranges::none_of(SpawnCors, [](auto& spawning) { return spawning.IsRunning(); });
}

// Goal balls begin late, so that they lie among the others.
Routine SpawnPoint::StartFirstAndContiniousSpawns() {
  if (ConnectedFirstSpawnData) {
    for (auto& entry : ConnectedFirstSpawnData->Entries)
      SpawnCors.push_back(Run(SpawnFirstEntryCor(SpawnEntry(ConnectedFirstSpawnData, &entry))));
    while (!AreAllSpawnCorsDone()) co_await NextFrame();
  }
  SpawnCors.clear();
  if (!ConnectedSpawnData) co_return;
  StartEntries(false);
  // The test comes before the first wait, so goal balls can begin at once if the others have
  // nothing to fill.
  for (float waited = 0; !IsTimeForMissionBalls(waited); waited += Time::Delta()) co_await EndOfFrame();
  StartEntries(true);
}

void SpawnPoint::StartEntries(bool ofMissions) {
  for (auto& entry : ConnectedSpawnData->Entries)
    if (entry.ShouldCheckMission == ofMissions)
      SpawnCors.push_back(Run(SpawnEntryCor(SpawnEntry(ConnectedSpawnData, &entry))));
}

bool SpawnPoint::IsTimeForMissionBalls(float waited) const {
  float all = 0, there = 0;
  for (auto& entry : ConnectedSpawnData->Entries) {
    if (entry.ShouldCheckMission) continue;
    all += float(entry.MaxAmount);
    there += float(entry.CurrentAmount);
  }
  auto manager = SpawnPointManager::Instance;
  // With limits of 20 and 10 and counts of 9 and 6, 15 / 30 gives 0.5, which reaches a trigger of
  // 0.5. The test for 0 comes first and keeps the division from having a zero below.
  return all == 0 || there / all >= manager->MissionBallSpawnTriggerPercentage ||
         waited >= manager->MissionBallSpawnTriggerMaxWaitTime;
}

// The first failed attempt ends it, whatever the cause: a full entry, a running merge or a goal
// that needs no more.
Routine SpawnPoint::SpawnFirstEntryCor(SpawnEntry entry) {
  while (TrySpawnAndCount(entry)) co_await Seconds(entry->SpawnCooldown);
}
// Unlike a first entry it does not end on a failure but tries again after the cooldown, so the
// entry fills up once its count has fallen. The first attempt comes without a wait.
Routine SpawnPoint::SpawnEntryCor(SpawnEntry entry) {
  for (;; co_await Seconds(entry->SpawnCooldown)) TrySpawnAndCount(entry);
}
bool SpawnPoint::TrySpawnAndCount(SpawnEntry entry) {
  bool isSpawned = CheckCanSpawn(*entry) && TrySpawnBall(entry);
  if (isSpawned) ++entry->CurrentAmount;
  return isSpawned;
}

bool SpawnPoint::CheckCanSpawn(SpawnGroupDataEntry& entry) {
  static const std::vector<std::string> merges{"DiscoDiscoMerge", "RocketDiscoMerge", "BombDiscoMerge"};
  if (InteractionManager::IsAnyInteractionRunning(merges)) return false;
  bool refillsWhenEmpty = entry.SpawnTriggerType == SpawnTriggerTypeEnum::DestroyAll;
  if (entry.CurrentAmount >= entry.MaxAmount) {
    // With DestroyAll and a limit of 5, the attempt after the fifth ball sets the flag. At counts
    // of 4 to 1 nothing comes; at 0 the flag falls and the entry fills again.
    if (refillsWhenEmpty) entry.IsWaitingDestroyAll = true;
    return false;
  }
  if (entry.CurrentAmount == 0 && refillsWhenEmpty) entry.IsWaitingDestroyAll = false;
  return !entry.IsWaitingDestroyAll;
}

// --- which ball
static int PickByPercentage(const std::vector<SubTypeWithOptions>& options) {
  std::int64_t all = 0;  // a file may say anything
  for (auto& option : options) all += option.Percentage;
  // The upper bound leaves room for the + 1 below, which would overflow at the largest int.
  all = std::clamp<std::int64_t>(all, 0, std::numeric_limits<int>::max() - 1);
  std::int64_t drawn = Random::Range(0, int(all) + 1);  // 0 takes the first, whatever its weight
  // With weights of 30 and 70, drawn lies between 0 and 100: up to 30 the first option is taken,
  // from 31 on the second.
  for (int i = 0; i < int(options.size()); ++i)
    if ((drawn -= options[i].Percentage) <= 0) return i;
  // Reached when the weights add up to less than 0: with a single -5, drawn goes from 0 to 5 and
  // the loop finds nothing.
  return 0;
}

static const SubTypeWithOptions& Pick(SpawnGroupDataEntry& entry) {
  auto& options = entry.SubTypesWithSliders;
  int count = int(options.size());
  switch (entry.SpawnType) {
    case SpawnTypeEnum::Random:
      return options[Random::Range(0, count)];
    case SpawnTypeEnum::Ordered:
      // Steps on before the use: from 0, three options come as 1, 2, 0. Unsigned numbers keep a
      // negative counter from giving a negative index.
      entry.OrderedCounter = int((unsigned(entry.OrderedCounter) + 1) % unsigned(count));  // a file may say anything
      return options[entry.OrderedCounter];
    default:
      return options[PickByPercentage(options)];
  }
}

bool SpawnPoint::TrySpawnBall(SpawnEntry entry) {
  // Pick relies on this: without options it would divide by 0 or read past the end.
  if (entry->SubTypesWithSliders.empty()) {
    Log::Error("Error : SpawnPoint : Subtypes list is null or empty! Can't spawn...");
    return false;
  }
  auto& option = Pick(*entry);
  if (entry->ShouldCheckMission && !CanMissionSpawnMore.Ask(entry->MainType, option.SubType).value_or(true))
    return false;
  if (!CanObstaclesTakeMore.Ask(entry->MainType).value_or(true)) return false;
  auto ball = SpawnBall(entry->MainType, option);
  // Through this link SetAllBallsConnectedSpawnEntryNull can take the ball off the entry's count
  // again.
  if (ball) ball->SetConnectedSpawnEntry(entry);
  return bool(ball);
}

Ref<BallBase> SpawnPoint::SpawnBall(const std::string& mainType, const SubTypeWithOptions& option) {
  Template made;
  if (!BallTypesDataManager::Instance->TryGetBallTemplateByType(mainType, made)) return nullptr;
  auto ball = made.Create<BallBase>(GetSpawnPositionInsideSpawnArea(), BallManager::Instance->object);
  if (auto iceable = ball->Get<IIceable>(); iceable && option.IsIced) iceable->AddIce();
  if (auto layered = ball->Get<IDestroyLayered>()) layered->SetDestroyAmount(option.AmountToDestroy);
  if (auto layered = ball->Get<IIceLayered>())
    layered->SetMainAndSubTypeToSpawn(option.MainTypeToSpawn, option.SubTypeToSpawn);
  if (auto body = ball->Get<Body>()) body->Push(GetForceVector());
  ball->ChangeToType(option.SubType);
  OnBallSpawned.Raise();
  return ball;
}

// Unless there is ground on the way down from there.
Vector2 SpawnPoint::GetSpawnPosition() const {
  Vector2 place = object->Position();
  auto camera = CameraSizeManager::Instance;
  float more = camera ? camera->SeenMoreAbove(Data.AssignedFieldIndex) : 0;
  Vector2 above = place + Vector2{0, more};
  // No ray is cast when there is no extra height, and ground in between keeps the place from the
  // level file.
  return more > 0 && Physics::Ray(place, above, {"Terrain"}).empty() ? above : place;
}
Vector2 SpawnPoint::GetSpawnPositionInsideSpawnArea() const {
  // The root makes up for the area growing with the square of the distance: a draw of 0.25 gives
  // half the radius, and that inner disc is a quarter of the whole.
  float distance = Data.SpawnAreaSize * std::sqrt(Random::Range(0.0f, 1.0f));  // all parts of the disc alike
  return GetSpawnPosition() + Vector2{distance, 0}.Turned(Random::Range(0.0f, 360.0f));
}
Vector2 SpawnPoint::GetForceVector() const {
  return Vector2{0, Data.SpawnForceStrength}.Turned(Data.SpawnForceRotation);
}
