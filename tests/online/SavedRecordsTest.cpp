// What the player's file does to the records of single features.
#include "../foundation/NetworkTime.h"
#include "app/goods/Goods.h"
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "liveops/pass/BattlePassManager.h"
#include "online/save/AccountCopies.h"
#include "online/save/PlayerDataClass.h"
#include "store/purchase/Receipt.h"

// As a save does. Answers with the file as it is then.
static PlayerDataClass Save(const PlayerDataClass& file) {
  PlayerDataClass::LoadFromPrefs().MergedWith(file).SaveToPrefs();
  auto merged = PlayerDataClass::LoadFromPrefs();
  merged.NoteSent(true);
  return *PlayerDataClass::Read(merged.Write());
}

static void GoOnline(TestWorld& world) {
  world.Load(R"({ "InternetConnectionListener": { "canConnect": true }, "FireEventAndRemoteManager": {} })");
  world.Play(3);
}

// After the last package, some come again. The file still has the last one then.
TEST(SavedRecords, LetTheTreasuresEndComeAgain) {
  TestWorld world;
  Storage::Set("lastOpenedLevel", 27);
  GoOnline(world);
  auto& treasure = *EndlessTreasureManager::Instance;
  treasure.CheckWeek();
  int last = int(treasure.Data().size()) - 1;
  treasure.SetCurrentPackage(last);
  auto file = Save({});
  Bought(ProductFamily::EndlessTreasure).Raise({treasure.Data()[std::size_t(last)].PackageId, "1"});
  treasure.ClaimEndlessReward(last);
  int next = treasure.CurrentEndlessPackageId();
  EXPECT_LT(next, last);
  Save(file);
  EXPECT_EQ(treasure.CurrentEndlessPackageId(), next);
}

// They say what was claimed, so they have the goods, too, if they are still flying.
TEST(SavedRecords, HaveWhatIsStillOwedForThem) {
  const struct {
    std::vector<const char*> acts;
    bool isHeld;
  } cases[] = {
      {{"BattlePassManager.CheckSeason", "BattlePassManager.CompleteBattlePass",
        "BattlePassManager.ClaimReward 1 true"},
       true},
      {{"PiggyBankManager.SetProgressSafely 99999", "PiggyBankManager.Claim"}, true},
      {{"EndlessTreasureManager.ClaimEndlessReward 0"}, true},
      {{"LocalAppStore.Sell tumbix_106_extra", "PurchaserManager.Connect"}, false},
      {{R"(Goods.Owe LifeShop '[{"type": "Coin", "amount": 5}]')"}, false},
  };
  for (auto& [acts, isHeld] : cases) {
    TestWorld world;
    Storage::Set("lastOpenedLevel", 60);
    GoOnline(world);
    for (auto* act : acts) world.Call(act);
    world.Play(1);
    auto book = OwedBook();
    ASSERT_FALSE(book.Debts.empty()) << acts.back();
    auto copy = PlayerDataClass::LoadFromPrefs();
    for (auto& gift : book.Debts[0].Gifts) {
      EXPECT_EQ(copy.boosterAmounts[gift.type], isHeld ? gift.amount : 0) << acts.back();
    }
    copy.SaveToPrefs();
    EXPECT_EQ(ToJson(OwedBook().Debts), ToJson(book.Debts)) << acts.back();
  }
}

TEST(SavedRecords, CanBeOfAnybody) {
  TestWorld world;
  for (auto* shares :
       {R"({"":{"keyData":[7],"valueData":[5]}})",
        R"({"a":{"keyData":[7],"valueData":[2147483647]},"b":{"keyData":[7],"valueData":[2147483647]}})",
        R"({"a":{"keyData":[7],"valueData":[-2147483648]},"b":{"keyData":[7],"valueData":[-2147483648]}})"}) {
    auto file = PlayerDataClass::Read(Format(R"({"lastOpenedLevel":5,"shares":{0}})", shares));
    ASSERT_TRUE(file);
    for (int save = 0; save < 3; ++save) file = Save(*file);
    EXPECT_GE(Storage::Get("coinTotal", 0), 0) << shares;
    EXPECT_EQ(file->boosterAmounts[GiftType::Coin], Storage::Get("coinTotal", 0)) << shares;
  }
}

// Another player signs in while her file is being sent.
TEST(SavedRecords, AreNotedForWhoHasSentThem) {
  TestWorld world;
  AccountCopies::SignIn("ann", PlayerDataClass());
  Save({});
  auto sent = PlayerDataClass::LoadFromPrefs();
  AccountCopies::SignIn("bob", PlayerDataClass());
  sent.NoteSent(true);
  EXPECT_TRUE(PlayerDataClass::LoadFromPrefs().shares.IsEmpty());
}

TEST(SavedRecords, CanAlwaysBeCountedOn) {
  TestWorld world;
  auto file = PlayerDataClass::Read(
      R"({"lastOpenedLevel":5,"endlessTreasureData":{"currentPackageId":3,"rounds":2147483647},)"
      R"("piggyData":{"isDataFetch":true,"Progress":2147483647},"battlePassData":{"isDataFetch":true,"Progress":5}})");
  ASSERT_TRUE(file);
  EXPECT_EQ(file->endlessTreasureData.rounds, 0);
  EXPECT_FALSE(file->piggyData.isDataFetch);
  EXPECT_TRUE(file->battlePassData.isDataFetch);
}

