/*
 * Three things run side by side here: a routine that keeps the icons of coloured balls up to date,
 * a count in OnUpdate that makes the best group pulse, and a routine that places a bomb when no
 * move is left. All three act only while IsPlayed holds and build on FindAllMatches. A tap and a
 * change of the game's state both set the waiting time back, and the change also ends or restarts
 * the help.
 */
#include "older/GameManager.h"

#include "engine/Animator.h"
#include "level/balls/BallManager.h"
#include "level/balls/BallNormal.h"
#include "level/balls/BallPress.h"
#include "level/balls/special/IOnSpawnSpecialBall.h"
#include "level/balls/special/OnExplodeBombBall.h"
#include "level/balls/special/SpecialBall.h"
#include "level/core/GameInputManager.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"

DESCRIBE(GameManager, FindAllMatchesCooldown, AFKMaxTime, HighlightCooldown, NoMatchesTime, BombTime, waited,
         CheckBallsForLeftoverMoves, CheckForMostMatchedBalls, PlaceBombNearARandomBall)

void GameManager::OnStart() {
  GameStateManager::Instance->OnGameStateChange.Add(this, &GameManager::OnGameStateChange);
  GameInputManager::Instance->OnClickedScreen.Add(this, [this](const std::vector<Hit>& tap) {
    waited = 0;
    if (BallPress::BallUnder(tap)) GameRelevantDatas::Instance->PayForFirstInput();  // also if nothing pops
  });
  Run(ShowWhatGroupsLeave());
}

static bool IsPlayed() {
  return GameInputManager::Instance->CanAcceptInput() && GameLooperManager::Instance->IsAtRest();
}

// --- groups
std::vector<GameManager::Group> GameManager::FindAllMatches() const {
  auto& balls = *BallManager::Instance;
  std::vector<Group> groups;
  for (auto& ball : balls.GetBallByMainTypeAsList("Normal"))
    if (ball && !ball->isChecked && !ball->isDestroyed && ball->isAvailableForSimilarityCheck())
      groups.push_back(balls.GetAllSimilarBallsWithSameSubType(ball));
  // The loop above skips checked balls, so marks that stayed set would hide those balls from the
  // next search.
  balls.TurnBallsIsCheckedTrueToFalse();
  return groups;
}

static bool CanBeTapped(const Ref<BallBase>& ball) {
  return ball && ball->isVisible && !ball->isBehindGlass && !ball->isDestroyed && ball->canAcceptInput() &&
         ball->isInteractable();
}

GameManager::Group GameManager::CheckForMostMatchedBalls() const {
  Group most;
  // One ball of a group that can be tapped is enough. Only a larger group replaces the one found,
  // so of sizes 3, 5 and 5 the first 5 stays, if the minimum allows it.
  for (auto& group : FindAllMatches())
    if (int(group.size()) >= GameRelevantDatas::Instance->MinimumMatchAmount && group.size() > most.size() &&
        std::ranges::any_of(group, CanBeTapped))
      most = group;
  return most;
}

bool GameManager::CheckBallsForLeftoverMoves() const {
  for (auto& [index, ball] : BallManager::Instance->BallsByIndex)
    if (CanBeTapped(ball) && ball->Get<SpecialBall>()) return true;
  return !CheckForMostMatchedBalls().empty();
}

// --- what they would leave
static NormalBallIconType IconFor(const GameManager::Group& group) {
  auto& ball = *group.front();
  // The group must not be empty. Its size chooses the condition; without one, or with a type that
  // has no icon, the normal icon stays.
  auto* leaves = GameRelevantDatas::Instance->FindCondition(ball.MainType, ball.SubType, int(group.size()));
  return leaves ? ValueOf<NormalBallIconType>(leaves->MainTypeToSpawn).value_or(NormalBallIconType::Normal)
                : NormalBallIconType::Normal;
}

Routine GameManager::ShowWhatGroupsLeave() {
  for (;; co_await Seconds(FindAllMatchesCooldown)) {
    if (!IsPlayed()) continue;
    for (auto& group : FindAllMatches())
      for (auto& ball : group) ball->Get<BallNormal>()->ChangeToIcon(IconFor(group));
  }
}

// --- for who waits
void GameManager::OnUpdate() {
  if (!IsPlayed()) return;
  waited += Time::Delta();
  // With the defaults the first pulse comes after 23 seconds. Going back to 3 instead of 0 brings
  // the next one 20 seconds later.
  if (waited < AFKMaxTime + HighlightCooldown) return;
  waited = AFKMaxTime;
  for (auto& ball : CheckForMostMatchedBalls())
    if (auto animator = ball->Get<Animator>()) animator->Trigger("NormalBallHighlight");
}

// --- when nothing can be popped
void GameManager::OnGameStateChange(GameState state) {
  // Stopped first, so that two help routines never run at once. Each return to play waits
  // NoMatchesTime anew.
  help.Stop();
  waited = 0;
  if (state == GameState::Play || state == GameState::Resume) help = Run(CheckForAnyMatches());
}

static bool IsAnyMoving() {
  static constexpr float still = 0.5f;  // metres a second
  auto isMoving = [](auto& ball) { return ball && ball->Rigidbody && ball->Rigidbody->Velocity.Length() > still; };
  return std::ranges::any_of(BallManager::Instance->GetBallByMainTypeAsList("Normal"), isMoving);
}

Routine GameManager::CheckForAnyMatches() {
  static constexpr float moment = 0.25f;  // a ball that comes, or turns in the air, lies still for less
  auto isStuck = [this] { return IsPlayed() && !IsAnyMoving() && !CheckBallsForLeftoverMoves(); };
  co_await Seconds(NoMatchesTime);
  for (;;) {
    bool needsHelp = isStuck();
    if (needsHelp) {
      co_await Seconds(moment);
      // Both looks must find the level stuck, since a ball at the top of its flight is slow enough
      // to pass one of them.
      needsHelp = isStuck();
    }
    if (needsHelp) PlaceBombNearARandomBall();
    // After a bomb the longer pause covers its fuse, 1 second by default, and gives the balls time
    // to settle before the next look.
    co_await Seconds(needsHelp ? 5 : 1);
  }
}

void GameManager::PlaceBombNearARandomBall() {
  auto& balls = *BallManager::Instance;
  auto ball = balls.GetRandomVisibleBallFromMainType("Normal");
  if (!ball) return;
  Vector2 place = BallManager::BesideObstacles(ball->object->Position(), {"LevelObj", "Lock"});
  auto bomb = balls.CreateBall("Bomb", "Normal", place);
  if (!bomb) return;
  bomb->Get<OnExplodeBombBall>()->ExplosionAreaProperties.AreaGrowthCount = 6;  // reaches farther than others
  if (auto special = bomb->Get<IOnSpawnSpecialBall>()) special->OnSpawn({1, 1});
  auto byItself = BallActionData::ByPlayer();
  // The bomb is told to explode at once; this wait is what delays it.
  byItself.waitTime = BombTime;
  bomb->Explode(byItself);
}
