/*
 * Runs one routine each for first balls, later coloured balls, special balls, obstacles and goal
 * balls, and lets them wait for one another through shared flags. BallSpawnControl holds the later
 * ones back until the first balls are done, and clickControl records that a coloured ball has gone
 * since the game began. OnFieldBegins restarts the first three routines, OnSpawnsGoOn the last
 * two. Both handlers do nothing while UseNewSpawnSystem is set.
 */
#include "older/spawn/BallSpawnRoutines.h"

#include "classic/BallTypeData.h"
#include "level/balls/BallManager.h"
#include "level/core/GameStateManager.h"
#include "older/spawn/SpawnerRefill.h"

DESCRIBE(BallSpawnRoutines, BallSpawnControl, clickControl, locationCounter, NormalBallCountControl, _firstControlTemp)

static BallSpawnManager& Manager() { return *BallSpawnManager::Instance; }
static int CountOf(const std::string& mainType) {
  auto* balls = BallManager::Instance->GetBallByMainType(mainType);
  return balls ? int(balls->Count()) : 0;
}
static bool HalfOfTheTime() { return Random::Range(0, 2) == 0; }

void BallSpawnRoutines::OnStart() {
  Manager().OnFieldBegins.Add(this, &BallSpawnRoutines::StartAllCreates);
  Manager().OnSpawnsGoOn.Add(this, &BallSpawnRoutines::StartOthers);
  BallManager::Instance->OnBallRemove.Add(this, [this](Ref<BallBase> ball) {
    // Balls removed before the game has begun don't count, or the later balls would start without
    // the player having done anything.
    clickControl |= ball->MainType == "Normal" && GameStateManager::Instance->HasBegun;
  });
}

void BallSpawnRoutines::StartAllCreates() {
  if (Manager().UseNewSpawnSystem) return;
  // Routines of the field before would go on spawning beside the new ones. The exchange also
  // leaves the vector empty for those started below.
  for (auto& create : std::exchange(creates, {})) create.Stop();
  auto hasColours = [](auto& entry) { return !entry.normalBallTypeList.empty(); };
  // Has to be set before the routines start, since all three look at it to decide whether to run
  // or wait.
  hasFirstBalls = BallSpawnControl = std::ranges::any_of(Manager().FirstBallSpawnInfoObjects, hasColours);
  creates.push_back(Run(CreateFirstBall()));
  creates.push_back(Run(CreateBall()));
  creates.push_back(Run(CreateSpecialBall()));
}

// --- the balls that a field begins with
Routine BallSpawnRoutines::CreateFirstBall() {
  for (; BallSpawnControl; co_await NextFrame()) {
    if (!Manager().AreColouredBallsAllowed()) continue;
    auto& list = Manager().FirstBallSpawnInfoObjects;
    // Coloured balls and obstacles count together here, against the number of the first entry
    // alone.
    int there = CountOf("Normal");
    for (auto& obstacle : AllOf<ObstacleBallType>()) there += CountOf(obstacle.name);
    if (there + 1 >= list[0].BallSpawnCount) {
      BallSpawnControl = false;
      break;
    }
    // With a single entry, -1 lets the balls go round all spawn points. With several, each entry
    // keeps to the point of its own number.
    if (list.size() == 1) SelectFirstBallColor(-1);
    else
      for (int entry = 0; entry < int(list.size()); ++entry) SelectFirstBallColor(entry);
  }
}

void BallSpawnRoutines::SelectFirstBallColor(int entry) {
  auto& list = Manager().FirstBallSpawnInfoObjects;
  auto& info = list[std::size_t(std::max(entry, 0))];
  auto& rows = info.normalBallTypeList;
  if (rows.empty() || CountOf("Normal") >= info.BallSpawnCount) return;
  if (list[0].firstBallSpawnType == FirstBallSpawnType::Random) {
    if (HalfOfTheTime()) Create(rows[std::size_t(Random::Range(0, int(rows.size())))], entry);
    return;
  }
  // Where the balls come in order, the entry's own number gives way to the sum of its rows,
  // obstacles included, and the next check in CreateFirstBall sees that.
  info.BallSpawnCount = info.AmountOfColours();
  for (auto& row : info.obstacleTypeList) info.BallSpawnCount += row.amount;
  int sum = 0;
  // The running sum picks the first row that reaches the counter, so rows take their turns one
  // after the other. When the counter has passed the whole sum, this call creates nothing and the
  // round starts again from 0.
  for (auto& row : rows)
    if ((sum += row.amount) >= _firstControlTemp) {
      ++_firstControlTemp;
      return Create(row, entry);
    }
  _firstControlTemp = 0;
}

// --- those that come later
Routine BallSpawnRoutines::CreateBall() {
  for (;; co_await NextFrame()) {
    auto& list = Manager().NormalBallSpawnInfoObjects;
    // A field without coloured first balls needs no pop: its later balls come as soon as they are
    // allowed.
    bool mayCome = !BallSpawnControl && (!hasFirstBalls || clickControl);
    if (!mayCome || !Manager().AreColouredBallsAllowed() || GameStateManager::IsWon()) continue;
    if (CountOf("Normal") >= MostNormalBalls(list)) continue;
    if (list.size() == 1) SelectBallColor(-1);
    else
      for (int entry = 0; entry < int(list.size()); ++entry) SelectBallColor(entry);
  }
}

