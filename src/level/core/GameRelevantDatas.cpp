/*
 * Keeps the moves, spawn rules and counters of a level and lets the steps at its end share them.
 * Loading a level works out the move limit and sets MoveAmount; later changes go through
 * UpdateMoveAmount, which tells the listeners. Whether the player may go on depends on saved
 * preferences, and the win popup on the kind of level. Two handlers at file scope answer slots for
 * the attempt counts and the win stars, so callers can use those without knowing this class.
 */
#include "level/core/GameRelevantDatas.h"

#include "app/audio/AudioManager.h"
#include "app/flyins/RewardSlots.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Time.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/ChampionLevels.h"
#include "level/core/GameStateManager.h"
#include "level/core/LevelInitializer.h"
#include "level/core/ScoreManager.h"
#include "level/endings/GameWinPopup.h"
#include "level/files/LevelDataHelper.h"
#include "level/hud/GameUIManager.h"
#include "level/hud/TopBarAnimationManager.h"

DESCRIBE(SpawnTypeByExplodedAmountCondition, MainTypeThatExploded, SubTypeThatExploded, AmountNeedsToBeExploded,
         MainTypeToSpawn, SubTypeToSpawn)
DESCRIBE(MainAndSubTypeToMergeAndChangeTo, MainType, SubTypes, MainTypeMergeWith, SubTypesMergeWith, MainTypeToSpawn)
DESCRIBE(GameRelevantDatas, LevelNumber, MaxMoveLimit, MoveAmount, remainingMoveForEvent, MoveModifierData,
         MinimumMatchAmount, Conditions, MergeConditions, FirstInput, OpenCloseCurrentState, RewardedVideoBoosterType,
         PreviousCrown, GameTimeCount, PlayAttempt, FailCount, playOnAvailable, PlayOnAmount, PlayOnPrice, CoinWon,
         clickGameWinButton, TapToSkipActivated, GiftBoosterLevel, LastOpenedLevelUpdated,
         LastOpenedMiniGameLevelUpdated, SetMoveAmount, IncreaseMoveAmount, DecreaseMoveAmount, AddExtraMoveMovements,
         GetPlayOnStatus, UpdatePlayOnCounter, GameFailedSceen, UpdateMoveAmount, SetFirstInput, IncreaseFailCount,
         ResetFailCount, GetFailCount, SetCoinWon, SelectGameWinPopup, IsCurrentLevelHard, StopGameSong)

// --- the scene
void GameRelevantDatas::OnEnabled() {
  if (auto level = LevelInitializer::Instance)
    level->OnLevelDataLoaded.Add(this, &GameRelevantDatas::OnLevelDataLoaded);
}

void GameRelevantDatas::OnStart() {
  clickGameWinButton = false;
  if (auto hud = GameUIManager::Instance) hud->openTryAgain = false;
  remainingMoveForEvent = MoveAmount;
  // An attempt counts only while the last opened level is below the current one: 11 and 12 add
  // one, 12 and 12 don't. PlayAttempt is static, so it outlasts the scene.
  if (StaticPlayerPref::LastOpenedLevel() < StaticPlayerPref::CurrentLevel()) ++PlayAttempt;
}

void GameRelevantDatas::OnUpdate() { GameTimeCount += Time::Delta(); }

// One that would leave no moves isn't used. Mini games have none, and numbers of their own.
static LevelMoveModifierData ModifierOf(const LevelInfo& level) {
  if (SceneManagement::IsCurrentSceneMiniGameCommon()) return {};
  auto modifier = LevelAnalytics::GetLevelModifierData.Ask(level.LevelNumber);
  // A limit of 20 with -5 leaves 15, so the modifier is used. A limit of 5 with -5 leaves 0, so an
  // empty modifier comes back.
  return level.MoveLimit + modifier.additive_move > 0 ? modifier : LevelMoveModifierData();
}

