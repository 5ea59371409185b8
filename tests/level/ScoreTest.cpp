/*
 * Follows points from the score to what they bring: stars, the bar, coins, lives, tools and the
 * next level. Tests open a small level, add points by hand, set the state to Win and start the win
 * actions, or run a single step of them. The order matters, since the steps read the score and the
 * moves that are there when they run. Stars and preferences outlive a level, so several tests open
 * it twice to tell a first win from a repeated one.
 */
#include "OpenLevel.h"
#include "app/audio/AudioManager.h"
#include "app/flyins/RewardSlots.h"
#include "app/goods/Goods.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Storage.h"
#include "foundation/prefs/LevelStarController.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/TestLevels.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "level/core/InGameEvents.h"
#include "level/core/ScoreManager.h"
#include "level/endings/AfterLevel.h"
#include "level/endings/GameWinPopup.h"
#include "level/endings/WinSteps.h"

TEST_F(OpenLevel, EarnsStarsByItsScore) {
  Open("");
  auto score = ScoreManager::Instance;
  auto bar = world.Load(R"({ "use": "level/hud/TopBar" })")->Child("Goals/Bar/Fill")->Get<Picture>();
  // The sums are 500, 900, 2100, 2900, 3100 and 4000 points, with stars at 1000, 2000 and 3000.
  // Each 1000 fills 0.33 of the bar, so 2100 gives 0.693, and from the third star on it is full.
  // The third step passes two bounds at once.
  const struct {
    int points, stars;
    float filled;
  } steps[] = {{500, 0, 0.165f}, {400, 0, 0.297f}, {1200, 2, 0.693f}, {800, 2, 0.957f}, {200, 3, 1}, {900, 3, 1}};
  for (auto& step : steps) {
    score->AddScore(step.points);
    EXPECT_EQ(score->GetEarnedStarAmount(), step.stars) << score->GameScore();
    world.Play(0.3f);
    EXPECT_NEAR(bar->FillAmount, step.filled, 0.001f) << score->GameScore();
  }
  // A manager that is off takes no points, so the score stays at 4000, and it reports no stars.
  score->SetIsManagerActive(false);
  score->AddScore(100);
  EXPECT_EQ(score->GameScore(), 4000);
  EXPECT_EQ(score->GetEarnedStarAmount(), 0);
}

TEST_F(OpenLevel, FillsItsBarWhateverItsFirstStarNeeds) {
  // The header follows OpenLevel's own StarScore1 and replaces it with the lowest int, from which
  // a plain difference to 2000 would overflow. The first star's 0.33 is full from the start, and
  // the rest counts from 0: 500 of 2000 points add a quarter of the next 0.33, which makes 0.4125.
  Open("", R"(, "StarScore1": -2147483648)");
  auto bar = world.Load(R"({ "use": "level/hud/TopBar" })")->Child("Goals/Bar/Fill")->Get<Picture>();
  for (float filled : {0.4125f, 0.495f}) {
    ScoreManager::Instance->AddScore(500);
    world.Play(0.3f);
    EXPECT_NEAR(bar->FillAmount, filled, 0.001f);
  }
}

