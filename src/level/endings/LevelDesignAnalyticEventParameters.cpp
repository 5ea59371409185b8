// Tells those who design levels how each one went, whenever a level or a mini game is over.
#include <cmath>

#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/ChampionLevels.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/ScoreManager.h"
#include "level/endings/WinSteps.h"
#include "level/goals/MissionsManager.h"
#include "level/view/LevelFieldsManager.h"
#include "platform/analytics/Analytics.h"

using Events = EventManager;

// Stands for a value that doesn't apply. addIfSet leaves such parameters out; LevelPlayTime and
// RemainingTime don't pass through it and go out as -1.
static constexpr int unset = -1;

// Whoever takes longer has put the game aside.
static int PlayTime() {
  static constexpr int longest = 400;  // seconds
  // Rounded before it is compared: 400.4 seconds become 400 and are kept, 400.6 become 401 and
  // give unset.
  int seconds = int(std::lround(GameRelevantDatas::Instance->GameTimeCount));
  return seconds > longest ? unset : seconds;
}

// One report of how a level ended. The member initializers read the state of the game at the
// moment a report is made, and the From functions then fill in what depends on the ending. So a
// report has to be made while GameRelevantDatas still exists and holds the data of that level.
struct LevelDesignAnalyticEventParameters {
  static LevelDesignAnalyticEventParameters FromGameWin(int remainingMoves);
  static LevelDesignAnalyticEventParameters FromGameFail();
  static LevelDesignAnalyticEventParameters FromMiniGame(MiniGameInPlay game, std::string status, float remainingTime);
  void Send() const;

 private:
  Analytics::Parameters ToParameterArray() const;
  std::string GoalsToText() const, ToText() const;  // for testers

  std::string levelSuccess;
  int level = Events::CurrentLevel(), lastOpenedLevel = StaticPlayerPref::LastOpenedLevel();
  int levelName = Events::IsChampionParameter(), revisionNumber = StaticPlayerPref::OpenLevelRevisionNumber();
  int levelPlayTime = PlayTime();
  int remainingMoves = unset;
  float remainingTime = unset;
  int starScores[3]{unset, unset, unset};  // the score stands with the stars that it has brought
  int segmentID = LevelAnalytics::CurrentSegmentID.Ask();
  MoveModifierData moves = GameRelevantDatas::Instance->MoveModifierData;
  std::string crownStatus = Format("Crown_{0}", PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::crownStatus));
  std::string previousCrownStatus = Format("Crown_{0}", GameRelevantDatas::Instance->PreviousCrown);
  int lastOpenedLevelFailCount = unset;
  // Without a LevelFieldsManager there is no field to name, and the parameter is left out.
  int currentGameField = LevelFieldsManager::Instance ? LevelFieldsManager::Instance->CurrentFieldIndex : unset;
  std::vector<MissionEntry> missionEntries;
};

using Report = LevelDesignAnalyticEventParameters;

// --- how it went
Report Report::FromGameWin(int remainingMoves) {
  Report report;
  report.levelSuccess = "Win";
  report.remainingMoves = remainingMoves;
  auto score = ScoreManager::Instance;
  // Two stars with a score of 5400 fill starScores[1], so Star2_Score is the one star parameter
  // sent. Without stars nothing is stored, since the index would be -1.
  if (int stars = score->GetEarnedStarAmount(); stars > 0) report.starScores[stars - 1] = score->GameScore();
  return report;
}

Report Report::FromGameFail() {
  Report report;
  report.levelSuccess = "Fail";
  // Goals are listed for lost levels and mini games; a win leaves the list empty, so no goal
  // parameters are sent.
  report.missionEntries = MissionsManager::Instance->MissionEntries->Entries;
  // The count of failures is reported for the level right after the last opened one: with 41
  // opened, that is 42, and a replay of 30 goes without it.
  bool isNewest = StaticPlayerPref::CurrentLevel() == report.lastOpenedLevel + 1;
  // The :: is needed, because inside the struct the plain name means the member.
  if (isNewest) report.lastOpenedLevelFailCount = ::lastOpenedLevelFailCount;
  return report;
}

Report Report::FromMiniGame(MiniGameInPlay game, std::string status, float remainingTime) {
  Report report;
  report.levelSuccess = std::move(status);
  // These replace the level and revision that the initializers have taken.
  report.level = game.Number, report.revisionNumber = game.RevisionNumber;
  report.levelName = Events::MiniGameParameter;
  report.remainingTime = remainingTime;
  report.missionEntries = MissionsManager::Instance->MissionEntries->Entries;
  return report;
}

// The three listeners are registered when the program starts, so raising one of these events is
// enough to send a report.
static auto won =
    LevelAnalytics::LevelLeftAfterWin.Always([](int remainingMoves) { Report::FromGameWin(remainingMoves).Send(); });
