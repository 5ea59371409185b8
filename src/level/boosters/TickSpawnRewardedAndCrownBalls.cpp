// Lets the special balls fall among the others that the player has for this level: earned by a video, by crowns, or
// chosen before it. Play goes on meanwhile.
#include "engine/Scenes.h"
#include "level/balls/BallManager.h"
#include "level/balls/special/IOnSpawnSpecialBall.h"
#include "level/boosters/BoosterAndCrownManager.h"
#include "level/boosters/BroughtAlong.h"
#include "level/boosters/MenuPlayBoosterSpawnRestrictedArea.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/SpawnPointManager.h"
#include "level/core/TickBase.h"
#include "level/tools/BoosterManager.h"
#include "level/view/LevelFieldsManager.h"

static Ref<BallBase> ColouredBall() { return BallManager::Instance->GetRandomVisibleBallFromMainType("Normal"); }

static bool IsLoose(const BallBase& ball) {
  return !ball.isPinned && !ball.IsHeldBy(BallHold::Ice) && !ball.IsHeldBy(BallHold::Honey);
}

static bool IsRestricted(const BallBase& ball) {
  return std::ranges::any_of(Scenes::FindAll<MenuPlayBoosterSpawnRestrictedArea>(),
                             [&](auto& area) { return area->Bounds().Has(ball.object->Position()); });
}

class TickSpawnRewardedAndCrownBalls : public TickBase {
  bool willWait() const override { return false; }

  Routine Tick() override {
    AddRewardedVideoBoosters();
    AddCrownBoosters();
    AddMenuPlayBoosters();
    if (BallTypesToSpawn.empty()) co_return;
    while (!ColouredBall()) co_await Seconds(0.25f);
    co_await Seconds(spawnFirstDelay);
    while (!BallTypesToSpawn.empty()) {
      co_await FindPlace();
      if (GameStateManager::Instance->IsOver()) co_return;
      Spawn(BallTypesToSpawn.back());
      BallTypesToSpawn.pop_back();
    }
  }

  // --- which
  void AddRewardedVideoBoosters() {
    auto& earned = GameRelevantDatas::Instance->RewardedVideoBoosterType;
    if (!earned.empty()) BallTypesToSpawn.push_back(earned);
  }
  void AddCrownBoosters() {
    int crowns = GameRelevantDatas::Instance->PreviousCrown;
    for (GiftType kind : BoosterAndCrownManager::kinds) {
      if (crowns-- <= 0) continue;
      BallTypesToSpawn.push_back(kind == GiftType::Disco ? ThirdCrownBall : NameOf(kind));
      BoosterManager::ReportUse(kind);
    }
  }
  void AddMenuPlayBoosters() {
    for (GiftType kind : BoosterAndCrownManager::kinds) {
      if (!BoosterAndCrownManager::Instance->Take(kind)) continue;
      BallTypesToSpawn.push_back(NameOf(kind));
      BoosterManager::ReportUse(kind);
    }
  }

  // --- where. All balls share the time for the search; then they come from above.
  Ref<BallBase> Candidate() const {
    auto ball = ColouredBall();
    if (!OnlyToLooseBalls || !ball || IsLoose(*ball)) return ball;
    for (auto& other : BallManager::Instance->GetBallByMainTypeAsList("Normal"))
      if (other->isVisible && IsLoose(*other) && !IsRestricted(*other)) return other;
    return nullptr;
  }
  Routine FindPlace() {
    std::vector<Ref<BallBase>> tried;
    place = {};
    while (!place && searched < maxWaitBeforeSendingFromSpawn) {
      auto ball = Candidate();
      if (!ball && OnlyToLooseBalls) {  // there won't be one soon
        co_await Seconds(delayBetweenEachSpawn);
        co_return;
      }
      bool isNew = ball && std::ranges::count(tried, ball) == 0;
      if (isNew) tried.push_back(ball);
      if (isNew && !IsRestricted(*ball)) {
        co_await SearchFor(delayBetweenEachSpawn);
        place = ball;
        if (!place) co_await SearchFor(1);  // it was popped
      } else {
        co_await EndOfFrame();
        searched += Time::Delta();
      }
    }
  }
  Routine SearchFor(float seconds) {
    co_await Seconds(seconds);
    searched += seconds;
  }

  void Spawn(const std::string& kind) const {
    auto ball = BallManager::Instance->CreateBall(kind, kind == "Disco" ? Colour() : "Normal", Position());
    if (ball) ball->object->Add<BroughtAlong>();
    if (auto special = ball ? ball->Get<IOnSpawnSpecialBall>() : nullptr) special->OnSpawn({1, 1});
  }
  Vector2 Position() const {
    if (OnlyToLooseBalls)
      return place ? BallManager::BesideObstacles(place->object->Position(), {"LevelObj", "Lock"}) : NearTheMiddle();
    if (place) return place->object->Position();
    auto spawns = SpawnPointManager::Instance;
    Ref<SpawnPoint> point;
    spawns->TryGetSpawnPointForStuckBall(spawns->CurrentFieldIndex, point);
    return point ? point->object->Position() : Vector2();
  }
  static Vector2 NearTheMiddle() {  // of the field, and never two in the very same place
    return LevelFieldsManager::Instance->GetCurrentFieldPosition() +
           Vector2{0.5f, 0}.Turned(Random::Range(0.0f, 360.0f));
  }
  std::string Colour() const {  // of the ball that it comes to, or of any
    if (place) return place->SubType;
    auto coloured = BallManager::Instance->GetBallByMainTypeAsList("Normal");
    return coloured.empty() ? "Normal" : coloured.front()->SubType;
  }

  Ref<BallBase> place;  // none: there is no good one
  float searched = 0;   // seconds

 public:
  std::vector<std::string> BallTypesToSpawn;  // the last one comes first
  std::string ThirdCrownBall = "Disco";
  bool OnlyToLooseBalls = false;  // without ice, honey or a pin, and aside of obstacles; without any to the middle
  float spawnFirstDelay = 1, delayBetweenEachSpawn = 0.2f, maxWaitBeforeSendingFromSpawn = 3;  // seconds
};
DESCRIBE(BroughtAlong)
DESCRIBE(TickSpawnRewardedAndCrownBalls, BallTypesToSpawn, ThirdCrownBall, OnlyToLooseBalls, spawnFirstDelay,
         delayBetweenEachSpawn, maxWaitBeforeSendingFromSpawn)
