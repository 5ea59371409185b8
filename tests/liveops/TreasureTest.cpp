/*
 * Drives EndlessTreasureManager with taps, receipts and clock changes, and checks which package is
 * next and what the player is owed. The place in the row, the end of the week and the debts are
 * stored and outlast Restart, while ToReveal is empty after it. A tap counts for the package that
 * is next, but a receipt pays for its own package at once. The last test needs no world and checks
 * how rewards are laid out on a card.
 */
#include "app/goods/Goods.h"
#include "app/popups/Opening.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "liveops/notifications/MobileNotification.h"
#include "liveops/treasure/EndlessTreasureManager.h"
#include "store/purchase/Receipt.h"

using Key = PlayerPrefsEnums;

struct Treasure : testing::Test {
  TestWorld world;
  // Clock and level are set before loading. Level 27 is just enough for the treasure; with 26 it
  // isn't available.
  Treasure() {
    DeviceClock::Set(DateTime::FromText("2026-12-18T12:00:00Z"));  // a Friday
    PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 27);
    Open();
  }
  void Open() {
    world.Load(R"({ "InternetConnectionListener": { "canConnect": true }, "FireEventAndRemoteManager": {} })");
    world.Play(3);
  }
  void Restart() {
    world.Restart();
    Open();
  }
  static EndlessTreasureManager& Get() { return *EndlessTreasureManager::Instance; }
  static int Next() { return Get().CurrentEndlessPackageId(); }
  static void SetNext(int package) { PlayerPrefsManager::SetPrefValue(Key::CurrentEndlessPackageId, package); }
  static void Pay(const std::string& id, const std::string& number) {
    Bought(ProductFamily::EndlessTreasure).Raise({"tumbix_" + id + "_endless", number});
  }
  std::string Reminders() { return world.Read("LocalNotifications.Scheduled.Count"); }
  // Counts what is owed, without the coins already in coinTotal.
  static int Coins() { return Goods::AmountOwed(GiftType::Coin); }
};

TEST_F(Treasure, GivesEachPackageOnceAndInOrder) {
  Get().ClaimEndlessReward(2);
  EXPECT_EQ(Coins(), 0) << "the first one comes first";
  // The first tap moves on to package 1, so the other four find that 0 is no longer next.
  for (int tap = 0; tap < 5; ++tap) Get().ClaimEndlessReward(0);
  EXPECT_EQ(Coins(), 40);
  EXPECT_EQ(Next(), 1);
  ASSERT_EQ(Get().ToReveal().size(), 1u);
  EXPECT_EQ(Goods::Owed(Get().ToReveal()[0].what), (std::vector<GiftAmount>{{GiftType::Coin, 40}}));
  Restart();
  EXPECT_EQ(Coins(), 40);
  EXPECT_EQ(Next(), 1);
  EXPECT_TRUE(Get().ToReveal().empty()) << "the map gives it";
}

TEST_F(Treasure, PaysWhatItsWindowLeaves) {
  SetNext(4);
  Get().ClaimEndlessReward(4);
  Pay("7011", "1");
  // Closing the window pays out what was still to be revealed: the 450 coins of 7011 end up in
  // coinTotal.
  Closed(Popups::Popup_EndlessTreasure).Raise({}, WindowEnd::BackKey);
  EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(Key::coinTotal), 450);
  EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(Key::rocketAmount), 1);
  EXPECT_EQ(Goods::AmountOwed(GiftType::UnlimitedLife), 0);
  EXPECT_TRUE(Get().ToReveal().empty());
}

TEST_F(Treasure, PaysEachReceiptForItsOwnPackage) {
  SetNext(1);
  // 7021 isn't package 1, so its 900 coins are paid but the place stays. 7011 is, so it adds 450
  // and moves on to 2.
  Pay("7021", "1");
  EXPECT_EQ(Coins(), 900);
  EXPECT_EQ(Next(), 1) << "another one was next";
  Pay("7011", "2");
  EXPECT_EQ(Coins(), 1350);
  EXPECT_EQ(Next(), 2);
  Pay("7041", "3");  // four rewards: a chest
  auto parts = Get().ToReveal();
  ASSERT_EQ(parts.size(), 3u);
  EXPECT_EQ(parts[2].chest, 0);
  EXPECT_EQ(Goods::Owed(parts[2].what).size(), 4u);
  EXPECT_TRUE((Receipt{"tumbix_7041_endless", "3"}).IsTaken());
  Pay("999", "4");
  EXPECT_FALSE((Receipt{"tumbix_999_endless", "4"}).IsTaken()) << "nobody knows what was in it";
}

