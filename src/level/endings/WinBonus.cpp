// The bonus of a won level: each move that is left flies to a coloured ball and makes a rocket or a bomb of it; then
// all special balls go off. A tap ends it: what flies lands, and the points are added at once.
#include "app/audio/AudioManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/balls/BallManager.h"
#include "level/balls/projectiles/FlyToTargetBallAndReplaceBallOnUILayer.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/InteractionManager.h"
#include "level/core/ScoreManager.h"
#include "level/core/TickBase.h"
#include "level/hud/MoveCountReferencer.h"

static bool IsSkipping() { return GameRelevantDatas::Instance->TapToSkipActivated; }
static int CountOfNormalBalls() {
  auto* balls = BallManager::Instance->GetBallByMainType("Normal");
  return balls ? int(balls->Count()) : 0;
}

class TickIncrementScoreAndPlayVFXAndSFX : public TickBase {
  Routine Tick() override {
    auto play = GameRelevantDatas::Instance;
    auto score = ScoreManager::Instance;
    auto& worth = EditorClassInitializer::Instance->Scores();
    // Both are copies taken at the start. The loop counts them down itself, one ball for each
    // move, and ends when either runs out.
    int moves = play->MoveAmount, balls = CountOfNormalBalls();
    if (moves < 1) co_return;
    if (balls > 0 && !IsSkipping()) AudioManager::Instance->PlaySoundOneShot(GameAudioNames::LevelWinTrailEffect);

    // Points are added when a move sets off, not when it lands. A tap is noticed before the next
    // one.
    for (; moves > 0 && balls > 0 && !IsSkipping(); --moves, --balls) {
      score->AddScore(worth.remainingMove);
      play->DecreaseMoveAmount();
      SendMove();
      co_await Seconds(WaitBetweenFlyParticles);
    }
    // With 5 moves and 3 balls, 2 moves are left and paid as moves; with 3 moves and 5 balls, the
    // 2 balls bring singleScore each. Setting moves to 0 marks them as paid, so a tap that comes
    // later doesn't add them again at the end.
    if (!IsSkipping()) {  // one of them is left over
      score->AddScore(moves * worth.remainingMove + (moves == 0 ? balls * worth.singleScore : 0));
      moves = 0;
    }
    // The landings make the special balls that are collected next, so all have to be over first.
    // Asking in each frame lets a tap during this wait land the rest.
    while (InteractionManager::IsAnyInteractionRunning("FlyToTargetAndReplaceUI")) {
      if (IsSkipping()) LandAll();
      co_await NextFrame();
    }
    co_await ExplodeSpecialBalls();
    if (!IsSkipping()) co_await Seconds(1);
    else if (moves > 0) score->AddScore(score->CalculateScoreToBeAdded());
  }

  // The caller has already added the points and taken off the move. If there is no visible ball,
  // no move counter or no flight, only the special ball is missing.
  void SendMove() {
    auto ball = BallManager::Instance->GetRandomVisibleBallFromMainType("Normal");
    auto bar = MoveCountReferencer::Instance;
    if (!ball || !bar) return;
    BallReplacement special;
    special.normalBallSubTypesToChange = ball->SubType;
    special.mainTypeToChangeTo = Random::Chance(0.5f) ? "Rocket" : "Bomb";
    special.subTypeToChangeTo = "Normal";
    special.isFromUserInput = true;
    special.waitTime = 0.1f;
    // Half of the moves become bombs, a quarter upright rockets and a quarter turned ones.
    if (special.mainTypeToChangeTo == "Rocket" && Random::Chance(0.5f)) special.zRotation = 90;
    static constexpr Vector2 belowTheCount{0, -0.7f};
    auto flight = FlyToTargetBallTemplate.Create<FlyToTargetBallAndReplaceBallOnUILayer>(
        bar->MoveCountText->object->Position() + belowTheCount);
    if (!flight) return;
    flight->SetData(std::move(special));
    flight->StartFlight();
    flights.push_back(flight);
  }
  void LandAll() {
    // The list is emptied before the first landing, so calling this again in the next frame lands
    // nothing twice.
    for (auto& flight : std::exchange(flights, {}))
      if (flight) flight->Land();
  }

  // Collects the references before anything explodes, because explosions can change the manager's
  // lists. A ball may also be gone by its turn, so each is tested again.
  Routine ExplodeSpecialBalls() const {
    std::vector<Ref<BallBase>> specials;
    for (auto* type : {"Rocket", "Bomb", "Disco", "CrossRocket", "BombBomb"})
      if (auto* balls = BallManager::Instance->GetBallByMainType(type))
        for (auto& [index, ball] : *balls) specials.push_back(ball);
    if (specials.empty() || IsSkipping()) co_return;
    co_await Seconds(WaitBeforeExplodingSpecialBalls);
    if (IsSkipping()) co_return;
    for (auto& ball : specials) {
      if (!ball || ball->isDestroyed) continue;
      // Read before the explosion, after which the ball may no longer be there.
      int points = ball->Score;
      ball->Explode(BallActionData::ByPlayer());
      // After a tap the remaining balls go off without a pause, and their points are added here at
      // once.
      if (IsSkipping()) ScoreManager::Instance->AddScore(points);
      else co_await Seconds(0.1f);
    }
  }

  std::vector<Ref<FlyToTargetBallAndReplaceBallOnUILayer>> flights;

 public:
  Template FlyToTargetBallTemplate;
  float WaitBetweenFlyParticles = 0.1f, WaitBeforeExplodingSpecialBalls = 1.25f;  // seconds
};
DESCRIBE(TickIncrementScoreAndPlayVFXAndSFX, FlyToTargetBallTemplate, WaitBetweenFlyParticles,
         WaitBeforeExplodingSpecialBalls)
