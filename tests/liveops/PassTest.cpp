/*
 * Checks the monthly pass from the first acorn to the settling of an ended season. Wins bring
 * acorns, acorns open stages, and an open stage can be claimed on its free side and, once the pass
 * is bought, on its paid side too. CheckSeason() closes a season whose month is over, but relies
 * on the network's time, so the tests set the device's clock and then make that time known.
 * Restarts in between show what has been stored.
 */
#include "../foundation/NetworkTime.h"
#include "app/goods/Goods.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "liveops/events/LifeController.h"
#include "liveops/pass/BattlePassManager.h"
#include "store/purchase/PurchaserManager.h"

using Key = PlayerPrefsEnums;

struct Pass : testing::Test {
  TestWorld world;
  Pass() {
    DeviceClock::Set(DateTime::FromText("2026-12-18T12:00:00Z"));
    // Must come before CheckSeason(), which would not settle a season without the network's time.
    // The tutorial is marked as shown because a season that the player never opened ends without
    // owing anything.
    KnowNetworkTime(world);
    PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 17);
    Get().CheckSeason();
    Get().SetTutorialShown();
  }
  static BattlePassManager& Get() { return *BattlePassManager::Instance; }
  // Keeps the order of a real win: the acorn is counted while the level still is the last one
  // opened, then the level goes up, and then full acorns open the stage.
  static void Win(int levels) {
    for (; levels > 0; --levels) {
      Get().IncreaseProgress(1);
      PlayerPrefsManager::AddValueToPrefValue(Key::lastOpenedLevel, 1);
      Get().CheckForStageComplete();
    }
  }
  static void BuyPass(const char* number) {
    Bought(ProductFamily::SeasonPass).Raise({"tumbix_801_battlepass", number});
  }
  static int Coins() { return Goods::AmountOwed(GiftType::Coin); }
  static std::string End() { return PlayerPrefsManager::GetPrefValue<std::string>(Key::BattlePassExpireTimeStamp); }
};

TEST_F(Pass, EachFirstWinBringsAnAcornFromItsLevelOn) {
  PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 15);
  Get().IncreaseProgress(1);
  EXPECT_EQ(Get().CurrentKeyAmount(), 0);
  PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 16);
  Get().IncreaseProgress(1);
  world.Restart();
  EXPECT_EQ(Get().CurrentKeyAmount(), 1) << "it is stored with the level";
  // The first stage takes two acorns. One is there, so of these five only one finds room: the
  // amount becomes 2 and the increase 1.
  Get().IncreaseProgress(5);
  EXPECT_EQ(Get().CurrentKeyAmount(), 2) << "none for the stage after it";
  EXPECT_EQ(Get().IncreasedKeyAmount(), 1);
  // The first lesson fills and opens the first stage. The second changes nothing, or repeating the
  // tutorial would give away stages.
  for (int lessons = 0; lessons < 2; ++lessons) Get().SetBattlePassDataForTutorial();
  EXPECT_EQ(Get().LastOpenedStageLevel(), 1) << "only the first one is a present";
}

TEST_F(Pass, LeadsToItsChestInFiftyLevels) {
  PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 16);
  // The 49th win leaves 18 stages open. The 50th opens the 19th and the chest behind it at once,
  // which makes 20; counted from 0 the chest is number 19.
  Win(49);
  EXPECT_EQ(Get().LastOpenedStageLevel(), 18);
  Win(1);
  EXPECT_EQ(Get().LastOpenedStageLevel(), 20);
  // The second argument chooses the side: true is the free one, false the one that needs the
  // bought pass.
  EXPECT_FALSE(Get().CanClaim(19, true) || Get().CanClaim(19, false)) << "the chest is for who has bought the pass";
  BuyPass("1");
  EXPECT_TRUE(Get().CanClaim(19, false));
  EXPECT_TRUE(Get().IsStageClaimed(0, false)) << "that is the pass itself";
}