TEST_F(Treasure, GoesOnForEver) {
  std::string way;
  SetNext(22);
  // An empty id claims a free package. Packages 23 and 25 are paid with 712 and 713, 24 is free,
  // and after 25 it goes back to 23. As the text in way grows with each step, it also gives each
  // payment a receipt number of its own.
  for (const char* id : {"", "712", "", "713", "712", "", "713"}) {
    if (*id) Pay(id, way);
    else Get().ClaimEndlessReward(Next());
    way += std::to_string(Next()) + " ";
  }
  EXPECT_EQ(way, "23 24 25 23 24 25 23 ");
  SetNext(25);
  Restart();
  EXPECT_EQ(Next(), 23);
}

TEST_F(Treasure, SkipsWhatWasPaidForElsewhereOnlyInThatRound) {
  SetNext(22);
  Pay("712", "1");
  // 712 is package 23, paid ahead of its turn. The copy puts the player at 24, past it; the claim
  // and 713 then lead through 25 back to 23, which is offered again because the payment belonged
  // to the round before.
  auto further = EndlessTreasureManager::CreateCopyFromPrefs();
  further.currentPackageId = 24;
  EndlessTreasureManager::WriteToPrefs(further);
  Get().ClaimEndlessReward(24);
  Pay("713", "2");
  EXPECT_EQ(Next(), 23);
}

TEST_F(Treasure, GivesNothingOnceAllIsTaken) {
  Get().CompleteEndlessTestFunc();
  EXPECT_FALSE(Get().IsToOpenByItself());
  Get().ClaimEndlessReward(Next());
  EXPECT_TRUE(Get().ToReveal().empty());
}

TEST_F(Treasure, BeginsAnewOnMondayByTheDevicesClock) {
  MobileNotification::Switch(true);
  DeviceClock::SetZone(TimeSpan::Hours(2));
  // Cleared so that CheckWeek works out the end in the new zone: Monday 00:00 at +2 is Sunday
  // 22:00 UTC.
  PlayerPrefsManager::SetPrefValue<std::string>(Key::LastDayOpenedEndlessTreasure, "");
  Get().CheckWeek();
  SetNext(7);
  EXPECT_EQ(Get().GetNextMonday(), DateTime::FromText("2026-12-20T22:00:00Z"));
  DeviceClock::Set(DateTime::FromText("2026-12-20T21:59:59Z"));
  Get().CheckWeek();
  EXPECT_EQ(Next(), 7);
  EXPECT_EQ(Get().RemainingTime(), TimeSpan::Seconds(1));
  DeviceClock::Set(DateTime::FromText("2026-12-20T22:00:00Z"));
  EXPECT_EQ(Get().RemainingTime(), TimeSpan());
  // The claim checks the week itself, so a tap on the old card 7 starts the new week and gives
  // nothing. The new week has one reminder, which its first claim takes away.
  Get().ClaimEndlessReward(7);
  EXPECT_EQ(Next(), 0) << "the card was last week's";
  EXPECT_EQ(Coins(), 0);
  EXPECT_EQ(Reminders(), "1");
  Get().ClaimEndlessReward(0);
  EXPECT_EQ(Reminders(), "0");
  EXPECT_EQ(Next(), 1);
  Get().CheckWeek();
  EXPECT_EQ(Next(), 1);
  EXPECT_EQ(Get().RemainingTime(), TimeSpan::Days(7));
}

TEST_F(Treasure, KeepsItsPlaceIfTheEndOfItsWeekIsUnknown) {
  SetNext(7);
  DeviceClock::Set(DateTime::FromText("2026-12-18T12:00:00Z"));
  // An empty or unreadable end must not cost the player the place: 7 stays and a new end is set,
  // 2.5 days from Friday noon to Monday midnight.
  for (auto* end : {"", "soon"}) {
    PlayerPrefsManager::SetPrefValue<std::string>(Key::LastDayOpenedEndlessTreasure, end);
    Get().CheckWeek();
    EXPECT_EQ(Next(), 7) << end;
    EXPECT_EQ(Get().RemainingTime(), TimeSpan::Days(2.5));
  }
  auto copy = EndlessTreasureManager::CreateCopyFromPrefs();
  SetNext(3);
  EndlessTreasureManager::WriteToPrefs(copy);
  Get().CheckWeek();
  EXPECT_EQ(Next(), 7);
  // Unlike an empty end in the prefs, an empty one in a copy starts the row again.
  EndlessTreasureManager::WriteToPrefs({5, ""});
  Get().CheckWeek();
  EXPECT_EQ(Next(), 0) << "a copy without its week is an old one";
}

