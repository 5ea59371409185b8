// Three devices of one player and his file, in histories of chance.
#include <random>

#include "engine/Storage.h"
#include "engine/Test.h"
#include "online/save/PlayerDataClass.h"

// Leaves the device's own share in `sent`, since without an answer it can't know whether the file
// has it. The file is written out and read again, so only what the format holds gets through.
static void Send(PlayerDataClass& copy, PlayerDataClass& file) {
  copy = copy.MergedWith(file);
  copy.sent.push_back(copy.shares[copy.device]);
  file = *PlayerDataClass::Read(copy.Write());
}
// Once the answer is there, earlier shares no longer matter: the last one sent is in the file.
static void Save(PlayerDataClass& copy, PlayerDataClass& file) {  // as the answer comes, too
  Send(copy, file);
  copy.sent = {copy.sent.back()};
}

// Plays random acts on three copies and one file, and keeps beside them what the coins should come
// to: `sum` for wins and losses as they happen, `bought` for receipts, which are added at the end.
// The same seed gives the same history.
class ThreeDevices {
 public:
  explicit ThreeDevices(unsigned seed) : dice(seed) {
    devices[0].lastOpenedLevel = 30;
    // So many coins that a history of 60 acts stays far from zero, where merged coins stop and the
    // sum would no longer hold: 60 losses of at most 99'999 are under 6'000'000.
    devices[0].boosterAmounts[GiftType::Coin] = sum = 100'000'000;
    for (int device : {0, 1, 2, 0}) Save(devices[device], file);  // the other two are new
    backup = devices[0];
  }

