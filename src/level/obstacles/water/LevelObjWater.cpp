/*
 * Keeps count of the balloons that water has taken and moves the whole object up to match. The
 * level file gives size, way and capacity; RefreshWater turns them into pictures, colliders and
 * the two end points. IncreaseWaterAmount raises the count and starts Rise, which glides to the
 * level that belongs to it. The water also answers the spawn points: balloons are wanted only
 * while those on their way are fewer than those still missing.
 */
#include "level/obstacles/water/LevelObjWater.h"

#include "app/audio/AudioManager.h"
#include "level/balls/BallManager.h"
#include "level/core/GameStateManager.h"
#include "level/core/Interaction.h"
#include "level/core/LevelInitializer.h"
#include "level/core/SpawnPointManager.h"
#include "level/files/AdditionalData.h"
#include "level/goals/MissionsManager.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/water/WaterPhysics.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(LevelObjWaterData, WaterScaleX, WaterScaleY, Distance, MaxCollectAmount, IsLineCollectActive,
         LineCollectLocalPosition, SurfaceLevel, WaterForceAmount)
DESCRIBE(LevelObjWater, WaterData, CurrentAmount, StartPoint, EndPoint, MoveSpeed, DeepestShade, Shade, Depths,
         WaterBuoyancyArea, waterPhysics, LineCollectLine, Bubbles, IncreaseWaterAmount, IsWaterDone,
         IsWaterNeedsMoreColoredWaterBalloons)

static const std::string balloon = "ColoredWaterBalloon";

std::vector<Ref<LevelObjWater>> LevelObjWater::OfCurrentField() {
  auto levelObjs = LevelObjsManager::Instance;
  auto fields = LevelFieldsManager::Instance;
  // Without either manager there is no current field, so the list is empty rather than an error.
  if (!levelObjs || !fields) return {};
  auto waters = levelObjs->GetAll<LevelObjWater>("Water");
  std::erase_if(waters, [&](auto& water) { return water->FieldIndex != fields->CurrentFieldIndex; });
  return waters;
}

// --- the level file
void LevelObjWater::ReadOwnData(const std::string& json) {
  WaterData = ReadAdditionalData<LevelObjWaterData>(json);
  RefreshWater();
}
std::string LevelObjWater::OwnData() const { return ToJson(WaterData); }

void LevelObjWater::RefreshWater() {
  static constexpr float metresPerScale = 3.6f;
  object->SetLocalScale({1, 1});  // its pictures are tiles: they get wider, not stretched
  StretchTo(metresPerScale * WaterData.WaterScaleX, WaterData.WaterScaleY);
  waterPhysics->SurfaceLevel = WaterData.SurfaceLevel;
  waterPhysics->ForceAmount = WaterData.WaterForceAmount;
  LineCollectLine->SetActive(WaterData.IsLineCollectActive);
  Vector2 line = WaterData.LineCollectLocalPosition;
  LineCollectLine->SetLocalPosition({line.x * WaterData.WaterScaleX, line.y});
  // Where the object stands now becomes the empty level, so this belongs before any rise. With a
  // Distance of 5 the full level is 5 metres above it.
  StartPoint = object->Position();
  EndPoint = StartPoint + Vector2{0, WaterData.Distance};
}

void LevelObjWater::StretchTo(float width, float depth) {
  for (auto& picture : object->GetAllInChildren<Picture>()) picture->Size.x = width;
  for (auto& area : object->GetAllInChildren<BoxCollider>()) area->Size.x = width;
  for (auto& particles : object->GetAllInChildren<Particles>()) particles->Spread.x = width;

  // With a depth of 60 and a DeepestShade of 4.5, Shade covers 0 to -4.5 and Depths, 55.51 tall
  // and centred at -32.245, covers -4.49 to -60. Water no deeper than 4.5 is all Shade, and Depths
  // is switched off.
  float shade = std::min(depth, DeepestShade);
  Shade->Size.y = shade;
  Shade->object->SetLocalPosition({0, -shade / 2});
  static constexpr float overlap = 0.01f;  // or a seam would show
  Depths->Size.y = depth - shade + overlap;
  Depths->object->SetLocalPosition({0, -(depth + shade - overlap) / 2});
  Depths->object->SetActive(depth > shade);

  WaterBuoyancyArea->Size.y = depth;
  WaterBuoyancyArea->Offset = {0, -depth / 2};
  Bubbles->object->SetLocalPosition({0, -depth});
  // A depth of 60 gives (60 - 2) * 0.625 = 36.25; at 2 metres or less the life is 0, never
  // negative.
  float life = std::max((depth - 2) * 5 * 0.125f, 0.0f);  // they stay below the surface
  Bubbles->Life = {life, life};
}

