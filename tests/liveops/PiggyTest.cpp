/*
 * Checks the piggy banks, which fill with coins for stars, are broken one after another and start
 * again each Monday. Fill() and Win() bring a bank to the wanted state; then a claim, a receipt, a
 * new week or a value from the server acts on it. The first bank pays at once, while a later one
 * asks the store and pays when its receipt is raised. The tests watch the coins owed, the current
 * bank and its progress, and the reminder that exists only for a full bank.
 */
#include "../foundation/NetworkTime.h"
#include "app/goods/Goods.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "level/files/LevelDataHelper.h"
#include "liveops/notifications/MobileNotification.h"
#include "liveops/piggy/PiggyBankManager.h"
#include "store/purchase/Receipt.h"

using Key = PlayerPrefsEnums;

struct PiggyBanks : testing::Test {
  TestWorld world;
  PiggyBanks() {
    DeviceClock::Set(DateTime::FromText("2026-12-16T12:00:00Z"));  // a Wednesday
    PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 30);
    // The level being played decides between normal and hard, the last opened one decides the band
    // of prices, so both are set.
    PlayerPrefsManager::SetPrefValue(Key::currentLevel, 30);
    MobileNotification::Switch(true);
  }
  static PiggyBankManager& Get() { return *PiggyBankManager::Instance; }
  // CountStars() takes the total of the run and pays for the stars above the last total. The 0
  // begins a new run; without it a second win with as many stars would bring nothing.
  static void Win(int stars) {
    Get().CountStars(0);
    Get().CountStars(stars);
  }
  static void Fill(int bank, int coins) {
    // The bank goes first, because the coins are meant for that bank and its limit.
    Get().SetLevelSafely(bank);
    Get().SetProgressSafely(coins);
  }
  static void Receive(const char* id, const char* number) { Bought(ProductFamily::PiggyBank).Raise({id, number}); }
  static int OwedCoins() { return Goods::AmountOwed(GiftType::Coin); }
  std::string Reminders() { return world.Read("LocalNotifications.Scheduled.Count"); }
};

TEST_F(PiggyBanks, TakeCoinsForEachNewStarUntilTheyAreFull) {
  Get().CountStars(0);
  Get().CountStars(2);
  // The total goes from 2 to 3, so just one star is added: 50 + 25 = 75 coins.
  Get().CountStars(3);  // the bonus has brought another
  EXPECT_EQ(Get().IncreasedProgressAmount(), 75);
  world.Restart();
  EXPECT_EQ(Get().CurrentProgress(), 75) << "they are stored with the level";
  Win(0);
  EXPECT_EQ(Get().CurrentProgress(), 75);
  EXPECT_EQ(Reminders(), "0");
  Get().SetProgressSafely(100);
  // Three stars are worth 75, but the bank holds 150, so only 50 of them go in. Becoming full
  // schedules the reminder for the next day.
  Win(3);
  EXPECT_EQ(Get().CurrentProgress(), 150);
  EXPECT_EQ(Reminders(), "1");
  EXPECT_NE(world.Read("LocalNotifications.Scheduled").find("2026-12-17"), std::string::npos);
  int before = Get().IncreasedProgressAmount();
  Win(3);
  EXPECT_EQ(Get().IncreasedProgressAmount(), before) << "there is no room for more";
}

TEST_F(PiggyBanks, TakeMoreInHardLevels) {
  ASSERT_TRUE(LevelDataHelper::IsHardLevel(32));
  PlayerPrefsManager::SetPrefValue(Key::currentLevel, 32);
  Get().SetProgressSafely(100);
  Win(1);
  // One star brings 40 coins in a hard level instead of the usual 25.
  EXPECT_EQ(Get().CurrentProgress(), 140);
}

TEST_F(PiggyBanks, BeginAnewWithTheFirstRunOfTheWeek) {
  Fill(0, 100);
  // Stores the end of this week, which the later calls compare with the clock.
  Get().CheckWeek();
  DeviceClock::Set(DateTime::FromText("2026-12-21T00:00:00Z"));
  Win(1);
  EXPECT_EQ(Get().CurrentProgress(), 125) << "not in the middle of a game";
  world.Restart();
  // Without a connection the network's time can't arrive. CheckWeek() waits while the request is
  // still open, and once that has failed it goes by the device's clock, which says Monday.
  WriteMember("LocalConnectivity.IsOffline", "true");
  world.Load(R"({ "use": "foundation/time/Clocks" })");
  Get().CheckWeek();
  EXPECT_EQ(Get().CurrentProgress(), 125) << "the network's time may still come";
  world.Play(2);
  Get().CheckWeek();
  EXPECT_EQ(Get().CurrentProgress(), 0);
}

