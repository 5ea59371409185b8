/*
 * Keeps the running score and measures it against the star scores of the level's header. AddScore
 * is the live path: it marks passed stars, moves the star bar and reports a full result.
 * PreCalculateGameScore is the forecast: it adds what the remaining moves and balls should bring,
 * leaves gameScore alone, and records the stars of that sum. Both paths can reach
 * TellOfThreeStars, whose flag lets the event out only once. While isManagerActive is false, no
 * points are added and no stars recorded.
 */
#include "level/core/ScoreManager.h"

#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/prefs/TestLevels.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/balls/BallManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/InGameEvents.h"
#include "level/core/LevelInitializer.h"
#include "level/hud/StarBarPlaceHolder.h"

DESCRIBE(ScoreManager, gameScore, preCalculatedGameScore, PassedStar1, PassedStar2, PassedStar3, fullStarLevel,
         isAlreadySent3StarsEvent, isManagerActive, LastLevelWonStar, StarsOnPref, IncreasedStarAmount, AddScore,
         GetEarnedStarAmount, SetIsManagerActive, GameScore, GetStarAmountAccordingGivenScore, IsCurrentLevel3Stars,
         UpdateIncreasedStarAmount, PreCalculateGameScore, CalculateScoreToBeAdded, GetIsManagerActive)

static std::array<int, 3> StarScores() {
  auto level = LevelInitializer::Instance;
  static constexpr int never = std::numeric_limits<int>::max();
  // Without a loaded header the thresholds are out of practical reach, so that points don't earn
  // stars by accident.
  if (!level || !level->levelInfo) return {never, never, never};
  auto& info = *level->levelInfo;
  return {std::max(0, info.StarScore1), std::max(0, info.StarScore2), std::max(0, info.StarScore3)};
}

void ScoreManager::OnEnabled() {
  isManagerActive = true;
  LastLevelWonStar = 0;
}
void ScoreManager::OnStart() {
  if (auto bar = StarBarPlaceHolder::Instance) bar->ResetStars();
}

void ScoreManager::AddScore(int score, Vector2) {
  if (!isManagerActive) return;
  gameScore += score;
  auto needed = StarScores();
  // Remembered because one large score can pass several stars at once.
  int before = GetEarnedStarAmount(), stars = before;
  while (stars < 3 && gameScore >= needed[stars]) PassStar(++stars);

  // Each star takes a third of the bar; points beyond the last one fill the next third.
  if (auto bar = StarBarPlaceHolder::Instance; bar && stars < 3) {
    int start = stars > 0 ? needed[stars - 1] : 0;
    // With stars at 100, 300 and 600, going from 250 to 350 passes the second. PassStar has set
    // the bar to 0.66, so only the 50 points beyond 300 are added: 0.33 * 50 / 300 = 0.055.
    // Without a new star the whole score counts. The max guards against two equal thresholds.
    int beyond = stars > before ? gameScore - start : score;
    bar->IncreaseStarBarFillAmount(0.33f * float(beyond) / float(std::max(1, needed[stars] - start)));
  }
  if (stars > before) SetStarForCurrentLevel(stars, false);
}

void ScoreManager::PassStar(int star) {
  (star == 1 ? PassedStar1 : star == 2 ? PassedStar2 : PassedStar3) = true;
  if (auto bar = StarBarPlaceHolder::Instance) {
    // The third star fills the bar completely, since three times 0.33 would leave a gap.
    bar->SetStarBarFillAmount(star == 3 ? 1 : 0.33f * float(star));
    bar->StartStarMoveCor(star);
  }
}

// --- stars
int ScoreManager::GetEarnedStarAmount() const {
  if (!isManagerActive) return 0;
  return PassedStar3 ? 3 : PassedStar2 ? 2 : PassedStar1 ? 1 : 0;
}

int ScoreManager::GetStarAmountAccordingGivenScore(int score) const {
  auto needed = StarScores();
  // From the top down, so the highest star reached is returned; a score equal to the threshold is
  // enough.
  for (int stars = 3; stars > 0; --stars)
    if (score >= needed[stars - 1]) return stars;
  return 0;
}

