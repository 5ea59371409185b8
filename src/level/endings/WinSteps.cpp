/*
 * Holds the steps that follow a win; they share their results through GameRelevantDatas,
 * ScoreManager and the stored preferences. The coins are worked out in two steps, once when the
 * level is stored and once when the stars are counted again, and the later one owes only the
 * difference. Storing the level also marks it as newly won, which decides whether its coins are
 * reported. In the first levels another step hands out the goods and goes straight to the next
 * level, while the small steps at the end each reset, save or announce one thing.
 */
#include "level/endings/WinSteps.h"

#include "analytics/LevelAnalytics.h"
#include "app/goods/Goods.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Text.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/prefs/TestLevels.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "level/core/ChampionLevels.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/InGameEvents.h"
#include "level/core/LevelInitializer.h"
#include "level/core/ScoreManager.h"
#include "level/endings/AfterLevel.h"
#include "level/endings/InGameReview.h"
#include "level/hud/GameUIManager.h"

DESCRIBE(TickCalculateCoinForWin)
DESCRIBE(TickUpdatePlayerPrefLevelStartFailCount)
DESCRIBE(TickEventLevelCompleteWin)
DESCRIBE(TickCheckConsecutiveLevelPlay)

bool LeadsToNextLevel() { return StaticPlayerPref::LastOpenedLevel() < StaticGameVariables::ConsecutiveLevelPlay(); }

// Without a remote manager wins do bring coins; only an existing one can turn them off.
bool AreCoinsGained() {
  auto remote = FireEventAndRemoteManager::Instance;
  return !remote || remote->IsLevelWinCoinGainEnabled();
}

// --- coins
void OweCoins(int coins) {
  if (AreCoinsGained()) Goods::OweWithProgress("Level", {{GiftType::Coin, coins}});
}

// By the stars that are known. Whatever has been owed for this win before is part of it. Only new levels are reported.
static void OweCoinsOfWin() {
  if (StaticPlayerPref::CurrentLevel() > lastRealLevel) return;
  auto& worth = EditorClassInitializer::Instance->GetCurrentConceptEconomySource(StaticPlayerPref::CurrentLevel());
  // The index is the number of new stars. Each entry is the whole extra for that many, not a step
  // on top of the one before, and entry 0 leaves a win without new stars with the base alone.
  const int forNewStars[]{0, worth.levelWin1Star, worth.levelWin2Stars, worth.levelWin3Stars};
  bool isStage = SceneManagement::IsInChampionLevel();  // whose stars fill the piggy bank only
  // The clamp also keeps the index inside the four entries.
  int newStars = isStage ? 0 : std::clamp(ScoreManager::Instance->IncreasedStarAmount, 0, 3);
  int coins = worth.levelWinBase + forNewStars[newStars];
  auto play = GameRelevantDatas::Instance;
  // Say the base is 10 and one new star brings 5: the first call owes 15. If the second finds two
  // new stars worth 8, the sum is 18 and it owes 3 more. With the same stars it owes 0.
  int more = coins - play->CoinWon;
  OweCoins(more);
  // Stored only after the difference is taken, and also when wins bring no coins, so CoinWon is
  // the worked-out sum and not proof of a payment.
  play->SetCoinWon(coins);
  bool isReported = play->LastOpenedLevelUpdated || isStage;
  if (isReported && more != 0 && AreCoinsGained()) LevelAnalytics::CoinsWon.Raise(more);
}

Routine TickCalculateCoinForWin::Tick() {
  auto score = ScoreManager::Instance;
  // Those of the whole bonus are known already. Some points of a skipped one may still be on their way.
  int known = SceneManagement::IsInChampionLevel() ? score->IncreasedStarAmount : ScoreManager::StarsOnMap();
  score->UpdateIncreasedStarAmount(std::max(known, score->GetEarnedStarAmount()));
  // Needs the star amount set just before.
  OweCoinsOfWin();
  // Listeners get the whole sum of the win, not just the part that was owed last.
  OnCalculateCoinForWin.Raise(GameRelevantDatas::Instance->CoinWon);
  co_return;
}

// --- the next level opens
Routine TickUpdatePlayerPrefLevelStartFailCount::Tick() {
  auto play = GameRelevantDatas::Instance;
  int level = StaticPlayerPref::CurrentLevel();
  // Must be decided before the level is stored. With 12 stored, winning 13 is new, while winning
  // 12 or 7 again is not.
  bool isNew = level > StaticPlayerPref::LastOpenedLevel() && level <= lastRealLevel;
  if (isNew) {
    lastOpenedLevelFailCount = 0;
    // Has to be set before the coins are owed below, which are reported only for a new level or a
    // stage.
    play->LastOpenedLevelUpdated = true;
    playerDataRequiresUpdate = 1;
    AdvanceLastOpenedLevel(level);
    levelStartEventStartCount = 0;
    int revision = LevelInitializer::Instance->levelInfo->RevisionNumber;
    OnLastOpenedLevelUpdated.Raise(Format("{0}.{1}", level, revision), play->remainingMoveForEvent);
    LevelAnalytics::FetchLevelModifierData.Raise(level + 1, 1);
    LevelAnalytics::NewLevelWon.Raise(level);
  }
  OweCoinsOfWin();  // in the frame that stores the stars and the level: the player may close the game during the bonus
  InGameEvents::LevelWon.Raise();
  co_return;
}

