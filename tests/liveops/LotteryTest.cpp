/*
 * Checks the lottery that can carry on a lost level: first the wheel alone, then the table of
 * prizes, then the window that joins them. The early tests load just the wheel or the manager with
 * its table, while the LotteryWindow tests lose a level first and spin from there. They force the
 * drawn slice through the table's weights and then step time, because the prize is settled early
 * in the turn and reaches the coins or the board only later.
 */
#include "../level/OpenLevel.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/goods/Goods.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "level/endings/LotterySlots.h"
#include "level/endings/PlayOnWithLotteryPopup.h"
#include "level/hud/TutorialManager.h"
#include "liveops/events/PlayOnLottery.h"
#include "liveops/events/RewardedLotteryManager.h"

// --- the wheel
TEST(TurningWheel, StopsWithTheSliceUnderItsPinAtAnyFrameRate) {
  TestWorld world;
  auto wheel = world.Load<TurningWheel>(R"({ "use": "liveops/events/wheel/Wheel" })");
  for (float speed : {0.5f, 1.0f, 9.0f}) {
    // The scale changes how much time one frame covers: at 9 it is 18 times as much as at 0.5. A
    // wheel that stops only when a small step happens to hit the angle would run past its slice
    // here.
    Time::SetScale(speed);
    for (int slice = 0; slice < wheel->SliceCount(); ++slice) {
      wheel->TurnTo(slice);
      while (wheel->IsTurning()) world.Frames();
      EXPECT_EQ(wheel->SliceUnderPin(), slice);
      int highest = 0;
      // SliceUnderPin() and TurnTo() could share the same wrong angle and still agree, so the
      // heights of the icons tell independently which slice is on top.
      for (int i = 1; i < wheel->SliceCount(); ++i) {
        auto height = [&](int n) { return wheel->Slice(n)->Child("Icon")->Position().y; };
        if (height(i) > height(highest)) highest = i;
      }
      EXPECT_EQ(highest, slice) << "as the player sees it";
    }
  }
}

// --- its prizes
struct Lottery : testing::Test {
  TestWorld world;
  Ref<RewardedLotteryManager> lottery = world.Load<RewardedLotteryManager>(R"({ "use": "liveops/events/Lottery" })");
};

TEST_F(Lottery, BringsEachSliceAsOftenAsItsWeightSays) {
  auto& table = lottery->RewardData;
  // The table has three rows of weights, and each serves ChangePercentageSpinCount spins. Row 3 of
  // this loop lies past the end, where the last row must go on serving, hence the min(row, 2)
  // below.
  for (int row = 0; row < 4; ++row) {
    std::vector<int> wins(table.Gifts.size());
    for (int spin = 0; spin < 40000; ++spin) ++wins[std::size_t(table.Pick(row * table.ChangePercentageSpinCount))];
    auto& weights = table.RewardPercentages[std::size_t(std::min(row, 2))].Percentages;
    for (std::size_t slice = 0; slice < wins.size(); ++slice) {
      // Weights are percentages, so 40000 spins bring 400 wins per point. A weight of 25 means
      // 10000 wins, give or take 4 * sqrt(10000) = 400, about four standard deviations, which
      // keeps chance from failing the test. A weight of 0 leaves no tolerance, so such a slice
      // must not win once.
      float expected = 400.0f * float(weights[slice]);
      EXPECT_NEAR(float(wins[slice]), expected, 4 * std::sqrt(expected)) << "slice " << slice << " of row " << row;
    }
  }
}

TEST_F(Lottery, TakesOnlyTablesThatFitTheWheel) {
  auto fits = [&](auto change) {
    // Works on a copy, so each change is judged alone against the table that was loaded.
    auto table = lottery->RewardData;
    change(table);
    return table.Fits(8);
  };
  using Table = LotteryRewardData&;
  // Fewer rows still fit, since the last one serves the later spins. At least one row must remain
  // though, and each needs a weight for each of the eight slices.
  EXPECT_TRUE(fits([](Table t) { t.RewardPercentages.pop_back(); }));
  EXPECT_TRUE(fits([](Table t) { t.Gifts[0] = {{{GiftType::ExtraOneMove, 1}, {GiftType::Bomb, 1}}}; }));
  EXPECT_TRUE(fits([](Table t) { t.Gifts[0] = {{{GiftType::ExtraOneMove, 1}, {GiftType::Disco, 1}}}; }));
  EXPECT_FALSE(fits([](Table t) { t.Gifts.pop_back(); }));
  EXPECT_FALSE(fits([](Table t) { t.Gifts[0] = {}; }));
  EXPECT_FALSE(fits([](Table t) { t.Gifts[0] = {{{GiftType::Rocket, 1}}}; })) << "lost again without a move";
  EXPECT_FALSE(fits([](Table t) { t.Gifts[0] = {{{GiftType::Pickaxe, 1}}}; }));
  EXPECT_FALSE(fits([](Table t) { std::swap(t.Gifts[0], t.Gifts[7]); })) << "the big prize is promised in words";
  EXPECT_FALSE(fits([](Table t) { t.RewardPercentages.clear(); }));
  EXPECT_FALSE(fits([](Table t) { t.RewardPercentages[1].Percentages.pop_back(); }));
  EXPECT_FALSE(fits([](Table t) { t.RewardPercentages[1].Percentages.clear(); }));
}

