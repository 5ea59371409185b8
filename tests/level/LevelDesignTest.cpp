#include "OpenLevel.h"
#include "level/core/ScoreManager.h"

// The event as the log has it.
struct LevelDesign : OpenLevel {
  LevelDesign() {
    Open("Red 0 0",
         R"(, "MissionEntries": { "Entries": [{ "MainType": "Normal", "SubType": "Red", "MaxAmount": 7 }] })");
    world.News();
  }
  bool Tells(const std::string& line) { return news.find("\n" + line + "\n") != news.npos; }
  std::string news;
};

TEST_F(LevelDesign, OfAWinHasItsStarsAndNoGoals) {
  ScoreManager::Instance->AddScore(2500);
  for (auto [seconds, told] : {std::pair{400.4f, "400"}, {400.6f, "-1"}}) {
    GameRelevantDatas::Instance->GameTimeCount = seconds;
    LevelAnalytics::LevelLeftAfterWin.Raise(4);
    news = world.News();
    EXPECT_TRUE(Tells(std::string("LevelPlayTime: ") + told)) << news;
  }
  EXPECT_TRUE(Tells("Star2_Score: 2500"));
  EXPECT_TRUE(Tells("RemainingMoves: 4"));
  EXPECT_EQ(news.find("TargetObject"), news.npos);
  EXPECT_EQ(news.find("Star1_Score"), news.npos);
}

TEST_F(LevelDesign, OfALossHasItsGoalsAndTheFailsOfTheNewestLevel) {
  Stored<int>("lastOpenedLevelFailCount") = 2;
  for (int won : {0, 5}) {
    StaticPlayerPref::SetLastOpenedLevel(won);
    LevelAnalytics::LevelGivenUp.Raise();
    news = world.News();
    EXPECT_TRUE(Tells("LevelSuccess: Fail")) << news;
    EXPECT_TRUE(Tells("TargetObject1: Normal_Red"));
    EXPECT_TRUE(Tells("TotalObject1: 7"));
    EXPECT_EQ(Tells("FailedCount: 2"), won == 0);
  }
}