// After level 12 is won, 12 is stored as the last opened level and 13 for the active button. The
// revision is stored too, so that it belongs to the same level.
void TickUpdatePlayerPrefLevelStartFailCount::AdvanceLastOpenedLevel(int level) {
  AfterLevel::Instance->playerIconCanMove = true;
  StaticPlayerPref::SetLastOpenedLevel(level);
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::lastOpenedLevelButtonActive, level + 1);
  StaticPlayerPref::SetLastOpenLevelRevisionNumber(LevelInitializer::Instance->levelInfo->RevisionNumber);
}

Routine TickEventLevelCompleteWin::Tick() {
  OnLevelWin.Raise();
  co_return;
}

// --- the first levels
Routine TickCheckConsecutiveLevelPlay::Tick() {
  if (!LeadsToNextLevel()) co_return;
  auto play = GameRelevantDatas::Instance;
  // Gives what has been owed under the same name, "Level".
  Goods::Give("Level");  // the map won't
  LevelAnalytics::LevelLeftAfterWin.Raise(play->remainingMoveForEvent);
  play->playOnAvailable = false;
  // Comes before the change of level, because the stars belong to the current one and the next
  // call raises its number.
  ScoreManager::Instance->SetStarForCurrentLevel();
  GotoNextConsecutiveLevel();
}

// The current level is raised even if there is no scene manager; then no scene is loaded and an
// empty Running comes back.
Running TickCheckConsecutiveLevelPlay::GotoNextConsecutiveLevel() {
  int next = StaticPlayerPref::CurrentLevel() + 1;
  StaticPlayerPref::SetCurrentLevel(next);
  auto scenes = SceneManagement::Instance;
  if (!scenes) return {};
  if (auto hud = GameUIManager::Instance; hud && hud->WinScreenParticles) hud->WinScreenParticles->SetActive(false);
  SceneChange change(Format("Level{0}", next));
  // Without an entry in this list the scene is loaded with no loading animation.
  if (!scenes->MainMenuToGameScene.empty())
    change.loadingWaitCor = scenes->StartOpenLoadingSceneAnimationWithGivenLoadingSceneAndText(
        scenes->MainMenuToGameScene[0], Format(Texts::Get("level"), next));
  return scenes->LoadScene(change);
}

// --- small ones
class TickResetFailCount : public TickBase {
  Routine Tick() override {
    GameRelevantDatas::Instance->ResetFailCount();
    co_return;
  }
};
DESCRIBE(TickResetFailCount)

class TickPlayerIconSetIsNewLevelCompleted : public TickBase {
  Routine Tick() override {
    static constexpr int lastWithoutMap = 5;
    // Up to a last opened level of 5 the flag is set without asking. From 6 on it needs a map that
    // is there, unless this is a stage.
    if (StaticPlayerPref::LastOpenedLevel() <= lastWithoutMap || AfterLevel::IsMapThere.Ask() ||
        SceneManagement::IsInChampionLevel())
      AfterLevel::Instance->isNewLevelCompleted = true;
    co_return;
  }
};
DESCRIBE(TickPlayerIconSetIsNewLevelCompleted)

class TickCreateInGameRateUs : public TickBase {
  Routine Tick() override {
    InGameReview::CreateReview.Raise();
    co_return;
  }
};
DESCRIBE(TickCreateInGameRateUs)

class TickSaveRemainingAndTotalMoves : public TickBase {
  Routine Tick() override {
    auto play = GameRelevantDatas::Instance;
    // The bonus takes moves off, so this has to run before it to save the number the player really
    // had left.
    if (SceneManagement::IsInChampionLevel()) ChampionLevels::MovesSaved.Raise(play->MoveAmount, play->MaxMoveLimit);
    else LevelAnalytics::MovesSaved.Raise(StaticPlayerPref::CurrentLevel(), play->MoveAmount, play->MaxMoveLimit);
    co_return;
  }
};
DESCRIBE(TickSaveRemainingAndTotalMoves)

class TickEventRemainingMoves : public TickBase {
  Routine Tick() override {
    // Raises one event for each move left: three for 3 moves, none for 0. It too must run before
    // the bonus uses them up.
    for (int move = GameRelevantDatas::Instance->MoveAmount; move > 0; --move)
      InGameEvents::Happened.Raise("remainingMoves", object->Position());
    co_return;
  }
};
DESCRIBE(TickEventRemainingMoves)

class TickTriggerInGameEventFirstTry : public TickBase {
  Routine Tick() override {
    // A level without stored stars counts as a first try, so this must run before the stars of
    // this win are stored. A stage counts each time.
    if (SceneManagement::IsInChampionLevel() ||
        !LevelStarController::Instance->LevelStars.Has(StaticPlayerPref::CurrentLevel()))
      InGameEvents::Happened.Raise("firstTry", object->Position());
    co_return;
  }
};
DESCRIBE(TickTriggerInGameEventFirstTry)
