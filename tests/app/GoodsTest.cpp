/*
 * Keeps rewards from being lost or given twice. Owe notes them under a name, Give lets them fly
 * and stores them, and GiveRest stores at once what is still owed, also after a restart.
 * OweUntilSettled keeps the name after giving, until Settle is called, so that the same purchase
 * isn't paid out again. The last test pays with the stored coins.
 */
#include "app/flyins/GiftStock.h"
#include "app/flyins/InOutManager.h"
#include "app/flyins/InOutPrefs.h"
#include "app/flyins/RewardSlots.h"
#include "app/goods/Goods.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/View.h"

using Gifts = std::vector<GiftAmount>;
using enum GiftType;

struct GoodsTest : testing::Test {
  TestWorld world;
  Ref<Object> counter, window;

  GoodsTest() { Open(); }
  void Open() {
    world.Load(R"({ "Camera": {} })");
    world.Load(R"({ "use": "foundation/rewards/Icons" })");
    Template("app/flyins/InOutManager").Create();
    counter = Object::Create("Coins");
    window = Object::Create("Window");
    // Coins fly to whatever this hook returns. The counter's object owns the listener.
    RewardSlots::CoinImage.Add(counter.Get(), [this] { return counter; });
  }
  static std::string Stock() {
    return Format("{0} {1} {2}", GiftStock::Of(Coin), GiftStock::Of(Rake), GiftStock::Of(Rocket));
  }
  Giving FromWindow() const { return {&InOutRules::dailyRewardInOutRule, window}; }
  static bool IsBarOpen() { return InOutManager::Instance->isBarInOutActive; }
};

TEST_F(GoodsTest, ComeOnceWheneverTheGameIsClosed) {
  Goods::Owe("Chest", {{Coin, 40}, {Rake, 2}, {Rocket, 1}});
  EXPECT_EQ(Stock(), "0 0 0");
  // Each press lets one more gift go, here the coins and the rakes, and strikes it off what is
  // owed. Only the rocket is left for GiveRest after the restart, so nothing is given twice.
  for (int presses = 0; presses < 2; ++presses) Goods::Give("Chest", FromWindow());
  world.Play(0.5f);
  EXPECT_EQ(GiftStock::Of(Coin), 40);
  EXPECT_EQ(Goods::Owed("Chest").size(), 1u) << "two presses let two fly";
  world.Restart();
  Goods::GiveRest();
  EXPECT_EQ(Stock(), "40 2 1");
  Goods::GiveRest();
  Goods::Give("Chest");
  EXPECT_EQ(Stock(), "40 2 1");
}

TEST_F(GoodsTest, AddUpWhateverTheyAreFor) {
  Goods::Owe("Level", {{Coin, 20}});
  Goods::Owe("Chest", {{Coin, 40}, {Rake, 2}});
  Goods::Owe("Chest", {{Rake, 2}});
  // The second visit finds nothing owed and must change nothing. The first gives 20 + 40 coins and
  // 2 + 2 rakes.
  for (int visits = 0; visits < 2; ++visits) {
    Goods::GiveRest();
    EXPECT_EQ(Stock(), "60 4 0");
  }
}

TEST_F(GoodsTest, FlyOneByOneWithTheBarThatTheyNeed) {
  std::string left;
  Goods::Owe("Chest", {{Rake, 2}, {Coin, 40}, {Rocket, 1}});
  auto how = FromWindow();
  how.coinsFirst = true;
  // Notes each kind with the number of flights still under way when it leaves. Coin0 and Rake0
  // mean that nothing was in the air, Rocket1 that the rakes still were.
  how.leaving = [&](GiftType kind, InOutPrefs&) {
    left += Format("{0}{1} ", kind, InOutManager::Instance->InOutDict.Count());
  };
  // The settings are moved into the call, so they can't be used again below.
  auto giving = Goods::Give("Chest", std::move(how));
  EXPECT_TRUE(IsBarOpen());
  EXPECT_EQ(left, "") << "the bar comes first";
  while (giving.IsRunning()) {
    EXPECT_FALSE(InOutManager::GetInOutFinished()) << "nothing comes between them";
    EXPECT_TRUE(IsBarOpen());
    world.Frames();
  }
  EXPECT_EQ(left, "Coin0 Rake0 Rocket1 ") << "coins have landed before the others set off";
  EXPECT_EQ(Stock(), "40 2 1");
  world.Play(1);
  EXPECT_FALSE(IsBarOpen());

  Goods::Owe("Chest", {{Coin, 5}});
  Goods::Give("Chest", FromWindow());
  EXPECT_FALSE(IsBarOpen());
  EXPECT_EQ(GiftStock::Of(Coin), 45) << "without a bar there is nothing to wait for";
}

