// Starts the level: loads its file, tells all who need its header, and begins the first steps.
#pragma once
#include "engine/Component.h"
#include "level/files/LevelDataHelper.h"

struct ChampionsLeagueStarScoreData {  // the stars of every champions-league level
  int StarScore1 = 0, StarScore2 = 0, StarScore3 = 0;
};

class LevelInitializer : public SceneSingleton<LevelInitializer> {
 public:
  // Once, when the scene starts: whoever wants it listens from OnEnabled on.
  Event<void(std::shared_ptr<LevelInfo> levelInfo)> OnLevelDataLoaded;
  static inline Event<> OnLevelStart;  // right before the steps begin

  LevelFile CurrentScriptableLevel;
  std::shared_ptr<LevelInfo> levelInfo;  // this run's own copy of the file's header
  ChampionsLeagueStarScoreData championsLeagueStarScoreData;
  bool isFirstTimePlayingCurrentLevel = false;  // the player has no stars of it

 private:
  void OnStart() override;
  bool LoadLevelData();
  static void SetRewardedPlayOnAvailable();
  void BuildSteps();
  void FindOutIfFirstTime();
};