TEST_F(Treasure, OpensByItselfAtFirstAndThenOnceADayAfterAWin) {
  auto winLevel = [] { PlayerPrefsManager::AddValueToPrefValue(Key::lastOpenedLevel, 1); };
  auto open = [this] {
    EXPECT_TRUE(Get().IsToOpenByItself());
    world.Load(R"({ "WindowManager": {} })");
    Get().OpenByItself();
    EXPECT_FALSE(Get().IsToOpenByItself());
  };
  open();
  winLevel();
  EXPECT_FALSE(Get().IsToOpenByItself()) << "today it was there";
  // The same day of the month as before, so comparing the day's number alone would fail here.
  DeviceClock::Set(DateTime::FromText("2027-01-18T12:00:00Z"));
  Restart();
  EXPECT_FALSE(Get().IsToOpenByItself()) << "nothing was won yet";
  winLevel();
  open();

  // Another stored version allows a second opening on the same day, but a win is still needed.
  Stored<std::string>("appVersion") = "0.1";
  Restart();
  EXPECT_FALSE(Get().IsToOpenByItself());
  winLevel();
  open();  // once more on this day, as the game was updated
  winLevel();
  EXPECT_FALSE(Get().IsToOpenByItself());
}

TEST_F(Treasure, NeedsItsLevelANetworkAndTheServersWord) {
  EXPECT_TRUE(Get().IsEndlessTreasureAvailable());
  PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 26);
  EXPECT_FALSE(Get().IsEndlessTreasureAvailable());
  PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 27);
  // The value has to be exactly "true"; with a capital letter the treasure stays away.
  world.Call("LocalRemoteConfig.Change IsEndlessAvailable True");
  Restart();
  EXPECT_FALSE(Get().IsEndlessTreasureAvailable());
  world.Call("LocalRemoteConfig.Change IsEndlessAvailable true");
  Restart();
  EXPECT_TRUE(Get().IsEndlessTreasureAvailable());
  WriteMember("LocalConnectivity.IsOffline", "true");
  world.Play(1.1f);
  EXPECT_FALSE(Get().IsEndlessTreasureAvailable());
  SetNext(7);
  DeviceClock::Set(DateTime::FromText("2026-12-22T12:00:00Z"));
  Get().CheckWeek();
  EXPECT_EQ(Next(), 7) << "a new week waits for the network";
  WriteMember("LocalConnectivity.IsOffline", "false");
  Restart();
  Get().CheckWeek();
  EXPECT_EQ(Next(), 0);
}

TEST_F(Treasure, LeavesOutWhatGivesNothingOrNoCardCanShow) {
  auto economy = EditorClassInitializer::Instance->Economy();
  auto& packages = economy.conceptSources[0].endlessTreasure;
  // Zero coins and None give nothing, and 13 rewards are too many for a card, so two of the 26
  // packages go. What stood at index 5 is now at 3, so a product has to be found by its id, not
  // its old position.
  packages[1].Rewards = {{GiftType::Coin, 0}, {GiftType::None, 1}};
  packages[3].Rewards.assign(13, {GiftType::Coin, 1});
  EditorClassInitializer::Instance->TakeEconomy(ToJson(economy));
  Get().ReadPackages();
  ASSERT_EQ(Get().Data().size(), 24u);
  EXPECT_EQ(Get().Data()[3].PackageId, "tumbix_7031_endless") << "each product keeps its package";
}

TEST(TreasurePackage, HasPlaceForChestsAndSingleRewards) {
  // A card has three places and a chest holds up to four rewards. What is left over stays single
  // while there are places: 6 make a chest and 2 singles, 7 would need four places and so make 2
  // chests, and 10 make 3.
  const struct {
    int rewards, chests, singles;
  } cases[] = {{1, 0, 1}, {3, 0, 3}, {4, 1, 0}, {5, 1, 1},  {6, 1, 2},
               {7, 2, 0}, {8, 2, 0}, {9, 2, 1}, {10, 3, 0}, {12, 3, 0}};
  for (auto& [rewards, chests, singles] : cases) {
    EndlessTreasureData package;
    // The amount is the index, so the check below can tell which reward went where.
    for (int i = 0; i < rewards; ++i) package.Rewards.push_back({GiftType::Coin, i});
    EndlessTreasurePackageInfo info(package);
    EXPECT_EQ(int(info.chests.size()), chests) << rewards;
    ASSERT_EQ(int(info.singleRewards.size()), singles) << rewards;
    if (singles > 0) {
      EXPECT_EQ(info.singleRewards.back().amount, rewards - 1) << "chests have the first ones";
    }
    if (chests > 0) {
      EXPECT_EQ(info.chests[0].size(), 4u);
    }
  }
}
