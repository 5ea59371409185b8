/*
 * Checks what the analytics tell about the design of a level after it was won or given up. The
 * fixture opens a level with one red ball and a goal of seven reds. The tests raise the events of
 * LevelAnalytics by hand, then read the newest LevelDesign record back through Told and IsTold, or
 * the logged line through News.
 */
#include "OpenLevel.h"
#include "level/core/ScoreManager.h"

struct LevelDesign : OpenLevel {
  LevelDesign() {
    world.Load(R"({ "FireEventAndRemoteManager": {} })");
    world.Play(1);
    Open("Red 0 0",
         R"(, "MissionEntries": { "Entries": [{ "MainType": "Normal", "SubType": "Red", "MaxAmount": 7 }] })");
    world.News();
  }
  std::string Told(const std::string& parameter) {
    return world.Read("LocalAnalytics.Latest.LevelDesign." + parameter);
  }
  // The quotes belong to the search: without them "Star1" would be found inside "Star1_Score".
  bool IsTold(const std::string& parameter) {
    return world.Read("LocalAnalytics.Latest.LevelDesign").find('"' + parameter + '"') != std::string::npos;
  }
};

TEST_F(LevelDesign, OfAWinHasItsStarsAndNoGoals) {
  ScoreManager::Instance->AddScore(2500);
  // The limit lies between the two times: 400.4 seconds are told as 400, 400.6 as -1.
  for (auto [seconds, told] : {std::pair{400.4f, "400"}, {400.6f, "-1"}}) {
    GameRelevantDatas::Instance->GameTimeCount = seconds;
    LevelAnalytics::LevelLeftAfterWin.Raise(4);
    EXPECT_EQ(Told("LevelPlayTime"), told);
  }
  EXPECT_EQ(Told("Star2_Score"), "2500");
  EXPECT_EQ(Told("RemainingMoves"), "4");
  // What doesn't apply is left out of the record, whereas the log line below still prints
  // star1_Score as -1.
  for (auto* other : {"TargetObject1", "Star1_Score", "Star3_Score", "FailedCount"})
    EXPECT_FALSE(IsTold(other)) << other;
  auto news = world.News();
  EXPECT_NE(
      news.find("AnalyticsEventLog - AnalyticsLevelDesign: Parameters: level: 0, lastOpenedLevel: 0, playTime: -1, "
                "remainingMoves: 4, remainingTime: -1, totalMoves: 20, star1_Score: -1, star2_Score: 2500, "),
      news.npos)
      << news;
}

TEST_F(LevelDesign, OfALossHasItsGoalsAndTheFailsOfTheNewestLevel) {
  Stored<int>("lastOpenedLevelFailCount") = 2;
  // The stored fails belong to the last opened level. The level played here is 0, so they are told
  // for 0 and left out for 5.
  for (int won : {0, 5}) {
    StaticPlayerPref::SetLastOpenedLevel(won);
    LevelAnalytics::LevelGivenUp.Raise();
    EXPECT_EQ(Told("LevelSuccess"), "Fail");
    EXPECT_EQ(Told("TargetObject1"), "Normal_Red");
    EXPECT_EQ(Told("TotalObject1"), "7");
    EXPECT_EQ(IsTold("FailedCount"), won == 0);
  }
  EXPECT_NE(world.News().find("Mission List: TargetObject1 - NormalRed, Object1Number - 7, CollectedObject1 - 0..."),
            std::string::npos);
}