TEST(LotteryTable, StaysWhenThatOfTheServerIsOfNoUse) {
  // The first text can't be parsed. The second can, but has only a cost, and taking it over would
  // leave a wheel without gifts. In both cases the whole built-in table stays, so the cost is 80
  // and not 5, and the log names the key.
  for (auto& [json, cost] : std::vector<std::pair<std::string, int>>{{"{ damaged", 80}, {R"({"LotteryCost":5})", 80}}) {
    TestWorld world;
    world.Call("LocalRemoteConfig.Change playOnLotteryRewards '" + json + "'");
    world.Load(R"({ "children": [{ "FireEventAndRemoteManager": {} }, { "use": "liveops/events/Lottery" }] })");
    world.Play(3);
    ASSERT_TRUE(FireEventAndRemoteManager::Instance->IsFetchSuccessful());
    EXPECT_EQ(RewardedLotteryManager::Instance->RewardData.LotteryCost, cost);
    EXPECT_NE(world.Log().find("playOnLotteryRewards"), std::string::npos);
  }
}

// --- its window, over a lost level
struct LotteryWindow : OpenLevel {
  LotteryWindow() {
    Template("app/LastingRoot").Create();
    Open("Red 0 0, Red 1 0, Blue 3 0, Blue 4 0");
    world.Play(8);
    TutorialManager::Instance->SetIsInputHappened();
    world.Play(1);
    GameRelevantDatas::Instance->SetMoveAmount(0);
    GameLooperManager::Instance->StartLoseActions();
    GameStateManager::Instance->SetGameState(GameState::Lose);
    world.Play(3);
  }
  // Makes the result certain: a single row serves any number of spins, and its only weight lies on
  // the given slice. The row has to be in place before the window opens, as the slice is drawn
  // from it. Afterwards one second has passed and the wheel is still turning.
  void Turn(int slice) {
    auto& rows = RewardedLotteryManager::Instance->RewardData.RewardPercentages;
    rows = {{std::vector<int>(8)}};
    rows[0].Percentages[std::size_t(slice)] = 100;
    auto& windows = *WindowManager::Instance;
    windows.CloseWindow(windows.playOnWithLottery);
    windows.OpenWindow(windows.playOnLottery, WindowOpenOrders::NormalPriority);
    world.Play(1);
  }
  static int Spins() { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::TotalPlayOnLotteryCount); }
  static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal); }
};

// Slice 0 gives 50 coins, which are owed as soon as the spin has begun, so closing the game would
// not lose them. They reach the total only once the covering window is gone and the turn has
// ended. Coins bring no move, so the level stays lost and the play-on window returns.
TEST_F(LotteryWindow, PaysOnceWhenAnotherWindowHidesIt) {
  Turn(0);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 50);
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.purchaseNoInternet, WindowOpenOrders::TopPriority);
  world.Play(6);
  EXPECT_EQ(Coins(), 0);
  windows.CloseWindow(windows.purchaseNoInternet);
  world.Play(9);
  EXPECT_EQ(Coins(), 50);
  EXPECT_EQ(Spins(), 1);
  EXPECT_EQ(windows.activeWindow, windows.playOnWithLottery);
  EXPECT_EQ(State(), GameState::Lose);
  EXPECT_EQ(LotterySlots::SpinsInThisLevel.Ask(), 1);
  SceneManagement::SceneLoading.Raise(SceneType::Level);
  EXPECT_EQ(LotterySlots::SpinsInThisLevel.Ask(), 0) << "each level has one for a video";
}

TEST_F(LotteryWindow, CostsWhatItsButtonSays) {
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::coinTotal, 100);
  auto& lottery = *RewardedLotteryManager::Instance;
  lottery.lotteryUsedCount = 1;
  auto& windows = *WindowManager::Instance;
  windows.CloseWindow(windows.playOnWithLottery);
  windows.OpenWindow(windows.playOnWithLottery, WindowOpenOrders::NormalPriority);
  world.Play(1);
  // The window was opened at a cost of 80, so 100 - 80 = 20 coins must be left. Reading the table
  // again at the press would take 90 and leave 10.
  lottery.RewardData.LotteryCost = 90;  // the server's table comes late
  windows.playOnWithLottery->Get<PlayOnWithLotteryPopup>()->OpenLotteryPopup();
  EXPECT_EQ(Coins(), 20);
}

TEST_F(LotteryWindow, LetsTheLevelGoOnOnce) {
  int resumed = 0;
  // Listens before the spin, so that a second Resume would be counted as well.
  GameStateManager::Instance->OnGameStateChange.Add(BallManager::Instance.Get(),
                                                    [&](GameState state) { resumed += state == GameState::Resume; });
  int balls = Balls();
  Turn(5);
  EXPECT_EQ(Moves(), 0);
  world.Play(6);
  EXPECT_EQ(resumed, 1);
  EXPECT_EQ(Moves(), 3);
  EXPECT_EQ(Balls(), balls + 1);
  EXPECT_EQ(GameRelevantDatas::GetFailCount(), 0);
}

// A disco ball won here is placed on the board as one ball of type BombBomb, which is looked up by
// its main type.
TEST_F(LotteryWindow, BringsADoubleBombForADiscoBall) {
  RewardedLotteryManager::Instance->RewardData.Gifts[1] = {{{GiftType::ExtraOneMove, 1}, {GiftType::Disco, 1}}};
  Turn(1);
  world.Play(6);
  EXPECT_EQ(BallManager::Instance->GetBallByMainTypeAsList("BombBomb").size(), 1u);
}

TEST_F(LotteryWindow, LeavesWithALevelThatIsWonMeanwhile) {
  // The count of spins rises only with a spin that was played to its end. Winning the level in the
  // middle of the turn closes the window, gives no move and leaves the count at 4.
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::TotalPlayOnLotteryCount, 4);
  Turn(0);
  GameStateManager::Instance->SetGameState(GameState::Win);
  world.Play(6);
  EXPECT_FALSE(WindowManager::Instance->playOnLottery->IsActive());
  EXPECT_EQ(Moves(), 0);
  EXPECT_EQ(Spins(), 4) << "the big prize is still to come";
}
