/*
 * Keeps the level's spawn groups, condition swaps and spawn points in maps, and starts, stops and
 * reconnects spawning through them. OnLevelDataLoaded has to fill the groups before Initialize,
 * which registers the child points by field and connects them to their groups. A start can first
 * reconnect the balls that are there, so that they count in CurrentAmount before new ones come.
 * Points and manager share the group objects inside levelInfo, so a count changed in one place
 * holds for every point with that group.
 */
#include "level/core/SpawnPointManager.h"

#include "app/audio/AudioManager.h"
#include "engine/DescribeShared.h"
#include "level/balls/BallTypesDataManager.h"
#include "level/balls/IDestroyLayered.h"
#include "level/core/GameStateManager.h"
#include "level/core/LevelInitializer.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(SpawnPointManager, SpawnPointTemplate, CurrentFieldIndex, MaxFieldIndex, MissionBallSpawnTriggerPercentage,
         MissionBallSpawnTriggerMaxWaitTime, playSpawnSoundForBallsCount, TryStartSpawnsForCurrentField,
         TryStopSpawnsForCurrentField, TryChangeSpawnFromCondition, SpawnGroupDatas, SpawnConditionSwapDatas,
         SpawnPointsPerField, spawnBallAudioControl, TryStartSpawnsForGivenFieldIndex, TryStopSpawnsForGivenFieldIndex,
         TryReconnectAllBallsWithRelevantSpawnPoints, SetAllBallsConnectedSpawnEntryNull, GetAllSpawnGroupDataNames)

// --- the level's data
void SpawnPointManager::OnEnabled() {
  if (auto level = LevelInitializer::Instance)
    level->OnLevelDataLoaded.Add(this, &SpawnPointManager::OnLevelDataLoaded);
  if (auto fields = LevelFieldsManager::Instance)
    fields->OnCurrentFieldChange.Add(this, &SpawnPointManager::OnFieldIndexChanged);
}

template <class T> static void AddOnce(OrderedMap<std::string, T>& map, const std::string& name, T value) {
  // Of two equal names the first stays; the later one is logged and dropped.
  if (map.Has(name)) Log::Error("Can't add {0} to dictionary! Name already exists...", name);
  else map[name] = std::move(value);
}

// Such balls never come, and nobody would know why.
static void ReportUnknownTypes(const SpawnGroupData& group) {
  auto types = BallTypesDataManager::Instance;
  for (auto& entry : group.Entries)
    if (types && !types->GetBallTemplateByType(entry.MainType))
      Log::Error("Spawn group {0} has balls of an unknown type : {1}", group.SpawnGroupDataName, entry.MainType);
}

void SpawnPointManager::OnLevelDataLoaded(std::shared_ptr<LevelInfo> info) {
  levelInfo = std::move(info);
  // Without an override the value that the manager already has stays in force, and so it is with
  // the wait time.
  if (levelInfo->OverrideMissionBallSpawnTriggerPercentage)
    MissionBallSpawnTriggerPercentage = levelInfo->MissionBallSpawnTriggerPercentage;
  if (levelInfo->OverrideMissionBallSpawnTriggerMaxWaitTime)
    MissionBallSpawnTriggerMaxWaitTime = levelInfo->MissionBallSpawnTriggerMaxWaitTime;
  for (auto& group : levelInfo->SpawnData.Datas) {
    ReportUnknownTypes(group);
    // This pointer shares the ownership of levelInfo but points at the group inside it. So nothing
    // is copied, counts are common to all holders, and the level's data lives as long as someone
    // holds a group.
    AddOnce(SpawnGroupDatas, group.SpawnGroupDataName, SpawnGroup(levelInfo, &group));
  }
  for (auto& condition : levelInfo->SpawnConditions.Datas)
    AddOnce(SpawnConditionSwapDatas, condition.ConditionTriggerName, condition);
}

void SpawnPointManager::Initialize() {
  Points points;
  for (auto& child : object->Children())
    if (auto point = child->Get<SpawnPoint>()) points.push_back(point);
  // Meant to run once for the same points: a second run would log each of them as already added.
  for (auto& point : points) point->TryToAddThisToSpawnPointsPerField();
  for (auto& point : points) {
    point->TryToConnectAssignedSpawnDataGroup();
    point->OnBallSpawned.Add(this, &SpawnPointManager::CheckAndPlaySpawnSound);
  }
}

bool SpawnPointManager::TryAddToSpawnPointsPerField(Ref<SpawnPoint> spawnPoint) {
  auto& points = SpawnPointsPerField[spawnPoint->Data.AssignedFieldIndex];
  if (std::ranges::count(points, spawnPoint) > 0) {
    Log::Error("Spawn Point : {0} has been already added! Aborting...", spawnPoint->object->Name);
    return false;
  }
  points.push_back(spawnPoint);
  return true;
}