void GameRelevantDatas::OnLevelDataLoaded(std::shared_ptr<LevelInfo> levelInfo) {
  LevelNumber = levelInfo->LevelNumber;
  auto modifier = ModifierOf(*levelInfo);
  MoveModifierData = {levelInfo->MoveLimit, levelInfo->MoveLimit + modifier.additive_move, modifier};
  if (modifier.additive_move != 0) {
    Log::Info("Segment Move Changed default move : {0} additive move {1} + calculated move {2}",
              MoveModifierData.TotalMove, modifier.additive_move, MoveModifierData.CalculatedMove);
    LevelAnalytics::MovesModified.Raise(MoveModifierData);
  }
  MaxMoveLimit = MoveModifierData.CalculatedMove;
  // The champion change is added to MaxMoveLimit alone. MoveModifierData, which goes to the
  // MovesModified listeners, doesn't contain it.
  if (SceneManagement::IsInChampionLevel()) MaxMoveLimit += ChampionLevels::GetMoveChange.Ask(LevelNumber);
  SetMoveAmount(MaxMoveLimit);
  // Taken at loading, since PayForFirstInput resets the crown at the first tap that counts.
  if (auto scenes = SceneManagement::Instance) PreviousCrown = scenes->CrownControl;
}

// The one that needs most balls goes first.
const SpawnTypeByExplodedAmountCondition* GameRelevantDatas::FindCondition(const std::string& mainType,
                                                                           const std::string& subType,
                                                                           int amount) const {
  const SpawnTypeByExplodedAmountCondition* best = nullptr;
  for (auto& rule : Conditions) {
    bool fits = rule.AmountNeedsToBeExploded <= amount && rule.MainTypeThatExploded == mainType &&
                std::ranges::count(rule.SubTypeThatExploded, subType) > 0;
    // With rules for 5 and 8 balls, a group of 9 fits both and gets the one for 8, while a group
    // of 6 gets the one for 5. Between equal amounts the strict comparison keeps the earlier rule.
    if (fits && (!best || rule.AmountNeedsToBeExploded > best->AmountNeedsToBeExploded)) best = &rule;
  }
  // Checked after the choice: when the best rule names nothing to spawn, the result is null and no
  // lower rule takes its place.
  bool spawns = best && !best->MainTypeToSpawn.empty() && !best->SubTypeToSpawn.empty();
  return spawns ? best : nullptr;
}

// --- moves
void GameRelevantDatas::UpdateMoveAmount(int increment) {
  // One move and an increment of -3 give 0, not -2. Listeners are told even if the number stays
  // the same.
  MoveAmount = std::max(0, MoveAmount + increment);
  OnMoveAmountChanged.Raise(MoveAmount);
  // Left alone after a win, so it still holds the count from then while MoveAmount goes on
  // changing.
  if (!GameStateManager::IsWon()) remainingMoveForEvent = MoveAmount;
}

void GameRelevantDatas::AddExtraMoveMovements(int amount) {
  IncreaseMoveAmount(amount);
  // Judged by the new total: from 0 moves a gain of 5 stops here, from 1 it goes on to calm the
  // lamb.
  if (MoveAmount <= 5) return;
  if (auto lamb = TopBarAnimationManager::Instance) lamb->isWorriedIdle = false;
  TopBarAnimationManager::React(LambReaction::LickPowerUps);
}

void GameRelevantDatas::PayForFirstInput() {
  // The exchange sets the flag and returns its old value, so further calls cost nothing until the
  // flag is cleared. In a mini game the flag is set as well, but neither life nor crown is
  // touched.
  if (std::exchange(FirstInput, true) || SceneManagement::IsCurrentSceneMiniGameCommon()) return;
  RewardSlots::SpendLife.Raise();
  if (auto scenes = SceneManagement::Instance) scenes->ResetCrown();
}