  void PlayOn() {
    auto& copy = devices[Roll(3)];
    switch (Roll(7)) {
      case 0:
        return Win(copy, Roll(100'000));
      case 1:
        return Win(copy, -Roll(100'000));
      case 2:
        return Buy(copy);
      case 3:
        return void(copy.lastOpenedLevel += Roll(2));
      case 4:
        return void(copy = copy.MergedWith(file));  // and it is killed before it has sent anything
      case 5:
        return Send(copy, file);  // and no answer comes
      default:
        Save(copy, file);
        // Both happen right after a save, so nothing that the replaced copy had won is missing
        // from the file. The backup may be old and may come from any of the three.
        if (Roll(4) == 0) backup = copy;
        else if (Roll(4) == 0) copy = backup;  // on a new phone, which takes the place of this one
    }
  }

  // To be called once, as it adds to `sum`. Of the six saves the first three bring everything into
  // the file, and the other three bring it back to each device.
  void ExpectAllOnce() {
    for (auto& [receipt, most] : bought) sum += most;
    int first = Roll(3);
    for (int i = 0; i < 6; ++i) Save(devices[(first + i) % 3], file);
    for (auto& copy : devices) {
      EXPECT_EQ(copy.boosterAmounts[GiftType::Coin], sum);
      EXPECT_EQ(copy.lastOpenedLevel, file.lastOpenedLevel);
    }
  }

 private:
  int Roll(int sides) { return int(dice() % unsigned(sides)); }
  void Win(PlayerDataClass& copy, int coins) { copy.boosterAmounts[GiftType::Coin] += coins, sum += coins; }
  // The store may bring a receipt to several devices, and a piggy bank can hold more on one of them.
  void Buy(PlayerDataClass& copy) {
    auto receipt = std::to_string(Roll(20));
    int amount = 1000 + Roll(50), more = amount;
    auto same = std::ranges::find(copy.paid, receipt, &PaidGoods::receipt);
    // The same receipt on this copy adds only the difference: after 1010, a 1030 gives 20 more and
    // a 1005 gives nothing.
    if (same == copy.paid.end()) copy.paid.push_back({receipt, GiftType::Coin, amount});
    else more = std::max(0, amount - same->amount), same->amount += more;
    copy.boosterAmounts[GiftType::Coin] += more;
    // Across the devices a receipt counts once, with its largest amount.
    bought[receipt] = std::max(bought[receipt], amount);
  }

  std::mt19937 dice;
  PlayerDataClass devices[3], file, backup;
  std::map<std::string, int> bought;
  int sum = 0;
};

// Each device is further in something. Whichever saves first, both end with the same.
TEST(MergedCopies, HaveWhateverIsFurtherOnEither) {
  TestWorld world;
  auto week = DateTime(2026, 12, 21, 0, 0, 0, DateTime::Kind::Utc),
       month = DateTime(2027, 1, 1, 0, 0, 0, DateTime::Kind::Utc);
  for (bool isPhoneFirst : {true, false}) {
    PlayerDataClass phone, tablet, file;
    phone.lastOpenedLevel = 30;
    phone.taken = {10, 11, {9, 9, {}}};
    phone.piggyData.ExpireTime = week, phone.battlePassData.ExpireTime = month;
    phone.piggyData.isDataFetch = phone.battlePassData.isDataFetch = true;
    for (auto* copy : {&phone, &tablet}) Save(*copy, file);

    phone.taken = {20, 11, {18, 9, {18}}};
    phone.levelStars[7] = 3, phone.piggyData.Level = 2, phone.battlePassData.Progress = 4;
    phone.battlePassData.UpdateClaimData(1, true, true);
    phone.endlessTreasureData = {3, "1798416000", 0};
    tablet.taken = {10, 21, {12, 9, {12}}};
    tablet.levelStars[8] = 2, tablet.piggyData.Progress = 500, tablet.battlePassData.Level = 1;
    tablet.battlePassData.UpdateClaimData(2, false, true);
    tablet.endlessTreasureData = {5, "1798416000", 0};
    auto &first = isPhoneFirst ? phone : tablet, &second = isPhoneFirst ? tablet : phone;
    // The first one needs a second save to get what the other has brought.
    for (auto* copy : {&first, &second, &first}) Save(*copy, file);
    for (auto* copy : {&phone, &tablet}) {
      EXPECT_EQ(
          ToJson(copy->taken),
          R"({"harvestedFromLevel":20,"chestClaimLevel":21,"wheels":{"LastClaim":18,"AllUpTo":9,"Levels":[12,18]}})");
      EXPECT_EQ(copy->TotalStars(), 5);
      // Level and progress go together: the phone's level 2 wins with its progress of 0, and the
      // tablet's 500 at level 0 is dropped.
      EXPECT_EQ(std::pair(copy->piggyData.Level, copy->piggyData.Progress), std::pair(2, 0));
      EXPECT_EQ(std::pair(copy->battlePassData.Level, copy->battlePassData.Progress), std::pair(1, 0));
      EXPECT_TRUE(copy->battlePassData.IsStageClaimed(1, true) && copy->battlePassData.IsStageClaimed(2, false));
      EXPECT_EQ(copy->endlessTreasureData.currentPackageId, 5);
    }
  }
}

TEST(MergedCopies, StopAtNothingIfTheSameCoinsWereSpentOnBoth) {
  TestWorld world;
  PlayerDataClass phone, tablet, file;
  auto coins = [&](PlayerDataClass& copy) {
    Save(copy, file);
    return copy.boosterAmounts[GiftType::Coin];
  };
  phone.lastOpenedLevel = 9;
  phone.boosterAmounts[GiftType::Coin] = 100;
  EXPECT_EQ(coins(phone), 100);
  EXPECT_EQ(coins(tablet), 100);
  phone.boosterAmounts[GiftType::Coin] = tablet.boosterAmounts[GiftType::Coin] = 20;
  EXPECT_EQ(coins(phone), 20);
  // Each device spent 80 of the same 100, which would leave -60. The coins stop at 0, and the 5
  // won afterwards count in full.
  EXPECT_EQ(coins(tablet), 0);
  tablet.boosterAmounts[GiftType::Coin] = 5;
  EXPECT_EQ(coins(tablet), 5);
  EXPECT_EQ(coins(phone), 5);
}

TEST(MergedCopies, HaveAllThatWasWonSpentAndBoughtOnce) {
  TestWorld world;
  for (unsigned seed = 0; seed < 300; ++seed) {
    SCOPED_TRACE(seed);
    ThreeDevices player(seed);
    for (int act = 0; act < 60; ++act) player.PlayOn();
    player.ExpectAllOnce();
    if (testing::Test::HasFailure()) return;
  }
}