TEST_F(GoodsTest, WhatCantFlyIsStoredAtOnce) {
  // The coins have no visible counter to fly to, there are no rakes at all, and the rest has no
  // place to start from. Each must be stored before Give returns, and the two entries of 30
  // minutes add up to 60.
  Goods::Owe("Event", {{Coin, 7}, {Rake, 0}, {Hammer, 3}, {FreePlay, 1}, {UnlimitedBomb, 30}, {UnlimitedBomb, 30}});
  Giving how;
  how.places[Coin] = window;
  counter->SetActive(false);  // the bar with the coins isn't there
  auto giving = Goods::Give("Event", std::move(how));
  EXPECT_FALSE(giving.IsRunning());
  EXPECT_EQ(GiftStock::Of(Coin), 7);
  EXPECT_EQ(GiftStock::Of(FreePlay), 1);
  EXPECT_EQ(GiftStock::Of(UnlimitedBomb), 60);
  EXPECT_TRUE(Goods::Owed("Event").empty());
}

TEST_F(GoodsTest, GoOnWhenTheirPlaceIsGone) {
  // The window stays hidden after the first round, so the second starts from a hidden one and then
  // destroys it. Each round must still bring 40 coins and 2 rakes.
  for (bool isHidden : {true, false}) {
    Goods::Owe("Chest", {{Coin, 40}, {Rake, 2}});
    auto giving = Goods::Give("Chest", FromWindow());
    if (isHidden) window->SetActive(false);
    else window->Destroy();
    world.Play(3);
    EXPECT_FALSE(giving.IsRunning());
  }
  EXPECT_EQ(Stock(), "80 4 0");
}

TEST_F(GoodsTest, WaitForTheFeatureThatShowsThemAgain) {
  Goods::OweUntilSettled("Purchase 1", {{Coin, 40}});
  // The same name owed again counts once, and GiveRest leaves it alone because its own feature has
  // to give it.
  Goods::OweUntilSettled("Purchase 1", {{Coin, 40}});
  Goods::GiveRest();
  EXPECT_EQ(GiftStock::Of(Coin), 0);
  Goods::Give("Purchase 1");
  EXPECT_EQ(GiftStock::Of(Coin), 40);
  world.Restart();
  EXPECT_EQ(Goods::Unsettled("Purchase"), std::vector<std::string>{"Purchase 1"});
  Goods::OweUntilSettled("Purchase 1", {{Coin, 40}});
  EXPECT_TRUE(Goods::Owed("Purchase 1").empty()) << "the store tells of it again";
  Goods::Settle("Purchase 1");
  Goods::OweUntilSettled("Purchase 2", {{Coin, 5}});
  // Settled before it was given, the purchase becomes an ordinary debt, which GiveRest pays: 40 +
  // 5 = 45.
  Goods::Settle("Purchase 2");
  EXPECT_TRUE(Goods::Unsettled("").empty());
  Goods::GiveRest();
  EXPECT_EQ(GiftStock::Of(Coin), 45) << "settled too early, it isn't lost";
}

TEST_F(GoodsTest, LiveWithWhateverIsStored) {
  Storage::Set("owedLevelCoins", 25);
  EXPECT_EQ(Goods::AmountOwed(Coin), 25) << "of an older version";
  EXPECT_EQ(Goods::Owed("Level"), (Gifts{{Coin, 25}})) << "once";
  for (auto* text : {"[{", "5", "{}", "[5]", R"([{ "For": 5, "Gifts": [{ "type": 99, "amount": 5 }] }])",
                     R"([{ "For": "Chest", "Gifts": [{ "type": 7, "amount": -5 }] }])"}) {
    // Replaces all that was noted, also the 25 coins taken over from the old key, so the stock
    // must stay at zero for broken text, wrong shapes and a negative amount alike.
    Storage::Set("owedGoods", text);
    Goods::GiveRest();
    EXPECT_EQ(Stock(), "0 0 0") << text;
  }
  Goods::Owe("Chest", {{Coin, 5}});
  EXPECT_EQ(Goods::AmountOwed(Coin), 5);
  EXPECT_NE(world.Log().find("what is owed can't be read"), std::string::npos);
}

TEST_F(GoodsTest, ArePaidForIfTheCoinsAreThere) {
  std::string spent;
  Goods::CoinsSpent.Add(counter.Get(), [&](std::string item, int coins) { spent += Format("{0} {1} ", item, coins); });
  GiftStock::Add({Coin, 100});
  const struct {
    int price;
    bool isPaid;
    int left;
  } prices[] = {{101, false, 100}, {60, true, 40}, {60, false, 40}, {-5, false, 40}, {40, true, 0}, {1, false, 0}};
  // The rows build on each other, starting with 100 coins. A price equal to what is left is paid,
  // 40 of 40, and a negative one is refused, or it would add coins. Refused payments don't raise
  // CoinsSpent.
  for (auto& [price, isPaid, left] : prices) {
    EXPECT_EQ(Goods::Pay(price, "Playon"), isPaid) << price;
    EXPECT_EQ(GiftStock::Of(Coin), left);
  }
  EXPECT_EQ(spent, "Playon 60 Playon 40 ");
}