TEST_F(OpenLevel, OpensTheNextOneWhenItIsWon) {
  // PlayAttempt is static and may hold something from earlier tests, so only its growth is
  // compared.
  int attempts = GameRelevantDatas::PlayAttempt;
  Open("Red 0 0, Red 1 0", R"(, "RevisionNumber": 4)");
  std::string news;
  TickUpdatePlayerPrefLevelStartFailCount::OnLastOpenedLevelUpdated.Add(
      BallManager::Instance.Get(), [&](std::string level, int moves) { news = Format("{0} {1}", level, moves); });
  // One life spent leaves 4, as the test of repeated wins shows, so there are 5 at first. Two go
  // here, the tap below costs a third, and the win returns that one: 3 at the end.
  for (int spent = 0; spent < 2; ++spent) RewardSlots::SpendLife.Raise();
  const Stored<int> fails{"lastOpenedLevelFailCount"};
  fails = 2;
  auto play = GameRelevantDatas::Instance;
  play->IncreaseFailCount(2);
  EXPECT_EQ(GameRelevantDatas::PlayAttempt, attempts + 1);
  int coinsReported = 0;
  LevelAnalytics::CoinsWon.Add(play.Get(), [&](int coins) { coinsReported += coins; });
  // The tap has to come before the win: it is the first input, which costs the life and uses one
  // of the 20 moves. That gives the 19 in the news, after level 1 and revision 4.
  Tap(0, 0);
  ScoreManager::Instance->AddScore(2500);
  GameStateManager::Instance->SetGameState(GameState::Win);
  GameLooperManager::Instance->StartWinActions();
  // The win actions run over several frames; all that follows is read after they have had 4
  // seconds.
  world.Play(4);
  EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), 1);
  EXPECT_EQ(Stored<int>("lastOpenedLevelButtonActive"), 2);
  EXPECT_EQ(fails, 0);
  EXPECT_EQ(news, "1.4 19");
  EXPECT_GE(LevelStarController::Instance->TryGetLevelStarValue(1), 2);
  EXPECT_GT(play->CoinWon, 0);
  EXPECT_EQ(coinsReported, play->CoinWon);
  EXPECT_EQ(playerDataRequiresUpdate, 1);
  EXPECT_EQ(GameRelevantDatas::GetFailCount(), 0);
  EXPECT_EQ(GameRelevantDatas::PlayAttempt, 0);
  EXPECT_FALSE(play->FirstInput);
  EXPECT_EQ(RewardSlots::CurrentLives.Ask().Life, 3) << "the one for this level is back";
  EXPECT_TRUE(AfterLevel::Instance->playerIconCanMove);
  EXPECT_EQ(StaticPlayerPref::CurrentLevel(), 2) << "the first levels follow each other";
}

TEST_F(OpenLevel, PaysForNewStarsWhenItIsWonAgain) {
  constexpr int newest = 50;  // the last one that pays so much
  // Last opened and current level are the same, so this level counts as won before and the map
  // must not move on.
  StaticPlayerPref::SetLastOpenedLevel(newest);
  StaticPlayerPref::SetCurrentLevel(newest);
  RewardSlots::SpendLife.Raise();
  auto& stars = *LevelStarController::Instance;
  auto& worth = EditorClassInitializer::Instance->GetCurrentConceptEconomySource(1);
  // Only stars beyond the saved ones are paid. The first win brings 1, the second raises 1 to 3
  // and is paid for two, and the third earns 1 where 3 are saved: no coins for stars, and the 3
  // stay.
  const struct {
    int points, stars, coinsForStars;
  } wins[] = {{1000, 1, worth.levelWin1Star}, {3000, 3, worth.levelWin2Stars}, {1000, 3, 0}};
  for (auto& win : wins) {
    Open("Red 0 0");
    auto play = GameRelevantDatas::Instance;
    // Without moves left there is no bonus for them that could lift the points to another star.
    play->SetMoveAmount(0);
    LevelAnalytics::CoinsWon.Add(play.Get(), [](int) { ADD_FAILURE() << "only new levels are reported"; });
    ScoreManager::Instance->AddScore(win.points);
    GameStateManager::Instance->SetGameState(GameState::Win);
    GameLooperManager::Instance->StartWinActions();
    world.Play(4);
    EXPECT_EQ(GameRelevantDatas::Instance->CoinWon, worth.levelWinBase + win.coinsForStars);
    EXPECT_EQ(stars.TryGetLevelStarValue(newest), win.stars);
    EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), newest);
    EXPECT_FALSE(AfterLevel::Instance->playerIconCanMove);
  }
  EXPECT_EQ(RewardSlots::CurrentLives.Ask().Life, 4) << "no tap has cost one";
}