bool SpawnPointManager::TryGetSpawnPointGroupData(const std::string& name, SpawnGroup& group) const {
  auto* found = SpawnGroupDatas.Find(name);
  // An unknown name sets the group to null, so that a point does not go on with the group it had
  // before.
  group = found ? *found : nullptr;
  return found;
}

std::vector<std::string> SpawnPointManager::GetAllSpawnGroupDataNames() const {
  std::vector<std::string> names;
  // Read from the level's data and not from the map, so a name that occurs twice is listed twice.
  if (levelInfo)
    for (auto& group : levelInfo->SpawnData.Datas) names.push_back(group.SpawnGroupDataName);
  return names;
}

bool SpawnPointManager::IsWithoutGroups() const { return levelInfo && levelInfo->GameMode == GameLoopType::Classic; }

// Gives a copy, empty for an unknown field. Callers can cut it down without touching the map, as
// TryGetSpawnPointFromSpawnGroupDataEntry does.
SpawnPointManager::Points SpawnPointManager::PointsOf(int fieldIndex) const {
  auto* points = SpawnPointsPerField.Find(fieldIndex);
  return points ? *points : Points();
}

void SpawnPointManager::OnFieldIndexChanged(int, int current, int max) {
  CurrentFieldIndex = current;
  MaxFieldIndex = max;
}

// --- spawning
bool SpawnPointManager::TryStartSpawnsForGivenFieldIndex(int fieldIndex, bool reconnectAllBalls) {
  auto points = PointsOf(fieldIndex);
  if (points.empty()) return false;
  // Has to come before the start, or the entries would fill up as if the field were empty. It goes
  // by CurrentFieldIndex, not by the field given here.
  if (reconnectAllBalls) TryReconnectAllBallsWithRelevantSpawnPoints();
  for (auto& point : points) point->StartAllEntrySpawns();
  // After a win the points do not start, so listeners are not told of a start either.
  if (!GameStateManager::IsWon()) OnFieldSpawns.Raise(fieldIndex, true);
  return true;
}

bool SpawnPointManager::TryStopSpawnsForGivenFieldIndex(int fieldIndex) {
  auto points = PointsOf(fieldIndex);
  for (auto& point : points) point->StopAllEntrySpawns();
  // Raised even if the field has no points, since listeners may let balls fall by rules of their
  // own.
  OnFieldSpawns.Raise(fieldIndex, false);
  return !points.empty();
}

bool SpawnPointManager::TryChangeSpawnFromCondition(std::string triggerId, int fieldIndex) {
  // Listeners hear of the trigger first, also when no condition has this name.
  OnTrigger.Raise(triggerId);
  auto* condition = SpawnConditionSwapDatas.Find(triggerId);
  auto points = PointsOf(fieldIndex);
  if (!condition || points.empty()) return false;
  Points changed;
  for (auto& [from, to] : condition->SwapDatas) {
    if (!SpawnGroupDatas.Has(from) || !SpawnGroupDatas.Has(to)) continue;
    for (auto& point : points) {
      // Swaps work one after the other on the names as they stand by then: with A to B and then B
      // to C, a point of A ends at C. The list of changed points takes it once, so it is restarted
      // once.
      if (point->Data.AssignedSpawnGroupDataName != from) continue;
      point->Data.AssignedSpawnGroupDataName = to;
      point->TryToConnectAssignedSpawnDataGroup();
      if (std::ranges::count(changed, point) == 0) changed.push_back(point);
    }
  }
  // Still true: the condition and the points exist, only no point had a group to be swapped.
  if (changed.empty()) return true;
  TryReconnectAllBallsWithRelevantSpawnPoints();  // before any comes: the new groups know none yet
  for (auto& point : changed) point->StartAllEntrySpawns();
  return true;
}

// --- balls that are there already
void SpawnPointManager::SetAllBallsConnectedSpawnEntryNull() {
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex) {
    if (!ball) continue;
    // Gives the place back before the link is cut; otherwise the entry would go on counting a ball
    // that it no longer has.
    if (auto entry = ball->GetConnectedSpawnEntry()) --entry->CurrentAmount;
    ball->SetConnectedSpawnEntry(nullptr);
  }
}

std::vector<SpawnGroup> SpawnPointManager::GroupsInPlay() const {
  std::vector<SpawnGroup> groups;
  for (auto& point : PointsOf(CurrentFieldIndex)) {
    auto* group = SpawnGroupDatas.Find(point->Data.AssignedSpawnGroupDataName);
    // Several points may name the same group. It is listed once, so that balls are shared among
    // groups and not among points.
    if (group && std::ranges::count(groups, *group) == 0) groups.push_back(*group);
  }
  return groups;
}