static auto musicAsks = AudioManager::LevelHasWater.Always([] {
  auto level = LevelInitializer::Instance;
  // Looks at the records of the level, not at the objects in the scene, so the answer doesn't
  // depend on whether the water has been made yet.
  return level && level->CurrentScriptableLevel &&
         std::ranges::count(level->CurrentScriptableLevel->levelObjects, "Water", &LevelObjSaveData::LevelObjType) > 0;
});

// --- it rises
void LevelObjWater::IncreaseWaterAmount(int amount) {
  if (GameStateManager::IsWon()) return;  // what pops while the player cheers fills nothing
  if (IsWaterDone()) return Overflows.Raise(*this);
  // Capped, so 8 of 10 and 3 more make 10; what is too much is dropped without raising Overflows,
  // which only happens if the water was full before.
  CurrentAmount = std::min(CurrentAmount + amount, WaterData.MaxCollectAmount);
  // Asked after the count has grown, as the answer depends on it.
  if (!IsWaterNeedsMoreColoredWaterBalloons()) TrySetSpawnerData();
  // A rise still under way must end first, or two routines would move the object at once. The new
  // one goes on from wherever the water stands.
  CurrentMovementCor.Stop();
  CurrentMovementCor = Run(Rise());
}

Routine LevelObjWater::Rise() {
  // Taken from the total and not from the last step, so interrupted rises add up to the right
  // level: 3 of 10 over a Distance of 5 is 1.5 metres above StartPoint.
  Vector2 target = Mix(StartPoint, EndPoint, float(CurrentAmount) / float(WaterData.MaxCollectAmount));
  Interaction water("Water", Distance(object->Position(), target) / MoveSpeed + 1);
  AudioManager::Instance->PlaySound(GameAudioNames::WaterMoveSound);
  while (true) {
    Vector2 way = target - object->Position();
    float step = MoveSpeed * Time::Delta();
    // Ends before the last step could overshoot, and also when there is no way left, which keeps
    // the division below from dividing by zero.
    if (way.Length() <= step) break;
    object->SetPosition(object->Position() + way * (step / way.Length()));
    co_await NextFrame();
  }
  object->SetPosition(target);
}

// --- balloons. Those that wait in the fields below are for the water there.
int LevelObjWater::WholeBalloons() const {
  return int(std::ranges::count_if(BallManager::Instance->object->Children(), [this](auto& child) {
    auto ball = child->template Get<BallBase>();
    // Fields below have smaller indices. A balloon with a negative index counts as one for this
    // water.
    bool isWaitingBelow = ball && ball->FieldIndex >= 0 && ball->FieldIndex < FieldIndex;
    return ball && ball->MainType == balloon && !ball->isDestroyed && !isWaitingBelow;
  }));
}

bool LevelObjWater::IsWaterNeedsMoreColoredWaterBalloons() const {
  // With 6 of 10 collected, 4 are missing: 3 balloons leave room for another, 4 don't.
  return !IsWaterDone() && WaterData.MaxCollectAmount - CurrentAmount > WholeBalloons();
}

static bool IsGoal(const std::string& mainType) {
  auto goals = MissionsManager::Instance;
  return goals && std::ranges::any_of(goals->MissionEntries->Entries, [&](auto& goal) {
           return goal.MainType == mainType && !goal.IsMissionCompleted();
         });
}

// No more balloons come than some water of the field can still take.
static auto spawnPointsAsk = SpawnPoint::CanObstaclesTakeMore.Always([](std::string mainType) {
  // Other kinds are never held back here, nor are balloons while they are an unfinished goal
  // themselves.
  if (mainType != balloon || IsGoal(mainType)) return true;
  auto waters = LevelObjWater::OfCurrentField();
  return waters.empty() ||
         std::ranges::any_of(waters, [](auto& water) { return water->IsWaterNeedsMoreColoredWaterBalloons(); });
});