TEST_F(Pass, PaysEachClaimOnce) {
  // A claim returns a text that Goods::Owed() can turn into gifts. An empty one means that nothing
  // was paid.
  EXPECT_EQ(Get().ClaimReward(0, true), "") << "not open yet";
  Win(2);
  EXPECT_EQ(Goods::Owed(Get().ClaimReward(0, true)), (std::vector<GiftAmount>{{GiftType::Coin, 30}}));
  EXPECT_EQ(Get().ClaimReward(0, true), "");
  world.Restart();
  EXPECT_EQ(Get().ClaimReward(0, true), "");
  // Another band has other rewards, but the marks of what was claimed belong to the stage and not
  // to the gift, so they still hold.
  PlayerPrefsManager::SetPrefValue(Key::lastOpenedLevel, 60);
  EXPECT_EQ(Get().ClaimReward(0, true), "") << "in another band of levels";
  EXPECT_EQ(Coins(), 30);
  EXPECT_FALSE(Get().HasAnyUnclaimedGift());
}

TEST_F(Pass, EndsWithTheMonthAndOwesWhatWasLeft) {
  BuyPass("1");
  Win(4);
  Get().ClaimReward(0, true);
  Get().ClaimReward(1, true);
  auto end = End();
  EXPECT_EQ(end, std::to_string(DateTime::FromText("2027-01-01T00:00:00Z").UnixSeconds()));
  // The end itself no longer belongs to the season: at this very second no time remains.
  DeviceClock::Set(DateTime::FromText("2027-01-01T00:00:00Z"));
  EXPECT_EQ(Get().RemainingTime(), TimeSpan());
  Get().SetTutorialShown();
  EXPECT_EQ(End(), end) << "to store something gives the old season no other month";

  // A restart forgets the network's time. The device's clock alone could be wrong, so the old
  // season and its bought pass stay until that time is known again.
  world.Restart();
  Get().CheckSeason();
  EXPECT_TRUE(Get().IsPaidBattlePassBought()) << "that needs the network's time";
  KnowNetworkTime(world);
  Get().CheckSeason();
  // The second call finds the new season already running, and must neither owe the old rewards
  // again nor lose them. The 30 coins claimed before and the 100 left over make 130.
  Get().CheckSeason();
  EXPECT_EQ(Goods::Owed(Get().PreviousRewards()), (std::vector<GiftAmount>{{GiftType::Coin, 100}}));
  EXPECT_EQ(Coins(), 130);
  EXPECT_EQ(Get().LastOpenedStageLevel(), 0);
  EXPECT_FALSE(Get().IsPaidBattlePassBought());
  EXPECT_EQ(End(), std::to_string(DateTime::FromText("2027-02-01T00:00:00Z").UnixSeconds()));
  Win(2);
  EXPECT_TRUE(Get().CanClaim(0, true)) << "again, in the new season";
}

TEST_F(Pass, EndsSilentlyForWhoHasNeverOpenedIt) {
  Get().FreshStart();
  Win(2);
  DeviceClock::Set(DateTime::FromText("2027-01-01T00:00:00Z"));
  Get().CheckSeason();
  EXPECT_EQ(Get().PreviousRewards(), "");
}

TEST_F(Pass, OwesAlsoWhatItsLastAcornsHaveOpened) {
  Get().SetLastOpenedLevel(3);
  Get().SetKeyProgress(2);
  DeviceClock::Set(DateTime::FromText("2027-01-01T00:00:00Z"));
  // No CheckSeason() comes before this: the win itself closes the old season. Its two acorns still
  // open their stage and count for the rewards, and only then does the new acorn go to the new
  // season.
  Get().IncreaseProgress(1);
  EXPECT_EQ(Get().CurrentKeyAmount(), 1) << "the first of the new season";
  EXPECT_EQ(Goods::Owed(Get().PreviousRewards()),
            (std::vector<GiftAmount>{{GiftType::Coin, 70}, {GiftType::Rocket, 1}, {GiftType::UnlimitedLife, 15}}));
}

TEST_F(Pass, IsThereOnlyIfTheServerSaysTrue) {
  EXPECT_TRUE(Get().IsAvailable()) << "before it was asked";
  // Blanks and case don't matter, but any word other than true switches the pass off. The true
  // case comes last, so its one acorn is the first to be counted.
  for (auto& [text, isThere] : {std::pair{"yes", false}, {"False", false}, {" TRUE ", true}}) {
    world.Restart();
    world.Call(Format("LocalRemoteConfig.Change IsBattlePassAvailable '{0}'", text));
    world.Load(R"({ "FireEventAndRemoteManager": {} })");
    world.Play(3);
    EXPECT_EQ(Get().IsAvailable(), isThere) << text;
    Get().IncreaseProgress(1);
    EXPECT_EQ(Get().CurrentKeyAmount(), int(isThere)) << text;
  }
}

