// The points of a level and the stars that they earn.
#pragma once
#include "engine/Component.h"

class ScoreManager : public SceneSingleton<ScoreManager> {
 public:
  void AddScore(int score, Vector2 startPosition = {});
  int GameScore() const { return gameScore; }
  int GetEarnedStarAmount() const;
  int GetStarAmountAccordingGivenScore(int score) const;
  bool IsCurrentLevel3Stars() const { return fullStarLevel; }

  // Three stars are told to the daily event, once. What the level earned is stored by UpdateIncreasedStarAmount.
  void SetStarForCurrentLevel(bool force = false) { SetStarForCurrentLevel(GetEarnedStarAmount(), force); }
  void SetStarForCurrentLevel(int stars, bool force);
  void UpdateIncreasedStarAmount(int stars);
  static int StarsOnMap();  // that the level has there; a stage of the champions league has none

  void PreCalculateGameScore();  // with what the moves and balls that are left will bring
  int CalculateScoreToBeAdded() const;

  bool GetIsManagerActive() const { return isManagerActive; }
  void SetIsManagerActive(bool isActive) { isManagerActive = isActive; }

  static inline int LastLevelWonStar = 0;  // for the map
  int StarsOnPref = 0;                     // that the level had before
  int IncreasedStarAmount = 0;             // those that came on top

 private:
  void OnEnabled() override;
  void OnStart() override;
  void OnDisabled() override { isManagerActive = false; }
  void OnQuit() override { isManagerActive = false; }
  void PassStar(int star);
  void TellOfThreeStars();

  int gameScore = 0, preCalculatedGameScore = 0;
  bool PassedStar1 = false, PassedStar2 = false, PassedStar3 = false;  // in this order
  bool isManagerActive = true, fullStarLevel = false, isAlreadySent3StarsEvent = false;
};
