#include "level/view/OnGameFieldIndexChangeActions.h"

#include "level/balls/BallManager.h"
#include "level/balls/special/IOnSpecialBallStuck.h"
#include "level/core/GameStateManager.h"
#include "level/core/Interaction.h"
#include "level/core/SpawnPointManager.h"
#include "level/goals/IBallContainer.h"
#include "level/goals/MissionsManager.h"
#include "level/goals/OnObjDisableTryCountForMission.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/view/CameraBounds.h"
#include "level/view/CameraRig.h"
#include "level/view/CameraSizeManager.h"
#include "level/view/LevelFieldsManager.h"

DESCRIBE(OnGameFieldIndexChangeActions, _screenMoveSpeed, _currentGamefieldChangeTrigger,
         PinnedBallTypesToBeExplodedWhenScreenChange, LevelObjectsToDestroyWhenScreenChange, ShouldExplodeBall,
         ExplodeBallsOutOfScreen, DestroyLevelObjectsOutOfScreen)

void OnGameFieldIndexChangeActions::OnStart() {
  auto fields = LevelFieldsManager::Instance;
  if (fields && SpawnPointManager::Instance && CameraSizeManager::Instance)
    fields->OnCurrentFieldChange.Add(this, &OnGameFieldIndexChangeActions::OnFieldIndexChanged);
}

void OnGameFieldIndexChangeActions::OnFieldIndexChanged(int previous, int current, int max) {
  Log::Info("OnFieldIndexChanged : PreviousFieldIndex {0}, CurrentFieldIndex : {1}, MaxFieldIndex : {2}", previous,
            current, max);
  _currentScreenChangeCor.Stop();
  _stragglers.Stop();
  _currentScreenChangeCor = Run(ScreenChangeCor(previous, current));
}

Routine OnGameFieldIndexChangeActions::ScreenChangeCor(int previous, int current) {
  auto spawning = SpawnPointManager::Instance;
  auto camera = CameraSizeManager::Instance;
  OnScreenChangeCor.Raise(true);
  {
    Interaction change("GameScreenChange");
    if (_currentGamefieldChangeTrigger) _currentGamefieldChangeTrigger->SetEnabled(false);
    spawning->TryStopSpawnsForGivenFieldIndex(previous);

    Vector2 target = current == 0 ? Vector2(camera->GetGameCameraStartPosition())
                                  : Vector2(LevelFieldsManager::Instance->GetFieldPositionByIndex(current));
    while (!MoveTowards(*camera->Rig(), target, _screenMoveSpeed)) co_await EndOfFrame();

    if (!GameStateManager::IsWon()) {  // or new balls would fall into the cheering
      spawning->TryReconnectAllBallsWithRelevantSpawnPoints();
      DestroyLevelObjectsOutOfScreen();  // first: what locks and chains held comes along
      ExplodeBallsOutOfScreen();
      co_await TeleportAllBallsToTheirSpawns();
      spawning->TryStartSpawnsForGivenFieldIndex(current, true);
    }
    if (_currentGamefieldChangeTrigger) _currentGamefieldChangeTrigger->SetEnabled(true);
  }
  OnScreenChangeCor.Raise(false);
}

// --- what is left above: over the border to the field that was left, also where a long screen shows it
static float EndOfView() { return CameraSizeManager::Instance->gameCamera->Seen().max.y; }
static float TopOfField() {
  auto fields = LevelFieldsManager::Instance;
  return std::min(fields->BorderAbove(fields->CurrentFieldIndex), EndOfView());
}
static std::vector<Ref<BallBase>> BallsAbove(float height) {
  std::vector<Ref<BallBase>> above;
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex)
    if (ball && ball->object->Position().y >= height) above.push_back(ball);
  return above;
}

bool OnGameFieldIndexChangeActions::ShouldExplodeBall(const std::string& mainType) const {
  return std::ranges::count(PinnedBallTypesToBeExplodedWhenScreenChange, mainType) > 0;
}

// With all its layers, and whatever holds it: a tool that is being chosen, too.
static void ExplodeWhole(BallBase& ball) {
  auto container = ball.Get<IBallContainer>();
  if (!container || !container->IsPinned()) {
    Log::Error("Can't destroy {0} because cast to IBallContainer failed at OnGameFieldIndexChangeActions!",
               ball.object->Name);
    return;
  }
  for (int left = container->AmountToDestroy(), before = left + 1; left >= 1 && left < before;) {
    before = left;
    ball.GetActionByName("OnExplode").Raise({});
    left = container->AmountToDestroy();
  }
}