static bool HasNormalBalls(const SpawnGroup& group) {
  return std::ranges::any_of(group->Entries, [](auto& entry) { return entry.MainType == "Normal"; });
}

// Coloured balls are shared out among the groups: the first ones take one more than an even share. All others go to the
// first entry of their type.
void SpawnPointManager::TryReconnectAllBallsWithRelevantSpawnPoints() {
  if (PointsOf(CurrentFieldIndex).empty()) return;
  SetAllBallsConnectedSpawnEntryNull();
  auto groups = GroupsInPlay();
  // At least 1, so that the division below holds when no group has normal balls.
  int sharers = std::max(1, int(std::ranges::count_if(groups, HasNormalBalls)));
  for (auto& [type, balls] : BallManager::Instance->BallsByTypes) {
    // Rounded up: 10 balls and 3 groups give (10 + 2) / 3 = 4.
    int share = type == "Normal" ? (int(balls.Count()) + sharers - 1) / sharers : std::numeric_limits<int>::max();
    for (auto& group : groups)
      for (auto& entry : group->Entries)
        if (entry.MainType == type && entry.CheckFieldType != CheckFieldTypeEnum::None)
          Connect(balls, SpawnEntry(group, &entry), share);
  }
}

void SpawnPointManager::Connect(const BallManager::Balls& balls, SpawnEntry entry, int share) const {
  for (auto& [index, ball] : balls) {
    // A ball that has an entry is passed over, which is why the first fitting entry gets it. The
    // count may go one above the share: with a share of 4 an entry takes balls until it has 5.
    if (!ball || ball->GetConnectedSpawnEntry() || entry->CurrentAmount > share) continue;
    // A field index of -1 counts as being here, so such balls fit entries that look at the current
    // field only.
    bool isElsewhere = ball->FieldIndex != -1 && ball->FieldIndex != CurrentFieldIndex;
    if (isElsewhere && entry->CheckFieldType == CheckFieldTypeEnum::CurrentField) continue;
    if (auto layered = ball->Get<IDestroyLayered>()) {
      auto& options = entry->SubTypesWithSliders;
      // Only the first option is compared: a ball with a destroy amount of 2 fits an entry whose
      // first option says 2.
      if (options.empty() || options.front().AmountToDestroy != layered->GetDestroyAmount()) continue;
    }
    // MaxAmount is not asked here, so an entry can end up above its limit. CheckCanSpawn then
    // holds it back until the count is below it again.
    ++entry->CurrentAmount;
    ball->SetConnectedSpawnEntry(entry);
  }
}

// --- where a ball can be put back
static bool TryPick(const std::vector<Ref<SpawnPoint>>& points, Ref<SpawnPoint>& spawnPoint) {
  // On false spawnPoint stays as the caller gave it.
  if (points.empty()) return false;
  spawnPoint = points[Random::Range(0, int(points.size()))];
  return true;
}

bool SpawnPointManager::TryGetRandomSpawnPoint(int fieldIndex, Ref<SpawnPoint>& spawnPoint) const {
  return TryPick(PointsOf(fieldIndex), spawnPoint);
}

bool SpawnPointManager::TryGetSpawnPointForStuckBall(int fieldIndex, Ref<SpawnPoint>& spawnPoint) const {
  auto points = PointsOf(fieldIndex);
  // The first point marked for stuck balls is taken; without one, any point of the field may be
  // drawn.
  auto intended = std::ranges::find_if(points, [](auto& point) { return point->Data.UseIfBallsStuck; });
  if (intended == points.end()) return TryPick(points, spawnPoint);
  spawnPoint = *intended;
  return true;
}

bool SpawnPointManager::TryGetSpawnPointFromSpawnGroupDataEntry(const SpawnEntry& entry, int fieldIndex,
                                                                Ref<SpawnPoint>& spawnPoint) const {
  auto points = PointsOf(fieldIndex);
  std::erase_if(points, [&](auto& point) {
    auto& group = point->ConnectedSpawnData;
    // Compares addresses, not contents, so two entries with equal values are not mixed up. This
    // works because points and balls refer to the same entries in levelInfo.
    return !group || std::ranges::none_of(group->Entries, [&](auto& each) { return &each == entry.get(); });
  });
  return TryPick(points, spawnPoint);
}

// --- sound
void SpawnPointManager::CheckAndPlaySpawnSound() {
  // With a setting of 4, three balls come silently, and the fourth plays the sound and starts the
  // count anew.
  if (++spawnBallAudioControl < playSpawnSoundForBallsCount) return;
  spawnBallAudioControl = 0;
  // The draw gives 0 to 5, so the pitch lies between 0.95 and 1.05 in steps of 0.02.
  float pitch = 0.95f + 0.02f * float(Random::Range(0, 6));
  AudioManager::Instance->PlaySoundOneShot(GameAudioNames::BallSpawn, {.pitch = pitch});
}