static auto givenUp = LevelAnalytics::LevelGivenUp.Always([] { Report::FromGameFail().Send(); });
static auto miniGame = LevelAnalytics::MiniGameEnded.Always([](std::string status, float remainingTime) {
  // Without a current mini game no report is made.
  if (auto game = LevelAnalytics::CurrentMiniGame.Ask()) Report::FromMiniGame(*game, status, remainingTime).Send();
});

// --- what is told of it
void Report::Send() const {
  // Analytics that aren't ready hold back just the event; the log lines below are written all the
  // same.
  if (Events::IsReady()) Analytics::Instance->Send("LevelDesign", ToParameterArray());
  if (!missionEntries.empty()) Log::Info("Mission List: {0}", GoalsToText());
  Log::Info("AnalyticsEventLog - AnalyticsLevelDesign: Parameters: {0}", ToText());
}

Analytics::Parameters Report::ToParameterArray() const {
  // These are sent with every report, whatever their value. Segment is the player's current one
  // here, while ToText shows the one for which the moves were changed.
  Analytics::Parameters all{{"level", level},
                            {"LastOpenedLevel", lastOpenedLevel},
                            {"LevelPlayTime", levelPlayTime},
                            {"TotalMoves", moves.TotalMove},
                            {Events::ParameterLevelName, levelName},
                            {"CrownStatus", crownStatus},
                            {"PreviousCrownStatus", previousCrownStatus},
                            {"LevelSuccess", levelSuccess},
                            {"RevisionNumber", revisionNumber},
                            {"RemainingTime", double(remainingTime)},
                            {"MoveRevisionNumber", moves.LevelMoveModifier.move_revision_no},
                            {"Segment", segmentID},
                            {"CalculatedTotalMove", moves.CalculatedMove}};
  auto addIfSet = [&all](std::string name, int value) {
    if (value != unset) all.emplace_back(std::move(name), value);
  };
  addIfSet("RemainingMoves", remainingMoves);
  for (int stars : {1, 2, 3}) addIfSet(Format("Star{0}_Score", stars), starScores[stars - 1]);
  // Goals are numbered from 1 in the order of the list, and the three parameters of a goal share
  // its number: the second gives TargetObject2, TotalObject2 and CollectedObject2.
  int number = 0;
  for (auto& goal : missionEntries) {
    ++number;
    all.emplace_back(Format("TargetObject{0}", number), goal.MainType + "_" + goal.SubType);
    all.emplace_back(Format("TotalObject{0}", number), goal.MaxAmount);
    all.emplace_back(Format("CollectedObject{0}", number), goal.CurrentAmount);
  }
  addIfSet("CurrentGameField", currentGameField);
  addIfSet("FailedCount", lastOpenedLevelFailCount);
  if (SceneManagement::IsInChampionLevel()) all.emplace_back("CL_ConfigFilename", ChampionLevels::ConfigFilename.Ask());
  return all;
}

std::string Report::GoalsToText() const {
  std::string goals;
  // Raised once for each goal, as the first argument of Format, which fills all three {0} places.
  // The numbers therefore match those in ToParameterArray.
  int number = 0;
  for (auto& goal : missionEntries)
    goals += Format("TargetObject{0} - {1}{2}, Object{0}Number - {3}, CollectedObject{0} - {4}...", ++number,
                    goal.MainType, goal.SubType, goal.MaxAmount, goal.CurrentAmount);
  return goals;
}

// Level and segment are those for which the moves were changed: 0 if they weren't.
std::string Report::ToText() const {
  // Unlike the optional parameters, unset values stay in this text and read -1.
  auto& modifier = moves.LevelMoveModifier;
  return Format(
             "level: {0}, lastOpenedLevel: {1}, playTime: {2}, remainingMoves: {3}, remainingTime: {4}, "
             "totalMoves: {5}, star1_Score: {6}, star2_Score: {7}, _star3_Score: {8}, _levelName: {9}, ",
             modifier.level_no, lastOpenedLevel, levelPlayTime, remainingMoves, remainingTime, moves.TotalMove,
             starScores[0], starScores[1], starScores[2], levelName) +
         Format(
             "_crownStatus: {0}, _previousCrownStatus: {1}, _levelSuccess: {2}, _revisionNumber: {3}, "
             "_moveRevisionNumber: {4}, _segment: {5}, _calculatedTotalMove: {6}, _lastOpenedLevelFailCount: {7}",
             crownStatus, previousCrownStatus, levelSuccess, revisionNumber, modifier.move_revision_no,
             modifier.segment_no, moves.CalculatedMove, lastOpenedLevelFailCount) +
         (SceneManagement::IsInChampionLevel() ? ", CL_ConfigFilename: " + ChampionLevels::ConfigFilename.Ask() : "");
}