void BallSpawnRoutines::SelectBallColor(int entry) {
  auto& list = Manager().NormalBallSpawnInfoObjects;
  // Set even if no ball comes of this call. CreateSpecialBall waits for it.
  isFirstCreated = true;
  auto& info = list[std::size_t(std::max(entry, 0))];
  auto& rows = info.normalBallTypeList;
  if (rows.empty() || CountOf("Normal") >= MostNormalBalls(list)) return;
  switch (list[0].NormalBallSpawnType) {
    case NormalBallSpawnType::Random:
      // An entry with a point of its own brings a ball at each call, a lone entry only about every
      // second time.
      if (entry >= 0 || HalfOfTheTime()) Create(rows[std::size_t(Random::Range(0, int(rows.size())))], entry);
      break;
    case NormalBallSpawnType::OrderedRandom:
      // The counter moves on only when a ball is created, so no colour is skipped when chance says
      // no.
      if (HalfOfTheTime()) Create(rows[std::size_t(NormalBallCountControl++) % rows.size()], entry);
      break;
    case NormalBallSpawnType::PercentagesBall:
      CreatePercentages(info, entry);
      break;
  }
}

// One of each colour that has at least so much: so the frequent ones come more often.
void BallSpawnRoutines::CreatePercentages(const AllObjectsSpawnInfo& info, int entry) {
  // The lower bound of 1 keeps the range from being empty. With amounts 5 and 2, a draw of 3
  // brings only the first colour and a draw of 2 brings both.
  int least = Random::Range(0, std::max(1, info.AmountOfColours()));
  for (auto& row : info.normalBallTypeList)
    if (row.amount >= least) Create(row, entry);
}

void BallSpawnRoutines::Create(const NormalBallSpawnListInfo& row, int entry) {
  // The counter is shared with the special balls, so both kinds go round the points together.
  // SpawnPointAt wraps it.
  auto point = Manager().SpawnPointAt(entry >= 0 ? entry : ++locationCounter);
  auto [mainType, subType] = GetBallTypeData(row);
  if (point && !mainType.empty())
    point->SpawnBall(mainType, {.MainType = mainType, .SubType = subType, .IsIced = row.iced});
}

// --- special balls
Routine BallSpawnRoutines::CreateSpecialBall() {
  while (!Manager().AreColouredBallsAllowed()) co_await EndOfFrame();
  // The special balls of the first list come while the coloured first balls are still falling;
  // without such balls they are passed over.
  if (BallSpawnControl) co_await Run(CreateSpecialBalls(Manager().FirstBallSpawnInfoObjects));
  while (BallSpawnControl || !isFirstCreated) co_await Seconds(0.2f);
  // The flag outlives a change of field, so a later field stops here.
  if (std::exchange(areSpecialsThere, true)) co_return;
  co_await Run(CreateSpecialBalls(Manager().NormalBallSpawnInfoObjects));
}
// Takes the list by value: Swap or a new field may replace the manager's list during the pauses.
Routine BallSpawnRoutines::CreateSpecialBalls(SpawnList list) {
  static constexpr float pause = 0.6f;
  for (auto& info : list)
    for (auto& row : info.specialBallTypeList)
      for (int i = 0; i < row.amount; ++i) {
        auto point = Manager().SpawnPointAt(++locationCounter);
        auto [mainType, subType] = GetBallTypeData(row);
        if (point && !mainType.empty()) point->SpawnBall(mainType, {.MainType = mainType, .SubType = subType});
        co_await Seconds(pause);
      }
}

// --- obstacles and goal balls: later than the coloured ones
void BallSpawnRoutines::StartOthers() {
  if (Manager().UseNewSpawnSystem) return;
  for (auto& create : std::exchange(others, {})) create.Stop();
  others.push_back(Run(CreateObstacleCollectibleBall()));
  others.push_back(Run(CreateMissionCollectibleBall()));
}

// Where the level file has placed some of them, the player has to pop something first.
static bool IsAnyPlaced(const ObjectSpawnInfos& infos) {
  return std::ranges::any_of(infos, [](auto& info) {
    auto balls = BallManager::Instance->GetBallsByMainAndSubType(info.type.MainType, info.type.SubType);
    return std::ranges::any_of(balls, [](auto& ball) { return Manager().IsPlaced(*ball); });
  });
}
bool BallSpawnRoutines::MustWaitFor(const ObjectSpawnInfos& infos) const {
  // First balls still falling always mean waiting. After that a pop settles it; without one, only
  // a field that had no coloured first balls and has none of these kinds placed may go on.
  return BallSpawnControl || (!clickControl && (hasFirstBalls || IsAnyPlaced(infos)));
}

Routine BallSpawnRoutines::CreateObstacleCollectibleBall() {
  auto spawner = Get<SpawnerObstacleBall>();
  spawner->StopSpawn();
  // The pause comes before the first check, so even a spawner that needn't wait starts half a
  // second late.
  do co_await Seconds(0.5f);
  while (MustWaitFor(spawner->Infos()));
  spawner->StartSpawn();
}
Routine BallSpawnRoutines::CreateMissionCollectibleBall() {
  static constexpr int fewest = 11;  // coloured balls, for goal balls to lie among
  auto spawner = Get<SpawnerMissionBall>();
  spawner->StopSpawn();
  // Checked every 0.7 seconds, and besides the pop there have to be enough coloured balls on the
  // field.
  do co_await Seconds(0.7f);
  while (MustWaitFor(spawner->Infos()) || CountOf("Normal") < fewest);
  spawner->StartSpawn();
}
