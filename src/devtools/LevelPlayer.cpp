#include "devtools/LevelPlayer.h"

#include "engine/Hand.h"
#include "engine/Scenes.h"
#include "engine/View.h"
#include "level/balls/SpecialBall.h"
#include "level/core/BallManager.h"
#include "level/core/GameInputManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/goals/BallMissionColorCollect.h"
#include "level/goals/IBallContainer.h"
#include "level/goals/MissionsManager.h"

static constexpr float inSight = 6.5f;  // metres from the middle of the field

static Ref<Camera> GameCamera() { return Scenes::Find("Game camera")->Get<Camera>(); }

// --- when
static bool LieStill() {
  static constexpr float stillEnough = 0.5f;
  float middle = GameCamera()->object->Position().y;
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex) {
    bool isInSight = std::abs(ball->object->Position().y - middle) < inSight;
    if (isInSight && ball->Rigidbody && ball->Rigidbody->Velocity.Length() > stillEnough) return false;
  }
  return true;
}

static bool TakesTaps() { return GameInputManager::Instance && GameInputManager::Instance->CanAcceptInput(); }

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
static bool IsWanted(const BallBase& ball) {
  return std::ranges::any_of(MissionsManager::Instance->MissionEntries->Entries, [&](auto& goal) {
    return goal.CanIncreaseMissionCurrentAmount(ball.MainType, ball.SubType);
  });
}
static bool Ripens(const BallBase& ball, const BallBase& other) {
  auto plant = other.Get<BallMissionColorCollect>();
  return !plant || plant->MissionColorCollectData.SubTypeGetAffectedFrom == ball.SubType;
}
static bool IsWorthIt(const BallBase& ball, const BallBase& other) {
  return other.Get<IBallContainer>() || (IsWanted(other) && Ripens(ball, other));
}

// What a group is good for: wanted balls in it and beside it, the special ball that it leaves, and otherwise its size.
static int WorthForGoals(const std::vector<Ref<BallBase>>& group) {
  static constexpr int wanted = 100, betterSpecialBall = 150;
  int worth = int(group.size());
  for (auto& condition : GameRelevantDatas::Instance->Conditions)
    if (int(group.size()) >= condition.AmountNeedsToBeExploded) worth += betterSpecialBall;
  for (auto& ball : group) {
    if (IsWanted(*ball)) worth += wanted;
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
  static constexpr int least = 250;
  int worth = Worth(BallManager::Instance->GetBallsByMainAndSubType("Normal", ball.SubType));
  return taps == Taps::Anything ? worth : std::max(least, worth);
}

Ref<BallBase> LevelPlayer::BestBall() {
  Ref<BallBase> best;
  int most = 0;
  float middle = GameCamera()->object->Position().y;
  auto& balls = *BallManager::Instance;
  for (auto& [index, ball] : balls.BallsByIndex) {
    bool isInSight = std::abs(ball->object->Position().y - middle) < inSight;
    if (ball->isChecked || !isInSight || !ball->canAcceptInput) continue;
    int worth = ball->Get<SpecialBall>() ? WorthOfSpecial(*ball) : 0;
    if (ball->MainType == "Normal") {
      auto group = balls.GetAllSimilarBallsWithSameSubType(ball);
      worth = group.size() < 2 ? 0 : Worth(group);
    }
    if (worth > most) most = worth, best = ball;
  }
  balls.TurnBallsIsCheckedTrueToFalse();
  return best;
}