// Where levels pay no coins. The file goes on having what the player has, as long as no other copy has come.
TEST(SavedRecords, HaveTheCoinsOfWhoWinsNone) {
  TestWorld world;
  world.Call("LocalRemoteConfig.Change IsLevelWinCoinGainEnabled false");
  GoOnline(world);
  AccountCopies::SignIn("ann", PlayerDataClass());
  Storage::Set("coinTotal", 500);
  auto file = Save({});
  Storage::Set("coinTotal", 1500);  // by crops
  file = Save(file);
  EXPECT_EQ(file.boosterAmounts[GiftType::Coin], 1500);

  Goods::Owe("Purchase tumbix_106_extra 1", {{GiftType::Coin, 60000}});
  Goods::Give("Purchase tumbix_106_extra 1");
  Goods::Pay(61000);
  AccountCopies::SignIn("bob", PlayerDataClass());
  Save(*PlayerDataClass::Read(R"({"lastOpenedLevel":40})"));
  EXPECT_EQ(Storage::Get("coinTotal", 0), 0) << "what Ann has bought waits for her, and she has spent it";

  AccountCopies::SignIn("cid", std::nullopt);
  file = Save({});
  Storage::Set("coinTotal", 300);
  EXPECT_EQ(Save(file).boosterAmounts[GiftType::Coin], 300) << "no other copy has come";
}

// It has ended on both devices, and on the other one more of its stages had been reached.
TEST(SavedRecords, HaveAllThatASeasonHasLeft) {
  TestWorld world;
  Save({});
  auto file = PlayerDataClass::LoadFromPrefs();
  file.ofEndedSeasons = {{"BattlePassEnded 1798761600", {{GiftType::Coin, 70}, {GiftType::Bomb, 1}}, true}};
  Goods::OweUntilSettled("BattlePassEnded 1798761600", {{GiftType::Coin, 30}});
  Save(file);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 70);
  Goods::Give("BattlePassEnded 1798761600");
  Save(file);
  EXPECT_EQ(Storage::Get("coinTotal", 0) + Goods::AmountOwed(GiftType::Coin), 70);
  EXPECT_EQ(Storage::Get("bombAmount", 0) + Goods::AmountOwed(GiftType::Bomb), 1);
}

// Ann has broken her bank, and Bob has only asked for his, when his file comes to her phone.
TEST(SavedRecords, GiveNobodyWhatAnotherPlayerHasPaidFor) {
  TestWorld world;
  Receipt receipt{"tumbix_402_piggy", "1"};
  AccountCopies::SignIn("ann", PlayerDataClass());
  Bought(ProductFamily::PiggyBank).Raise(receipt);
  Goods::Give(receipt.What());
  auto file = *PlayerDataClass::Read(R"({"lastOpenedLevel":40,"boosterAmounts":{"keyData":[7],"valueData":[100]}})");
  file.banksAskedFor = PiggyBankManager::AskedFor();
  file.banksAskedFor[receipt.productId].Coins = 6000;
  file.banksAskedFor[receipt.productId].Receipt = "";
  AccountCopies::SignIn("bob", PlayerDataClass());
  Save(file);
  EXPECT_TRUE(receipt.IsTaken()) << "her store may bring it once more";
  EXPECT_EQ(Storage::Get("coinTotal", 0), 100);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 0);
}

// He has asked on the phone for a bank with 6900 coins. The receipt comes a week later, to the tablet.
TEST(SavedRecords, SayHowFullTheBankOfAnotherWeekWas) {
  TestWorld world;
  DeviceClock::Set(DateTime::FromText("2026-12-23T12:00:00Z"));
  auto file = Save({});
  Receipt receipt{"tumbix_402_piggy", "2"};
  file.banksAskedFor[receipt.productId] = {6900, DateTime(2026, 12, 21, 0, 0, 0, DateTime::Kind::Utc).ToText(), ""};
  Bought(ProductFamily::PiggyBank).Raise(receipt);
  for (int save = 0; save < 2; ++save) Save(file);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 6900);
}

// He has asked for the bank on the other device. The receipt comes to this one, which only knows an earlier bank.
TEST(SavedRecords, SayHowFullTheBankWas) {
  TestWorld world;
  auto week = [](int day) { return DateTime(2026, 12, day, 0, 0, 0, DateTime::Kind::Utc).ToText(); };
  DeviceClock::Set(DateTime::FromText("2026-12-16T12:00:00Z"));
  Receipt earlier{"tumbix_402_piggy", "1"}, receipt{"tumbix_402_piggy", "2"};
  auto file = Save({});
  file.banksAskedFor[receipt.productId] = {700, week(14), earlier.What()};
  file = Save(file);
  file.banksAskedFor[receipt.productId] = {6900, week(21), ""};
  Bought(ProductFamily::PiggyBank).Raise(receipt);
  for (int save = 0; save < 2; ++save) Save(file);
  EXPECT_EQ(Goods::AmountOwed(GiftType::Coin), 6900);
}
