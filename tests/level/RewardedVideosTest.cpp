/*
 * Plays videos from the popups around a level and checks what they pay: coins after a win, a ball
 * before a level, moves or a spin after a loss. The fixture opens a level under the lasting
 * objects, and its helpers open a popup and press its button. The coins are read from what is owed
 * to the player, the moves from the running level.
 */
#include "OpenLevel.h"
#include "ads/RewardedArrow.h"
#include "analytics/LevelAnalytics.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "engine/Interface.h"
#include "engine/data/Bound.h"
#include "level/core/LevelInitializer.h"
#include "level/core/ScoreManager.h"
#include "level/endings/GameWinPopup.h"
#include "level/endings/PlayOnWithLotteryPopup.h"
#include "level/endings/WinSteps.h"

// A level with all that lies over it, and short videos.
struct RewardedVideos : OpenLevel {
  // The lasting root has to be there before the level opens, as WindowManager and its popups are
  // used by all these tests. Videos last 0.1 seconds.
  RewardedVideos() {
    Template("app/LastingRoot").Create();
    WriteMember("LocalAds.Length", "0.1");
    Open("Red 0 0, Red 1 0");
    StaticPlayerPref::SetLastOpenedLevel(6);
    world.Play(8);
  }
  Ref<Object> Show(Ref<Object> popup) {
    WindowManager::Instance->OpenWindow(popup, WindowOpenOrders::TopPriority);
    world.Play(3);
    return popup;
  }
  // 0.3 seconds outlast the video, so its reward has been handled on return.
  void Watch(Ref<Button> button) {
    button->Click();
    world.Play(0.3f);
  }
  // The multiplier is written into the boxes before the popup opens. The coins are both noted as
  // won and owed, as after a real win, so a video adds to them.
  Ref<Object> ShowWin(int coins, float multiplier) {
    auto popup = WindowManager::Instance->levelWinPopup;
    for (auto& box : popup->GetAllInChildren<RewardedStarCount>()) box->starCount = multiplier;
    GameRelevantDatas::Instance->SetCoinWon(coins);
    OweCoins(coins);
    return Show(popup);
  }
};

TEST_F(RewardedVideos, MultiplyTheCoinsOfAWin) {
  auto popup = ShowWin(101, 2.5f);
  int reported = 0;
  LevelAnalytics::GiftEarned.Add(popup.Get(), [&](std::string, GiftAmount coins) { reported += coins.amount; });
  Watch(popup->Child("Content/With video/Buttons/Watch")->Get<Button>());
  // 101 * 2.5 is 252.5, cut to 252. Only the 252 - 101 = 151 that the video adds are reported.
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 252);
  EXPECT_EQ(reported, 151) << "the win's own are known";
}

TEST_F(RewardedVideos, MultiplyThemByWhatThePlayersSegmentOffers) {
  auto popup = ShowWin(25, 2)->Get<GameWinPopup>();
  auto offer = popup->object->Child("Content/Times")->Get<Button>();
  popup->SetUpTripleCoin();
  EXPECT_FALSE(offer->object->IsActive()) << "without a segment";
  LevelAnalytics::CurrentSegmentID.Add(popup.Get(), [] { return 1; });
  LevelAnalytics::EndOfLevelXPointsRewarded.Add(popup.Get(), [] { return 4; });
  popup->SetUpTripleCoin();
  // Setting up twice must not pay twice: 25 coins times 4 are 100.
  popup->SetUpTripleCoin();
  world.Frames();
  EXPECT_EQ(offer->object->Child("Text")->Get<Label>()->Text, "4x COINS");
  Watch(offer);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 100);
}

TEST_F(RewardedVideos, ArentOfferedForAWinThatBringsNothingNew) {
  ScoreManager::Instance->AddScore(3000);
  for (bool isNew : {true, false}) {
    LevelInitializer::Instance->isFirstTimePlayingCurrentLevel = isNew;
    auto popup = ShowWin(25, 2);
    EXPECT_EQ(popup->Child("Content/With video")->IsActive(), isNew);
    // The next round shows the same popup, so it has to be closed first.
    WindowManager::Instance->CloseAllWindows();
  }
}

TEST_F(RewardedVideos, ChangeNothingIfTheyAreNotSeen) {
  auto popup = ShowWin(25, 1.5f);
  auto watch = popup->Child("Content/With video/Buttons/Watch")->Get<Button>();
  // A skipped video leaves the button for another press, while one that fails turns it off.
  // Neither touches the 25 coins.
  WriteMember("LocalAds.IsSkipped", "true");
  Watch(watch);
  EXPECT_TRUE(watch->IsUsable) << "for another try";
  world.Play(1);
  WriteMember("LocalAds.FailsWith", "out of order");
  Watch(watch);
  EXPECT_FALSE(watch->IsUsable);
  popup->Child("Content/With video/Buttons/No thanks")->Get<Button>()->Click();
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 25);
}

TEST_F(RewardedVideos, BringABallBeforeLevelsFromTheFourthOn) {
  auto bar = WindowManager::Instance->Bar_PrePlay_Popup;
  // After level 2 comes the third, without an offer; after level 3 comes the fourth, with one.
  for (int lastWon : {2, 3}) {
    StaticPlayerPref::SetLastOpenedLevel(lastWon);
    Show(bar);
    EXPECT_EQ(bar->Child("Offer")->IsActive(), lastWon == 3);
    WindowManager::Instance->CloseAllWindows();
  }
}

TEST_F(RewardedVideos, ContinueALostLevelOnceADay) {
  GameRelevantDatas::Instance->SetMoveAmount(0);
  GameStateManager::Instance->SetGameState(GameState::Lose);
  auto popup = Show(WindowManager::Instance->levelLosePopup);
  Watch(popup->Child("Content/With video/Video")->Get<Button>());
  EXPECT_EQ(Moves(), 3);
  EXPECT_EQ(State(), GameState::Resume);
  EXPECT_EQ(LevelAnalytics::GetRewardedVideoCount.Ask(), 0) << "for today";

  // A new level lifts the limit of one video per level, so what still hides the video here is the
  // count for the day.
  StaticPlayerPref::SetLastOpenedLevel(7);
  Show(popup);
  EXPECT_FALSE(popup->Child("Content/With video")->IsActive());
  EXPECT_TRUE(popup->Child("Content/Coins only")->IsActive());
}

TEST_F(RewardedVideos, PayForASpinInsteadOfMoves) {
  GameRelevantDatas::Instance->SetMoveAmount(0);
  GameStateManager::Instance->SetGameState(GameState::Lose);
  auto& windows = *WindowManager::Instance;
  auto offer = Show(windows.playOnWithLottery)->Get<PlayOnWithLotteryPopup>();
  int left = playOnRemainingCount;
  // The second press comes while the first is being handled, and only one of the remaining goes is
  // spent.
  for (int press = 0; press < 2; ++press) offer->OpenLotteryPopup();
  world.Play(2);
  EXPECT_TRUE(windows.IsOpen(windows.playOnLottery));
  EXPECT_EQ(playOnRemainingCount, left - 1);
  EXPECT_EQ(Moves(), 0) << "the wheel decides";
}