// It is neither worth points nor counts, and its goal can let others come in its place.
static void RemoveQuietly(BallBase& ball) {
  ball.Score = 0;
  if (auto counting = ball.Get<OnObjDisableTryCountForMission>()) counting->SetEnabled(false);
  auto container = ball.Get<IBallContainer>();
  for (int i = container ? container->AmountToDestroy() : 1; i > 0; --i)
    MissionsManager::Instance->TryDecreaseCurrentlyInGame(ball.MainType, ball.SubType, ball.Index);
  ball.Destroy();
}

void OnGameFieldIndexChangeActions::ExplodeBallsOutOfScreen() const {
  for (auto& ball : BallsAbove(TopOfField())) {
    if (!ball) continue;
    if (ShouldExplodeBall(ball->MainType)) ExplodeWhole(*ball);
    else if (ball->MainType == "HarvestBasket") ball->Destroy();
    else if (ball->isPinned) RemoveQuietly(*ball);
  }
}

// Chains and locks are where their parts hang, wherever their object is.
static bool IsAbove(float height, const Object& levelObj) {
  auto parts = levelObj.GetAllInChildren<Body>();
  std::erase_if(parts, [](auto& part) { return part->Type != BodyType::Dynamic; });
  if (parts.empty()) return levelObj.Position().y >= height;
  return std::ranges::all_of(parts, [&](auto& part) { return part->object->Position().y >= height; });
}

// Those of the fields above go too if they reach into the view: the top bar hides them, and no ball feeds such a lock.
void OnGameFieldIndexChangeActions::DestroyLevelObjectsOutOfScreen() const {
  auto levelObjs = LevelObjsManager::Instance;
  if (!levelObjs) return;
  float top = TopOfField();
  int field = LevelFieldsManager::Instance->CurrentFieldIndex;
  std::vector<Ref<Object>> above;
  for (auto& type : LevelObjectsToDestroyWhenScreenChange)
    if (auto* objects = levelObjs->GetLevelObjsByTypes(type))
      for (auto& levelObj : objects->List)
        if (levelObj->FieldIndex > field || IsAbove(top, *levelObj->object)) above.push_back(levelObj->object);
  for (auto& object : above)  // one may take others along
    if (object) object->DestroyNow();
}

// --- loose balls come along
static bool IsLoose(const Ref<BallBase>& ball) {
  return ball && ball->Rigidbody && ball->Rigidbody->Type == BodyType::Dynamic && !ball->IsHeldBy(BallHold::Flight);
}

// One a frame, so that they don't fall into each other. Those in sight may still be on their way down.
Routine OnGameFieldIndexChangeActions::TeleportAllBallsToTheirSpawns() {
  co_await Seconds(0.1f);
  for (auto& ball : BallsAbove(EndOfView())) {
    if (!IsLoose(ball)) continue;
    BringBack(*ball);
    co_await NextFrame();
  }
  _stragglers = Run(BringBackStragglers());
}

// Whoever comes to rest above the field falls in again, and so does whoever finds no way down.
Routine OnGameFieldIndexChangeActions::BringBackStragglers() {
  static constexpr int mostLooks = 10, longestStay = 6;
  static constexpr float leastWay = 0.05f;
  struct Stay {
    Vector2 place;
    int looks = 0;
  };
  OrderedMap<int, Stay> stays;                          // by the balls' indices
  Interaction stragglers("Stragglers", 2 * mostLooks);  // the last move waits for them
  for (int look = 0; look < mostLooks; ++look) {
    co_await Seconds(1);
    auto above = BallsAbove(TopOfField());
    if (above.empty()) co_return;
    for (auto& ball : above) {
      if (GameStateManager::IsWon()) co_return;
      if (!IsLoose(ball)) continue;
      auto& [place, looks] = stays[ball->Index];
      Vector2 now = ball->object->Position();
      float way = Distance(std::exchange(place, now), now);
      bool isAtRest = looks > 0 && way < leastWay;
      if (++looks < longestStay && !isAtRest) continue;
      looks = 0;
      BringBack(*ball);
      co_await NextFrame();
    }
  }
}

void OnGameFieldIndexChangeActions::BringBack(BallBase& ball) const {
  auto spawning = SpawnPointManager::Instance;
  int field = LevelFieldsManager::Instance->CurrentFieldIndex;
  Ref<SpawnPoint> spawnPoint;
  bool isFound = spawning->TryGetSpawnPointFromSpawnGroupDataEntry(ball.GetConnectedSpawnEntry(), field, spawnPoint) ||
                 spawning->TryGetRandomSpawnPoint(field, spawnPoint);
  if (!isFound) return;
  ball.object->SetPosition(spawnPoint->GetSpawnPositionInsideSpawnArea());
  if (auto special = ball.Get<IOnSpecialBallStuck>()) special->CheckVisibilityAndFindPlace();
}
