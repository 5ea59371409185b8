/*
 * Checks what a player brings into a level and how the crowns behind part of it are counted. A
 * test first sets the stored amounts, the chosen boosters, the crowns and the video reward, and
 * then calls Begin, which runs the spawning step and notes the balls it brings. The crown test
 * runs the counting step alone, without a level, over a table of cases.
 */
#include "OpenLevel.h"
#include "app/flyins/UnlimitedBooster.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "level/boosters/BoosterAndCrownManager.h"
#include "level/boosters/BroughtAlong.h"
#include "level/core/TickBase.h"

// A level that has begun, and begins once more with what the player has for it.
struct StartBoosters : OpenLevel {
  std::string came;  // in their order
  std::vector<Vector2> places;

  void Begin(float seconds = 6) {
    // Listening has to start before the step runs, or the first balls would be missed.
    BallManager::Instance->OnBallAdded.Add(&*BallManager::Instance, [this](Ref<BallBase> ball) {
      // Balls added for other reasons carry no BroughtAlong and aren't noted.
      if (!ball->Get<BroughtAlong>()) return;
      // The subtype is left out if it is Normal, so a red Disco gives "DiscoRed " and a plain bomb
      // "Bomb ".
      came += ball->MainType + (ball->SubType == "Normal" ? "" : ball->SubType) + " ";
      places.push_back(ball->object->Position());
    });
    auto step = world.Load<TickBase>(R"({ "TickSpawnRewardedAndCrownBalls": {} })");
    step->Run(step->Tick());
    world.Play(seconds);
  }
  static int Bombs() { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::bombAmount); }
};

TEST_F(StartBoosters, ComeInOrderAndAreUsedUp) {
  Open("Red 0 0, Red 1 0, Red 2 0, Red 3 0, Red 0 2, Red 1 2, Red 2 2, Red 3 2");
  world.Play(2);
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::bombAmount, 2);
  BoosterAndCrownManager::Instance->bombActive = true;
  GameRelevantDatas::Instance->PreviousCrown = 3;
  GameRelevantDatas::Instance->RewardedVideoBoosterType = "CrossRocket";
  Begin();
  // The chosen bomb comes first, then Disco, Bomb and Rocket for three crowns, then the ball from
  // the video. Only the first is paid for, so two bombs become one.
  EXPECT_EQ(came, "Bomb DiscoRed Bomb Rocket CrossRocket ");
  EXPECT_EQ(Bombs(), 1);
  EXPECT_FALSE(BoosterAndCrownManager::Instance->bombActive);
}

TEST_F(StartBoosters, CostNothingWhileTheyAreUnlimited) {
  Open("Red 0 0, Red 1 0");
  world.Play(2);
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::bombAmount, 2);
  // This brings the bomb although bombActive isn't set here.
  UnlimitedBooster::Add(GiftType::Bomb, 45);
  Begin();
  EXPECT_EQ(came, "Bomb ");
  EXPECT_EQ(Bombs(), 2);
}

TEST_F(StartBoosters, KeepOutOfRestrictedAreas) {
  Open("Red -1 0, Red 0 0, Red 1 0, Red -1 1, Red 0 1, Red 1 1, Blue 4 0, Blue 4 2, Blue 4 -2", "",
       R"(, "MenuPlayBoosterSpawnRestrictedAreaSaveDatas": [
            { "transform": { "position": [0, 1] }, "sizeX": 4, "sizeY": 3 }])");
  world.Play(2);
  GameRelevantDatas::Instance->PreviousCrown = 3;
  Begin(8);
  EXPECT_EQ(came, "DiscoBlue Bomb Rocket ");
  for (auto place : places) EXPECT_GT(place.x, 2) << "all beside the blue ones";
}

TEST(Crowns, GrowWithEachNewWin) {
  TestWorld world;
  auto step = world.Load<TickBase>(
      R"({ "SceneManagement": {}, "GameRelevantDatas": {}, "TickCheckIncreaseCrownControl": {} })");
  struct {
    int level, lastWon, before, after;
    bool isStage = false;  // of the champions league: each is new
  } cases[]{{20, 19, 0, 0}, {21, 20, 0, 1}, {23, 22, 2, 3},     {24, 23, 3, 3},
            {22, 30, 2, 2}, {5, 30, 2, 0},  {5, 30, 2, 3, true}};
  for (auto& [level, lastWon, before, after, isStage] : cases) {
    SceneManagement::Instance->IsChampionLevel = isStage;
    StaticPlayerPref::SetCurrentLevel(level);
    StaticPlayerPref::SetLastOpenedLevel(lastWon);
    // The step counts on from PreviousCrown, since CrownControl is reset just below.
    GameRelevantDatas::Instance->PreviousCrown = before;
    SceneManagement::Instance->ResetCrown();  // the first tap has taken them
    step->Run(step->Tick());
    EXPECT_EQ(SceneManagement::Instance->CrownControl, after) << "level " << level;
    // The result must reach the stored value too, not just the running scene.
    EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::crownStatus), after) << "level " << level;
  }
}
