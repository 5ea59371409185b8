// Tells those who design levels how each one went, whenever a level or a mini game is over.
#include <cmath>

#include "analytics/EventManager.h"
#include "analytics/LevelAnalytics.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/ScoreManager.h"
#include "level/endings/WinSteps.h"
#include "level/goals/MissionsManager.h"
#include "level/view/LevelFieldsManager.h"

using Events = EventManager;

class LevelDesignAnalyticEventParameters {
 public:
  static LevelDesignAnalyticEventParameters FromGameWin(int remainingMoves) {
    auto report = FromLevel("Win");
    report.integers.emplace_back("RemainingMoves", remainingMoves);
    auto score = ScoreManager::Instance;
    int stars = score->GetEarnedStarAmount();
    if (stars > 0) report.integers.emplace_back(Format("Star{0}_Score", stars), score->GameScore());
    return report;
  }
  static LevelDesignAnalyticEventParameters FromGameFail() {
    auto report = FromLevel("Fail");
    report.AddGoals();
    bool isNewest = StaticPlayerPref::CurrentLevel() == StaticPlayerPref::LastOpenedLevel() + 1;
    if (isNewest) report.integers.emplace_back("FailedCount", lastOpenedLevelFailCount);
    return report;
  }
  static LevelDesignAnalyticEventParameters FromMiniGame(MiniGameInPlay game, std::string status, float remainingTime) {
    LevelDesignAnalyticEventParameters report(std::move(status), game, Events::MiniGameParameter, remainingTime);
    report.AddGoals();
    return report;
  }
  void Send() const { Events::SendEvent("LevelDesign", texts, integers, reals); }

 private:
  static LevelDesignAnalyticEventParameters FromLevel(std::string levelSuccess) {
    MiniGameInPlay level{Events::CurrentLevel(), StaticPlayerPref::OpenLevelRevisionNumber()};
    return {std::move(levelSuccess), level, Events::IsChampionParameter(), -1};
  }

  LevelDesignAnalyticEventParameters(std::string levelSuccess, MiniGameInPlay level, int levelName,
                                     float remainingTime) {
    auto play = GameRelevantDatas::Instance;
    auto& moves = play->MoveModifierData;
    int crowns = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::crownStatus);
    texts = {{"CrownStatus", Format("Crown_{0}", crowns)},
             {"PreviousCrownStatus", Format("Crown_{0}", play->PreviousCrown)},
             {"LevelSuccess", std::move(levelSuccess)}};
    integers = {{"level", level.Number},
                {"LastOpenedLevel", StaticPlayerPref::LastOpenedLevel()},
                {"LevelPlayTime", PlayTime(play->GameTimeCount)},
                {"TotalMoves", moves.TotalMove},
                {Events::ParameterLevelName, levelName},
                {"RevisionNumber", level.RevisionNumber},
                {"MoveRevisionNumber", moves.LevelMoveModifier.move_revision_no},
                {"Segment", LevelAnalytics::CurrentSegmentID.Raise()},
                {"CalculatedTotalMove", moves.CalculatedMove}};
    reals = {{"RemainingTime", remainingTime}};
    if (auto fields = LevelFieldsManager::Instance)
      integers.emplace_back("CurrentGameField", fields->CurrentFieldIndex);
  }

  // Whoever takes longer has put the game aside.
  static int PlayTime(float seconds) {
    static constexpr int longest = 400;
    int whole = int(std::lround(seconds));
    return whole > longest ? -1 : whole;
  }

  void AddGoals() {
    int number = 0;
    for (auto& goal : MissionsManager::Instance->MissionEntries->Entries) {
      ++number;
      texts.emplace_back(Format("TargetObject{0}", number), goal.MainType + "_" + goal.SubType);
      integers.emplace_back(Format("TotalObject{0}", number), goal.MaxAmount);
      integers.emplace_back(Format("CollectedObject{0}", number), goal.CurrentAmount);
    }
  }

  Events::Texts texts;
  Events::Integers integers;
  Events::Reals reals;
};

using Report = LevelDesignAnalyticEventParameters;
static auto won =
    LevelAnalytics::LevelLeftAfterWin.Always([](int remainingMoves) { Report::FromGameWin(remainingMoves).Send(); });
static auto givenUp = LevelAnalytics::LevelGivenUp.Always([] { Report::FromGameFail().Send(); });
static auto miniGame = LevelAnalytics::MiniGameEnded.Always([](std::string status, float remainingTime) {
  if (auto game = LevelAnalytics::CurrentMiniGame.Raise()) Report::FromMiniGame(*game, status, remainingTime).Send();
});