TEST_F(PiggyBanks, EndOnMondayAlsoAfterAClockThatWasAhead) {
  DeviceClock::Set(DateTime::FromText("2027-12-16T12:00:00Z"));
  Get().CheckWeek();
  DeviceClock::Set(DateTime::FromText("2026-12-16T12:00:00Z"));
  world.Restart();
  EXPECT_GT(Get().RemainingTime(), TimeSpan::Days(300)) << "nobody knows better yet";
  KnowNetworkTime(world);
  Get().CheckWeek();
  // From Wednesday noon to Monday midnight are four and a half days, 108 hours. The end a year
  // ahead is replaced as soon as the network's time shows that it lies too far off.
  EXPECT_EQ(Get().RemainingTime(), TimeSpan::Hours(108));
}

TEST_F(PiggyBanks, ListenToTheServer) {
  auto hear = [this](const std::string& key, const std::string& value) {
    world.Restart();
    world.Call("LocalRemoteConfig.Change " + key + " '" + value + "'");
    world.Load(R"({ "FireEventAndRemoteManager": {} })");
    // The manager is there before the fetch ends, so it takes the values when they arrive.
    Get();
    world.Play(3);
    ASSERT_TRUE(FireEventAndRemoteManager::Instance->IsFetchSuccessful());
  };
  // The rule is the reverse of the pass: only false, in any case and with blanks around it,
  // switches the banks off, and a word that makes no sense leaves them on.
  for (auto& [text, isThere] : {std::pair{"no", true}, {"", true}, {" FALSE", false}, {"true", true}}) {
    hear("IsPiggyAvailable", text);
    EXPECT_EQ(Get().IsPiggyActive(), isThere) << text;
  }
  hear("PiggyStarMultipliers", R"({"normalMultiplier":10,"hardMultiplier":20,"inflationPerConcept":1.5})");
  EXPECT_EQ(Get().StarMultiplier(), 10);
  // An object that lacks some of its numbers is refused as a whole, just like damaged text, and
  // the built-in 25 stays.
  for (auto useless : {"{ damaged", R"({"normalMultiplier":10})"}) {
    hear("PiggyStarMultipliers", useless);
    EXPECT_EQ(Get().StarMultiplier(), 25) << useless;
  }
  PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 60);
  // The growth from band to band makes the coins per star far larger than an int can hold. The sum
  // must end at the limit of the bank and not wrap round to something negative.
  hear("PiggyStarMultipliers", R"({"normalMultiplier":10,"hardMultiplier":20,"inflationPerConcept":1e30})");
  Win(3);
  EXPECT_TRUE(Get().IsPiggyFull());
}

TEST_F(PiggyBanks, AreRemindedOfOnlyWhileTheyAreFull) {
  const std::pair<const char*, void (*)()> ends[]{
      {"broken", [] { Get().Claim(); }},
      {"the last one broken", [] { Get().CompletePiggy(); }},
      {"a new week",
       [] {
         // This end comes last because it moves the clock into another week for good. Fill() puts
         // the bank back to the first one before each case.
         DeviceClock::Set(DateTime::FromText("2026-12-21T00:00:00Z"));
         Get().TestChange();
       }},
  };
  for (auto& [how, end] : ends) {
    Fill(0, 149);
    Win(1);
    EXPECT_EQ(Reminders(), "1") << how;
    end();
    EXPECT_EQ(Reminders(), "0") << how;
  }
  // A Sunday: the reminder would come a day later, on Monday, when the new week has already
  // emptied the bank.
  DeviceClock::Set(DateTime::FromText("2026-12-27T12:00:00Z"));
  Fill(0, 149);
  Win(1);
  EXPECT_EQ(Reminders(), "0") << "tomorrow it will be empty";
}

TEST_F(PiggyBanks, ShowThemselvesWithTheFirstCoinsAndOnceWhenTheyAreFull) {
  Win(1);
  // The first coins are a reason to open until the tutorial has been shown; from then on only a
  // full bank is, and once for each bank.
  EXPECT_TRUE(Get().TakeTurnToOpen(true));
  Get().SetTutorialShown();
  EXPECT_FALSE(Get().TakeTurnToOpen(true));
  for (int bank : {0, 1}) {
    Fill(bank, Get().GetBankData(bank).HardReward);
    EXPECT_TRUE(Get().TakeTurnToOpen(false)) << bank;
    EXPECT_FALSE(Get().TakeTurnToOpen(false)) << bank;
    Get().Claim();
  }
}