TEST_F(Pass, IsBoughtForTheSeasonThatRunsWhenItsReceiptComes) {
  EXPECT_EQ(Get().Price(), "") << "nobody knows it before the store can be reached";
  DeviceClock::Set(DateTime::FromText("2027-01-03T00:00:00Z"));
  Receipt receipt{"tumbix_801_battlepass", "late"};
  // The receipt arrives before anything has closed the December season. The purchase must go to
  // January, or the CheckSeason() below would take it away at once.
  BuyPass("late");
  EXPECT_TRUE(receipt.IsTaken());
  Get().CheckSeason();
  EXPECT_TRUE(Get().IsPaidBattlePassBought());
  EXPECT_FALSE(Get().BarCondition());
  int asked = 0;
  PurchaserManager::BuyPressed.Add(&Get(), [&](std::string) { ++asked; });
  Get().BattlePassBuy();
  EXPECT_EQ(asked, 0) << "not twice";
}

TEST_F(Pass, ComesBackFromTheCloud) {
  // Five acorns open two stages of two and leave one over. The claims travel with the data, so
  // stage 0 can't be paid a second time after the restore.
  Win(5);
  Get().ClaimReward(0, true);
  auto kept = Get().PlayerDataCopy();
  Get().FreshStart();
  Get().SavePlayerData(kept);
  world.Restart();
  EXPECT_EQ(Get().LastOpenedStageLevel(), 2);
  EXPECT_EQ(Get().CurrentKeyAmount(), 1);
  EXPECT_EQ(Get().ClaimReward(0, true), "");
}

TEST_F(Pass, IsPaidForAsLongAsItsMonthLastsByTheNetworksTime) {
  world.Restart();
  DeviceClock::Set(DateTime::FromText("2026-10-18T12:00:00Z"));  // which is wrong, but nobody knows yet
  // The season starts on the wrong clock, with an end at the close of October. When the true time
  // comes, the bought season gets the end of the true month instead of counting as long over.
  Get().FreshStart();
  BuyPass("1");
  DeviceClock::Set(DateTime::FromText("2026-12-18T12:00:00Z"));
  KnowNetworkTime(world);
  Get().CheckSeason();
  EXPECT_TRUE(Get().IsPaidBattlePassBought());
  DeviceClock::Set(DateTime::FromText("2027-01-01T00:00:00Z"));
  Get().CheckSeason();
  EXPECT_FALSE(Get().IsPaidBattlePassBought());
}

TEST_F(Pass, IsThereWithAllItsLivesAfterARestart) {
  LifeController::Instance->TrySpendLife();
  BuyPass("1");
  world.Restart();
  EXPECT_EQ(LifeController::Instance->MaxLife, 8);
  EXPECT_EQ(LifeController::Instance->Life, 8);
}

TEST_F(Pass, BringsEightLivesThatStayAfterIt) {
  auto& lives = *LifeController::Instance;
  BuyPass("1");
  EXPECT_EQ(lives.LifeAmount(), 8);
  // Three lives spent from eight leave five, the usual limit. The bank may still fill up to eight,
  // as the limit of the pass applies to it.
  for (int spent = 0; spent < 3; ++spent) lives.TrySpendLife();
  lives.AddLifeToBank(3);
  lives.TransferLivesFromBank();
  EXPECT_EQ(lives.LifeAmount(), 8) << "also those of the bank";
  DeviceClock::Set(DateTime::FromText("2027-01-01T00:00:00Z"));
  Get().CheckSeason();
  // With the season over the limit is five again. Having more than that is allowed: the added life
  // has no effect, but it doesn't cut the eight down either.
  lives.AddLife(1);
  EXPECT_EQ(lives.LifeAmount(), 8);
  EXPECT_EQ(lives.MaxLife, 5);
  EXPECT_FALSE(lives.CanOpenLifeShop());
}