// --- going on after the last move
bool GameRelevantDatas::GetPlayOnStatus() {
  // Stores the answer in playOnAvailable as well as returning it.
  return playOnAvailable = playOnRemainingCount > 0 && lastLevelIdUsedPlayOn != StaticPlayerPref::LastOpenedLevel();
}

void GameRelevantDatas::UpdatePlayOnCounter() {
  int count = std::max(0, playOnRemainingCount - 1);
  Log::Info("Play on: Update Play on count, and the remaining count is: {0}", count);
  playOnRemainingCount = count;
  // Remembering the level makes GetPlayOnStatus answer false until LastOpenedLevel changes, even
  // if some of the count remains.
  lastLevelIdUsedPlayOn = StaticPlayerPref::LastOpenedLevel();
  playOnAvailable = count > 0;
}

void GameRelevantDatas::GameFailedSceen(bool active) {
  auto scenes = SceneManagement::Instance;
  if (!scenes) return;
  if (!active) return scenes->GreySelectedOutObjects();
  auto& bars = scenes->LevelLoseDisappearingObjects;
  // The bars are switched on only if none of them is active; a single active one leaves the others
  // as they are. Null entries are passed over.
  if (std::ranges::none_of(bars, [](auto& bar) { return bar && bar->IsActive(); }))
    for (auto& bar : bars)
      if (bar) bar->SetActive(true);
  scenes->GreyNormalizeSelectedObjects();
}

// Needs no running level: the attempts are static, and the fail count is -1 without an instance.
static auto inPlay = LevelAnalytics::CurrentLevel.Always([] {
  return LevelInPlay{GameRelevantDatas::GetFailCount(), GameRelevantDatas::PlayAttempt};
});

// --- after a win
bool GameRelevantDatas::IsCurrentLevelHard() { return LevelDataHelper::IsHardLevel(StaticPlayerPref::CurrentLevel()); }

Ref<Object> GameRelevantDatas::SelectGameWinPopup() const {
  auto windows = WindowManager::Instance;
  if (!windows) return nullptr;
  // The champions league comes first, so a hard level played there still gets the champion popup.
  if (SceneManagement::IsInChampionLevel()) return windows->levelWinChampionPopup;
  return IsCurrentLevelHard() ? windows->levelWinHardPopup : windows->levelWinPopup;
}

void GameRelevantDatas::StopGameSong() {
  using enum GameAudioNames;
  // Each song is stopped whether or not it plays, so the caller needn't know which one the level
  // uses.
  for (auto song : {GameSong, GameSongSecond, LevelSound, GameSong_WaterLevel, Moves5, WaterLevelBackgroundEffect})
    AudioManager::Instance->StopSound(song);
}

void GameRelevantDatas::GameWinStarActivePopup() {
  StopGameSong();
  AudioManager::Instance->PlaySound(GameAudioNames::GameWin);
  LightWinStars();
  ScoreManager::Instance->SetStarForCurrentLevel();
}

void GameRelevantDatas::LightWinStars() {
  // The flag goes up before the routine starts, so a second caller can't start another while the
  // first still waits for the popup.
  if (!std::exchange(areWinStarsLit, true)) Run(GameWinStarScore());
}

Routine GameRelevantDatas::GameWinStarScore() {
  auto popup = SelectGameWinPopup();
  auto window = popup ? popup->Get<GameWinPopup>() : nullptr;
  // Ends here if no popup was chosen or it has no GameWinPopup, as there are no stars to light.
  if (!window) co_return;
  while (!popup->IsActiveInTree()) co_await NextFrame();
  int stars = ScoreManager::Instance->GetEarnedStarAmount();
  // Stars past the earned number are switched off: with 2 earned of 3, indices 0 and 1 go on and 2
  // goes off.
  for (int i = 0; i < int(window->Star.size()); ++i) window->Star[i]->SetActive(i < stars);
}

static auto showWinStars = LevelSlots::ShowWinStars.Always([] {
  if (auto play = GameRelevantDatas::Instance) play->GameWinStarActivePopup();
});
