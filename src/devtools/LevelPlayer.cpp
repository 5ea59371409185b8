#include "devtools/LevelPlayer.h"

#include "engine/Hand.h"
#include "engine/Scenes.h"
#include "engine/View.h"
#include "level/balls/BallManager.h"
#include "level/balls/ColoredObstacle.h"
#include "level/balls/special/SpecialBall.h"
#include "level/core/GameInputManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/goals/BallMissionColorCollect.h"
#include "level/goals/IBallContainer.h"
#include "level/goals/MissionsManager.h"
#include "level/obstacles/locks/LockManagerBase.h"
#include "level/obstacles/water/LevelObjWater.h"
#include "level/tools/BoosterManager.h"

static Ref<Camera> GameCamera() { return Scenes::Find("Game camera")->Get<Camera>(); }

static std::vector<Ref<BallBase>> BallsInSight() {  // not under the bars
  static constexpr float reach = 6.5f;              // metres from the middle of the field
  float middle = GameCamera()->object->Position().y;
  std::vector<Ref<BallBase>> balls;
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex)
    if (std::abs(ball->object->Position().y - middle) < reach) balls.push_back(ball);
  return balls;
}

// --- when
static bool LieStill() {
  static constexpr float stillEnough = 0.5f;
  return std::ranges::all_of(
      BallsInSight(), [](auto& ball) { return !ball->Rigidbody || ball->Rigidbody->Velocity.Length() < stillEnough; });
}

static bool TakesTaps() {
  auto input = GameInputManager::Instance;
  auto tools = BoosterManager::Instance;
  return input && (input->CanAcceptInput() || (tools && tools->IsAnySelected()));
}

bool LevelPlayer::MustWait() const {
  static constexpr double least = 1, most = 3;
  double pause = Time::Now() - lastTap;
  return TakesTaps() && (pause < least || (pause < most && !LieStill()));
}

void LevelPlayer::Tap() {
  if (!TakesTaps()) return;
  lastTap = Time::Now();
  // Without a ball to tap, all are on their way to the next field.
  if (auto ball = BestBall()) Hand::Tap(GameCamera()->ToScreen(ball->object->Position()));
}

// --- what
static bool FeedsLock(const BallBase& ball) {
  auto wants = [&](auto locks) { return locks && locks->IsWanted(ball); };
  return wants(NormalLockManager::Instance) || wants(SpecialLockManager::Instance);
}
static bool RaisesWater(const BallBase& ball) {
  return ball.MainType == "ColoredWaterBalloon" &&
         std::ranges::any_of(LevelObjWater::OfCurrentField(), [](auto& water) { return !water->IsWaterDone(); });
}
static bool IsWanted(const BallBase& ball) {
  return FeedsLock(ball) || RaisesWater(ball) || ball.IsConnectedToAnyChain() ||  // the chain breaks with it
         std::ranges::any_of(MissionsManager::Instance->MissionEntries->Entries, [&](auto& goal) {
           return goal.CanIncreaseMissionCurrentAmount(ball.MainType, ball.SubType);
         });
}
static bool Affects(const BallBase& ball, const BallBase& other) {
  if (other.Get<ColoredObstacle>()) return other.SubType.ends_with(ball.SubType);  // balloons are called BalloonBlue
  auto plant = other.Get<BallMissionColorCollect>();
  return !plant || plant->MissionColorCollectData.SubTypeGetAffectedFrom == ball.SubType;
}
static bool IsAnimal(const BallBase& ball) { return ball.MainType == "MissionLineCollect"; }
static bool IsWorthIt(const BallBase& ball, const BallBase& other) {
  if (IsAnimal(other)) return false;  // what pops beside an animal doesn't bring it down
  return other.Get<IBallContainer>() || (IsWanted(other) && Affects(ball, other));
}

// What a tap is worth is counted in hundredths of a wanted ball.
static constexpr int wanted = 100;

// Special balls pop whatever is around them, and more falls together after them: the more of it is wanted, the better.
static int WorthOfRocket() {
  static constexpr int balls = 24;  // players who count on so many need the fewest moves
  int count = 0;
  auto& all = BallManager::Instance->BallsByIndex;
  for (auto& [index, ball] : all) count += IsWanted(*ball);
  return wanted * balls * count / std::max(1, int(all.Count()));
}

// Wanted balls in a group and beside it, animals that it holds up, the special ball that it leaves, and otherwise its
// size.
int LevelPlayer::WorthForGoals(const Group& group) const {
  int worth = int(group.size());
  for (auto& condition : GameRelevantDatas::Instance->Conditions)
    if (int(group.size()) >= condition.AmountNeedsToBeExploded) worth += worthOfRocket / 4;
  for (auto& ball : group) {
    if (IsWanted(*ball)) worth += wanted;
    worth += int(wanted * supports.PartOf(*ball));
    for (auto& [index, other] : ball->Neighboors)
      if (other && other->MainType != "Normal" && IsWorthIt(*ball, *other)) worth += wanted;
  }
  return worth;
}

int LevelPlayer::Worth(const Group& group) {
  if (taps == Taps::Anything) return dice.Range(1, 1000);
  return taps == Taps::LargestGroup ? int(group.size()) : WorthForGoals(group);
}

int LevelPlayer::WorthOfSpecial(const BallBase& ball) {  // disco balls pop all of their colour
  int worth = Worth(BallManager::Instance->GetBallsByMainAndSubType("Normal", ball.SubType));
  return taps == Taps::Anything ? worth : std::max(worthOfRocket, worth);
}

Ref<BallBase> LevelPlayer::BestBall() {
  worthOfRocket = WorthOfRocket();
  supports.Find();
  Ref<BallBase> best;
  int most = 0;
  auto& balls = *BallManager::Instance;
  for (auto& ball : BallsInSight()) {
    bool isFree = ball->canAcceptInput() && ball->isInteractable() && ball->isAvailableForSimilarityCheck();
    if (!isFree || ball->isChecked || ball->isBehindGlass) continue;
    int worth = ball->Get<SpecialBall>() ? WorthOfSpecial(*ball) : 0;
    if (ball->MainType == "Normal") {
      auto group = balls.GetAllSimilarBallsWithSameSubType(ball);
      worth = group.size() < 2 ? 0 : Worth(group);
    }
    if (worth <= most) continue;
    most = worth;
    best = ball;
  }
  balls.TurnBallsIsCheckedTrueToFalse();
  return best;
}