TEST_F(PiggyBanks, PayOnceForEachClaim) {
  Fill(0, 149);
  Get().Claim();
  EXPECT_EQ(OwedCoins(), 0) << "not full yet";
  Get().SetProgressSafely(150);
  // The first tap pays 150 and moves on to the empty second bank. The other nine find that one not
  // full and pay nothing.
  for (int taps = 0; taps < 10; ++taps) Get().Claim();
  EXPECT_EQ(OwedCoins(), 150);
  EXPECT_EQ(Get().CurrentLevel(), 1);
  EXPECT_EQ(Get().CurrentProgress(), 0);
}

TEST_F(PiggyBanks, AreSoldInTheOrderOfTheStoresProducts) {
  // Gives each bank the same product on purpose. The ids must then come from the fixed order by
  // position, so that a table from the server can't sell one bank under the product of another.
  auto economy = EditorClassInitializer::Instance->Economy();
  for (auto& band : economy.conceptSources)
    for (auto& bank : band.piggyBanks) bank.PackageId = "tumbix_408_piggy";
  EditorClassInitializer::Instance->TakeEconomy(ToJson(economy));
  Get().FetchAndSetEconomy();
  EXPECT_EQ(Get().GetBankData(1).PackageId, "tumbix_409_piggy");
  EXPECT_EQ(Get().GetBankData(2).PackageId, "tumbix_402_piggy");
  EXPECT_EQ(Get().GetBankData(8).PackageId, "tumbix_408_piggy");
}

TEST_F(PiggyBanks, PayWhatTheyHeldWheneverTheReceiptComes) {
  struct {
    const char* when;
    const char* receipt;
    int bank, coins;  // that the player has when it comes
    // Claiming notes the 700 coins for the product, and the receipt pays that sum whatever the
    // bank holds by then. The bank is emptied and left only if it is still the one that was sold,
    // in the same week. The last case was not asked for before, so it pays what the bank holds,
    // and its coins stay since no bank follows.
    int paid, bankAfter, coinsAfter;
  } cases[]{
      {"2026-12-16T12:00:00Z", "tumbix_409_piggy", 1, 700, 700, 2, 0},
      {"2026-12-16T12:00:00Z", "tumbix_409_piggy", 1, 10, 700, 2, 0},     // the player's file had less in it
      {"2026-12-16T12:00:00Z", "tumbix_409_piggy", 2, 40, 700, 2, 40},    // paid twice
      {"2026-12-22T12:00:00Z", "tumbix_409_piggy", 1, 650, 700, 1, 650},  // the bank of another week
      {"2026-12-16T12:00:00Z", "tumbix_408_piggy", 8, 6900, 6900, 9, 6900},
  };
  int number = 0;
  for (auto& c : cases) {
    DeviceClock::Set(DateTime::FromText("2026-12-16T12:00:00Z"));
    // Clears the bank and what was asked for, so no case pays from the note of another.
    Get().FreshStart();
    Fill(1, 700);
    Get().Claim();  // asks the store
    DeviceClock::Set(DateTime::FromText(c.when));
    Get().TestChange();
    Fill(c.bank, c.coins);
    int before = OwedCoins();
    // Each receipt gets a number of its own, so that it counts as a new purchase.
    Receive(c.receipt, std::to_string(++number).c_str());
    EXPECT_EQ(OwedCoins() - before, c.paid) << number;
    EXPECT_EQ(PiggyBankManager::AskedFor()[c.receipt].Coins, c.paid) << "so much as another device pays for it";
    EXPECT_EQ(Get().CurrentLevel(), c.bankAfter) << number;
    EXPECT_EQ(Get().CurrentProgress(), c.coinsAfter) << number;
  }
  EXPECT_TRUE(Get().IsPiggyEnd());
  EXPECT_FALSE(Get().IsPiggyActive());
}

TEST_F(PiggyBanks, KeepTheirCoinsInTheNextBandOfLevels) {
  // Level 50 lies in another band, with a larger bank and more coins per star. Only these limits
  // change; the coins saved so far stay as they are.
  Fill(1, 1200);
  PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 50);
  Get().FetchAndSetEconomy();
  EXPECT_EQ(Get().CurrentProgress(), 1200);
  EXPECT_EQ(Get().CurrentBank().HardReward, 1300);
  EXPECT_EQ(Get().StarMultiplier(), 27);
}