TEST_F(OpenLevel, BringsItsToolsOnceOnAllDevices) {
  // With 14 won, level 15 is new and brings 3 pickaxes. With 15 won, the cleared preference alone
  // must not bring them again, or 6 would be owed.
  for (int won : {14, 15}) {
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::HammerBoosterGiftPopup, 0);  // as on a new phone
    StaticPlayerPref::SetLastOpenedLevel(won);
    StaticPlayerPref::SetCurrentLevel(15);
    Open("Red 0 0");
    GameStateManager::Instance->SetGameState(GameState::Win);
    GameLooperManager::Instance->StartWinActions();
    world.Play(4);
    EXPECT_EQ(Goods::AmountOwed(GiftType::Pickaxe), 3);
  }
}

TEST_F(OpenLevel, BringsNothingIfItIsForTesters) {
  StaticPlayerPref::SetLastOpenedLevel(6);
  // A number beyond the last real level marks it as a test level: even 3000 points move no
  // progress and owe no coins.
  StaticPlayerPref::SetCurrentLevel(lastRealLevel + 1);
  Open("Red 0 0");
  ScoreManager::Instance->AddScore(3000);
  GameStateManager::Instance->SetGameState(GameState::Win);
  GameLooperManager::Instance->StartWinActions();
  world.Play(4);
  EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), 6);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 0);
}

TEST_F(OpenLevel, TellsEventsWhatItsWinIsWorth) {
  StaticPlayerPref::SetLastOpenedLevel(6);
  // Each of the 2 moves left is told as an event of its own. The second round follows a win, so
  // firstTry is missing there.
  for (const char* expected : {"firstTry remainingMoves remainingMoves ", "remainingMoves remainingMoves "}) {
    Open("");
    std::string told;
    InGameEvents::Happened.Add(BallManager::Instance.Get(), [&](std::string type, Vector2) { told += type + " "; });
    ScoreManager::Instance->AddScore(1000);
    GameRelevantDatas::Instance->SetMoveAmount(2);
    GameStateManager::Instance->SetGameState(GameState::Win);
    GameLooperManager::Instance->StartWinActions();
    world.Play(4);
    EXPECT_EQ(told, expected);
  }
}

TEST_F(OpenLevel, PaysForAllStarsWhenTheBonusIsSkipped) {
  Open("Red 0 0, Red 1 0");
  ScoreManager::Instance->UpdateIncreasedStarAmount(2);  // as the whole bonus was to bring
  auto play = GameRelevantDatas::Instance;
  // Runs the coin step alone, without the other win actions, so that it can be repeated.
  auto count = [&] { play->Run(world.Load(R"({ "TickCalculateCoinForWin": {} })")->Get<ITick>()->Tick()); };
  count();
  auto& worth = EditorClassInitializer::Instance->GetCurrentConceptEconomySource(1);
  EXPECT_EQ(play->CoinWon, worth.levelWinBase + worth.levelWin2Stars);
  ScoreManager::Instance->AddScore(3000);  // it has brought more
  // The second count replaces the first: what is owed equals the base and three stars once, not
  // the sum of both counts.
  count();
  EXPECT_EQ(play->CoinWon, worth.levelWinBase + worth.levelWin3Stars);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), play->CoinWon);
  EXPECT_EQ(ScoreManager::StarsOnMap(), 3);
}

TEST_F(OpenLevel, ForeseesWhatItsBonusWillBring) {
  Open("Red 0 0, Blue 2 0, Green 4 0");
  auto score = ScoreManager::Instance;
  auto& worth = EditorClassInitializer::Instance->Scores();
  auto put = [](const char* mainType, const char* subType) {
    BallManager::Instance->CreateBall(mainType, subType, {0, 5})->Pin();
  };
  put("Rock", "Rock");
  put("Disco", "Red");
  put("MissionCollect", "Carrot");
  world.Frames();
  // With no moves left, the foreseen bonus comes from the six balls alone.
  GameRelevantDatas::Instance->SetMoveAmount(0);
  int bonus = 4 * worth.singleScore + worth.disco + 1;
  EXPECT_EQ(score->CalculateScoreToBeAdded(), bonus);
  // Score and bonus make exactly 2000 together, the bound of the second star, and reaching a bound
  // is enough.
  score->AddScore(2000 - bonus);
  score->PreCalculateGameScore();
  EXPECT_EQ(score->IncreasedStarAmount, 2);
}

