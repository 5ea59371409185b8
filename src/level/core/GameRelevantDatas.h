// The state of play of the running level: its moves, the rules of its scene, and what the steps at its end pass on to
// each other.
#pragma once
#include "analytics/LevelAnalytics.h"
#include "engine/Component.h"
#include "level/files/LevelInfo.h"

// A ball that is left behind where a group of at least so many balls was popped.
struct SpawnTypeByExplodedAmountCondition {
  std::string MainTypeThatExploded;
  std::vector<std::string> SubTypeThatExploded;
  int AmountNeedsToBeExploded = 0;
  std::string MainTypeToSpawn, SubTypeToSpawn;
};

// Two special balls that touch become one of another kind.
struct MainAndSubTypeToMergeAndChangeTo {
  std::string MainType;  // of the ball that looks around
  std::vector<std::string> SubTypes;
  std::string MainTypeMergeWith;
  std::vector<std::string> SubTypesMergeWith;
  std::string MainTypeToSpawn;
};

class GameRelevantDatas : public SceneSingleton<GameRelevantDatas> {
 public:
  void OnLevelDataLoaded(std::shared_ptr<LevelInfo> levelInfo);

  // --- moves. They never go below 0.
  void UpdateMoveAmount(int increment);
  void DecreaseMoveAmount() { UpdateMoveAmount(-1); }
  void IncreaseMoveAmount(int amount) { UpdateMoveAmount(amount); }
  void SetMoveAmount(int amount) { UpdateMoveAmount(amount - MoveAmount); }
  void AddExtraMoveMovements(int amount);           // of a booster or reward
  Event<void(int moveAmount)> OnMoveAmountChanged;  // after each change
  Event<> OnLast5Moves;                             // once in a level
  int MoveAmount = 0;
  int MaxMoveLimit = 0;           // at the start
  int remainingMoveForEvent = 0;  // as they were when the level was won
  ::MoveModifierData MoveModifierData;

  // --- the scene's rules
  int MinimumMatchAmount = 2;  // balls of one colour that a tap pops
  std::vector<SpawnTypeByExplodedAmountCondition> Conditions;
  // What so many balls of this kind leave; none if they leave nothing.
  const SpawnTypeByExplodedAmountCondition* FindCondition(const std::string& mainType, const std::string& subType,
                                                          int amount) const;
  // Of those with a ball's kind as their MainType only the first counts.
  std::vector<MainAndSubTypeToMergeAndChangeTo> MergeConditions;

  // --- what has happened
  void SetFirstInput(bool isOver) { FirstInput = isOver; }
  // The first tap of a level that counts: it costs a life and the crowns, which a win gives back.
  void PayForFirstInput();
  int LevelNumber = 0;
  bool FirstInput = false;
  bool OpenCloseCurrentState = false;    // of the goals that open and close
  std::string RewardedVideoBoosterType;  // that a video has earned for this level
  int PreviousCrown = 0;                 // levels won in a row before this one
  float GameTimeCount = 0;               // seconds
  static inline int PlayAttempt = 0;     // at the level that isn't won yet

  // --- going on after the last move
  bool GetPlayOnStatus();      // whether a video may pay for it
  void UpdatePlayOnCounter();  // one has
  void IncreaseFailCount(int amount) { FailCount += amount; }
  void ResetFailCount() { FailCount = 0; }
  static int GetFailCount() { return Instance ? Instance->FailCount : -1; }
  int FailCount = 0;  // how often the player went on
  bool playOnAvailable = false;
  int PlayOnAmount = 0, PlayOnPrice = 0;  // coins that it costs now
  void GameFailedSceen(bool active);      // bars and level are as ever; off: grey

  // --- after a win
  void SetCoinWon(int coins) { CoinWon = coins; }
  int CoinWon = 0;
  bool clickGameWinButton = false;  // the player is leaving
  bool TapToSkipActivated = false;
  Running TapToSkipCorHolder;
  bool GiftBoosterLevel = false;
  bool LastOpenedLevelUpdated = false;  // the player has come one level further
  bool LastOpenedMiniGameLevelUpdated = false;
  Ref<Object> SelectGameWinPopup() const;
  static bool IsCurrentLevelHard();
  void GameWinStarActivePopup();  // the win popup comes up, or a gift before it
  void LightWinStars();           // when the win popup is up; once in a level
  static void StopGameSong();

 private:
  void OnEnabled() override;
  void OnStart() override;
  void OnUpdate() override;
  Routine GameWinStarScore();
  bool areWinStarsLit = false;
};