void ScoreManager::SetStarForCurrentLevel(int stars, bool force) {
  if (!isManagerActive) return;
  int level = StaticPlayerPref::CurrentLevel();
  Log::Info("SetStarForCurrentLevel level{0} stars {1}", level, stars);
  // One or two stars are only logged here.
  if (stars < 3) return;
  fullStarLevel = true;
  // A player who already had three stars here doesn't set off the event again, except in champion
  // levels or when forced.
  if (force || StarsOnPref < 3 || SceneManagement::IsInChampionLevel()) TellOfThreeStars();
}
void ScoreManager::TellOfThreeStars() {
  // exchange sets the flag and returns its old value, so only the first call raises the event.
  if (!std::exchange(isAlreadySent3StarsEvent, true)) InGameEvents::Happened.Raise("threeStars", object->Position());
}

void ScoreManager::UpdateIncreasedStarAmount(int stars) {
  if (!isManagerActive) return;
  bool isUnderTest = StaticPlayerPref::CurrentLevel() > lastRealLevel;  // the rankings take no stars of such a level
  // Only the gain counts: three stars after two give 1, and a worse result gives 0, never less.
  IncreasedStarAmount = isUnderTest ? 0 : std::max(0, stars - StarsOnPref);
  Log::Info("current star amount {0}, new Star Amount {1}", StarsOnPref, stars);
  Log::Info("IncreasedStarAmount: {0}", IncreasedStarAmount);
  if (IncreasedStarAmount == 0) return;
  if (!SceneManagement::IsInChampionLevel()) {
    auto& record = *LevelStarController::Instance;
    int level = StaticPlayerPref::CurrentLevel();
    // If the record refuses the stars, the event below is left out too.
    if (!record.CanUpdateLevelStar(level, stars)) return;
    record.UpdateLevelStar(level, stars);
  }
  if (stars == 3) TellOfThreeStars();  // the bonus will earn the last one, but it counts now
}

int ScoreManager::StarsOnMap() {
  if (SceneManagement::IsInChampionLevel()) return 0;
  return LevelStarController::Instance->TryGetLevelStarValue(StaticPlayerPref::CurrentLevel());
}

// --- what is still to come
void ScoreManager::PreCalculateGameScore() {
  // Rockets and bombs are drawn at random in the estimate, so two calls can differ if their worths
  // do.
  preCalculatedGameScore = gameScore + CalculateScoreToBeAdded();
  Log::Info("preCalculatedGameScore {0}", preCalculatedGameScore);
  UpdateIncreasedStarAmount(GetStarAmountAccordingGivenScore(preCalculatedGameScore));
}

static int CountOf(std::initializer_list<const char*> mainTypes) {
  std::size_t count = 0;
  for (auto* type : mainTypes)
    if (auto* balls = BallManager::Instance->GetBallByMainType(type)) count += balls->Count();
  return int(count);
}

// Each move left turns a coloured ball into a rocket or a bomb; then all special balls go off.
int ScoreManager::CalculateScoreToBeAdded() const {
  auto& worth = EditorClassInitializer::Instance->Scores();
  int moves = GameRelevantDatas::Instance->MoveAmount, balls = CountOf({"Normal"});
  // With no coloured ball to turn, only the moves count and nothing below is added.
  if (balls == 0) return moves * worth.remainingMove;

  int score = 0;
  for (int i = 0; i < std::min(moves, balls); ++i)
    score += (Random::Chance(0.5f) ? worth.rocket : worth.bomb) + worth.remainingMove + worth.singleScore;
  // With 5 moves and 8 balls, the loop runs 5 times and the other 3 balls bring singleScore each.
  // With 10 moves and 8 balls it runs 8 times, and the 2 spare moves bring remainingMove each.
  if (moves > balls) score += worth.remainingMove * (moves - balls);
  else score += worth.singleScore * (balls - moves);

  score += worth.singleScore * CountOf({"Ice", "Rock", "TNT"});
  score += worth.rocket * CountOf({"Rocket", "CrossRocket"});
  score += worth.bomb * CountOf({"Bomb"}) + worth.disco * CountOf({"Disco"});
  // Collectable balls bring one point each, as their bare count is added.
  return score + CountOf({"MissionCollect", "MissionLineCollect", "MissionColoredCollect", "MissionUnderCollect",
                          "HarvestBasket", "MissionOpenCloseCollect", "MissionBoulderCollect"});
}