TEST_F(OpenLevel, TellsOfItsThirdStarOnce) {
  int told = 0;
  // The first round starts without saved stars and the second with the three of the first. `told`
  // runs through both, so it stays 1 only if the second round tells nothing, and the points add
  // nothing to the foreseen star.
  for (int before : {0, 3}) {
    Open("");
    InGameEvents::Happened.Add(BallManager::Instance.Get(),
                               [&](std::string_view type, Vector2) { told += type == "threeStars"; });
    EXPECT_EQ(ScoreManager::Instance->StarsOnPref, before);
    ScoreManager::Instance->UpdateIncreasedStarAmount(3);
    EXPECT_EQ(told, 1) << "the bonus is still to bring it";
    ScoreManager::Instance->AddScore(3000);
    EXPECT_EQ(told, 1);
  }
}

TEST_F(OpenLevel, LeavesTheMapsStarsAloneInTheChampionsLeague) {
  Template("app/LastingRoot").Create();
  auto& stars = *LevelStarController::Instance;
  stars.UpdateLevelStar(1, 1);
  Open("");
  SceneManagement::Instance->IsChampionLevel = true;
  auto score = ScoreManager::Instance;
  // The level was opened before the flag was set, so the saved star is written in by hand. Outside
  // the league only 3 - 1 = 2 stars would be new; here all 3 count for this win, yet the coins are
  // the base alone.
  score->StarsOnPref = ScoreManager::StarsOnMap();
  score->UpdateIncreasedStarAmount(3);
  auto play = GameRelevantDatas::Instance;
  play->Run(world.Load(R"({ "TickCalculateCoinForWin": {} })")->Get<ITick>()->Tick());
  EXPECT_EQ(stars.TryGetLevelStarValue(1), 1);
  EXPECT_EQ(score->IncreasedStarAmount, 3) << "all fill the piggy bank";
  EXPECT_EQ(play->CoinWon, EditorClassInitializer::Instance->GetCurrentConceptEconomySource(1).levelWinBase);
}

TEST_F(OpenLevel, LightsTheStarsOfThisWinOnly) {
  Template("app/LastingRoot").Create();
  // Three stars come first, so that any left lit would show in the rounds with 0 and 1.
  for (int stars : {3, 0, 1}) {
    Open("");
    ScoreManager::Instance->AddScore(stars * 1000);
    auto popup = GameRelevantDatas::Instance->SelectGameWinPopup();
    popup->SetActive(true);
    GameRelevantDatas::Instance->LightWinStars();
    world.Frames(2);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(popup->Get<GameWinPopup>()->Star[i]->IsActive(), i < stars) << stars;
    popup->SetActive(false);
  }
}

TEST_F(OpenLevel, EachStarOfAWinIsHeardWhenItLands) {
  using enum GameAudioNames;
  Template("app/LastingRoot").Create();
  Open("");
  ScoreManager::Instance->AddScore(2000);
  GameRelevantDatas::Instance->SelectGameWinPopup()->SetActive(true);
  GameRelevantDatas::Instance->LightWinStars();
  std::string heard;
  for (float seconds : {0.4f, 0.1f, 0.3f, 0.3f}) {
    world.Play(seconds);
    for (auto sound : {GameWinStar1, GameWinStar2, GameWinStar3})
      heard += "-*"[AudioManager::Instance->IsPlaying(sound)];
    heard += ' ';
  }
  // The looks are at 0.4, 0.5, 0.8 and 1.1 seconds. The first star sounds by 0.5 and the second by
  // 0.8; 2000 points earn no third, so its place stays silent.
  EXPECT_EQ(heard, "--- *-- **- **- ");
}
