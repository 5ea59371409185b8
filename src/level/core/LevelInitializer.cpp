/*
 * Brings a level from its file to its first steps, in a fixed order. LoadLevelData fills
 * levelInfo, which listeners and BuildSteps then use; if it fails, nothing after it runs. The kind
 * of loop is chosen before InitAllTicks, and the start is announced before StartFirstTimeActions.
 */
#include "level/core/LevelInitializer.h"

#include "analytics/LevelAnalytics.h"
#include "app/scenes/SceneManagement.h"
#include "engine/DescribeShared.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/files/ScriptableLevelLoader.h"

DESCRIBE(ChampionsLeagueStarScoreData, StarScore1, StarScore2, StarScore3)
DESCRIBE(LevelInitializer, championsLeagueStarScoreData, isFirstTimePlayingCurrentLevel, levelInfo)

void LevelInitializer::OnStart() {
  if (!LoadLevelData()) return;
  SetRewardedPlayOnAvailable();
  OnLevelDataLoaded.Raise(levelInfo);
  BuildSteps();
  FindOutIfFirstTime();
  StaticPlayerPref::SetOpenLevelRevisionNumber(levelInfo->RevisionNumber);  // reports of the start have it
  LevelAnalytics::LevelStarted.Raise(false);
  OnLevelStart.Raise();
  auto steps = GameLooperManager::Instance;
  steps->InitAllTicks();
  steps->StartFirstTimeActions();
}

// Without its file there is no level: the player is taken back to the map.
bool LevelInitializer::LoadLevelData() {
  int level = StaticPlayerPref::ChampionLevelOrCurrentLevel();
  // A second try is made only if the first brings nothing; a level that is already set isn't
  // loaded again.
  for (int attempt = 0; attempt < 2 && !CurrentScriptableLevel; ++attempt)
    CurrentScriptableLevel = LevelDataHelper::LoadScriptableLevel(level);
  if (!CurrentScriptableLevel) {
    ScriptableLevelLoader::LoadFailed.Raise(level);
    return false;
  }
  // The star scores below are written into this copy, so the loaded file keeps its own.
  levelInfo = CurrentScriptableLevel->levelInfo.GetFreshCopyOfLevelInfo();
  if (SceneManagement::IsInChampionLevel()) {
    levelInfo->StarScore1 = championsLeagueStarScoreData.StarScore1;
    levelInfo->StarScore2 = championsLeagueStarScoreData.StarScore2;
    levelInfo->StarScore3 = championsLeagueStarScoreData.StarScore3;
  }
  return true;
}

void LevelInitializer::SetRewardedPlayOnAvailable() {
  bool isVideoLeft = LevelAnalytics::GetRewardedVideoCount.Ask() > 0;  // which also stores the day's count
  auto play = GameRelevantDatas::Instance;
  // Both must hold: a video left and the play-on status.
  play->playOnAvailable = isVideoLeft && play->GetPlayOnStatus();
}

// Where a level is played decides, whatever its file says. Only those of the older kind always have steps of their own.
void LevelInitializer::BuildSteps() {
  auto type = SceneManagement::IsInChampionLevel() ? GameLoopType::Champion : GameLoopType::Default;
  // Checked last so that it wins: a Classic file played as a champion level still gets the Classic
  // loop.
  if (levelInfo->GameMode == GameLoopType::Classic) type = GameLoopType::Classic;
  GameLooperManager::Instance->ForceNewGivenLoopInitialization(type);
}

void LevelInitializer::FindOutIfFirstTime() {
  isFirstTimePlayingCurrentLevel = !LevelStarController::Instance->LevelStars.Has(StaticPlayerPref::CurrentLevel());
}

// Instance is looked up at each call, so this can be registered before a scene has an initializer;
// until then the answer is null.
static auto startedLevel = ScriptableLevelLoader::StartedLevel.Always(
    [] { return LevelInitializer::Instance ? LevelInitializer::Instance->CurrentScriptableLevel : nullptr; });
