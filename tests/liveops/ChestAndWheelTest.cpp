/*
 * Covers the chests and lucky wheels that stand on the map and the windows that hand out their
 * prizes. The map tests set three stored values (level won, level claimed, levels released) and
 * ask whether a chest or wheel is there. The window tests open the real popups, let time pass for
 * their animations and read the gifts or the coins. ChangeSources serves both, as it swaps the
 * prize lists while the game runs.
 */
#include "app/audio/AudioManager.h"
#include "app/popups/WindowManager.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "liveops/chests/LevelChest.h"
#include "liveops/chests/LevelChestMap.h"
#include "liveops/events/wheel/LuckyWheelMap.h"
#include "liveops/events/wheel/LuckyWheelPopup.h"
#include "liveops/events/wheel/TurnedWheels.h"
#include "map/LevelUnlockManager.h"

using Key = PlayerPrefsEnums;

static void ChangeSources(Function<void(ConceptSources&)> change) {
  // This is a copy, so nothing changes until TakeEconomy gets the whole economy back as JSON with
  // a higher version. The change goes to each entry of conceptSources, whichever of them is in
  // use.
  auto economy = EditorClassInitializer::Instance->Economy();
  for (auto& sources : economy.conceptSources) change(sources);
  ++economy.version;
  EditorClassInitializer::Instance->TakeEconomy(ToJson(economy));
}

// --- on the map
struct OnTheRoad : testing::Test {
  TestWorld world;
  // The last opened level counts as the level won. The claim key says whether the chest or the
  // wheel is meant.
  void Set(int won, Key claim, int claimed, int released) {
    StaticPlayerPref::SetLastOpenedLevel(won);
    PlayerPrefsManager::SetPrefValue(claim, claimed);
    LevelUnlockManager::Instance->SetUnlockedLevel(released);
  }
  OnTheRoad() {
    world.Load(
        R"({ "LevelUnlockManager": { "defaultConfig": { "initialLevelCount": 1, "maximumLevelCount": 400 } } })");
  }
};

TEST_F(OnTheRoad, AChestStandsUntilItIsClaimedOrPassed) {
  auto chest =
      world.Load<LevelChestMap>(R"({ "use": "liveops/chests/OnMap", "LevelChestMap": { "levelNumber": 33 } })");
  // The chest belongs to level 33. It stands with 32 won and 20 claimed, and goes once 33 is
  // claimed or won. The released count is no simple threshold: with 20 won it stands at 23 but not
  // at 24, and with 32 won at 34 but not at 33.
  struct Case {
    int won, claimed, released;
    bool isThere;
  } cases[] = {{5, 0, 70, true},    {32, 20, 70, true}, {32, 33, 70, false}, {33, 0, 70, false},
               {32, 20, 33, false}, {20, 0, 24, false}, {20, 0, 23, true},   {32, 0, 34, true}};
  for (auto& c : cases) {
    Set(c.won, Key::chestClaimLevel, c.claimed, c.released);
    EXPECT_EQ(chest->IsThere(), c.isThere) << c.won << " " << c.claimed << " " << c.released;
    // Only with 32 won is level 33 the next to play, so only then is this the next chest.
    EXPECT_EQ(LevelChestMap::NextChest() == chest, c.isThere && c.won == 32);
  }
  Set(32, Key::chestClaimLevel, 0, 70);
  ChangeSources([](auto& sources) { sources.chest.clear(); });
  EXPECT_FALSE(chest->IsThere()) << "it would cover its level for ever";
}

TEST_F(OnTheRoad, AWheelCanBeTurnedOnceItsLevelIsWon) {
  auto wheel =
      world.Load<LuckyWheelMap>(R"({ "use": "liveops/events/wheel/OnMap", "LuckyWheelMap": { "parentLevel": 36 } })");
  // The wheel of level 36 is due from 36 on and stays due at 40, as long as the claim is below it.
  // A claim of 36 or 56 ends that, and so does a map where 36 is the last released level.
  struct Case {
    int won, claimed, released;
    bool isDue;
  } cases[] = {{35, 0, 70, false},  {36, 28, 70, true},  {40, 28, 70, true},
               {36, 36, 70, false}, {60, 56, 70, false}, {36, 28, 36, false}};
  for (auto& c : cases) {
    Set(c.won, Key::luckyWheelClaimLevel, c.claimed, c.released);
    // ShowAll comes after the values are set, so that the wheel is judged by the new ones.
    LuckyWheelMap::ShowAll();
    EXPECT_EQ(wheel->IsDue(), c.isDue) << c.won << " " << c.claimed << " " << c.released;
  }
  Set(36, Key::luckyWheelClaimLevel, 0, 70);
  for (bool isMissing : {false, true}) {
    // One empty slice out of eight is enough to take the wheel off the map.
    if (isMissing) ChangeSources([](auto& sources) { sources.luckyWheel[3] = {}; });
    LuckyWheelMap::ShowAll();
    EXPECT_EQ(bool(LuckyWheelMap::GetWheelForLevel(36)), !isMissing) << "a slice has no prize";
  }
}

TEST(TurnedWheels, AreRememberedOneByOne) {
  TestWorld world;
  // One digit for each of the levels 16, 28, 36 and 46, with 1 for a turned wheel.
  auto turned = [] {
    std::string all;
    for (int level : {16, 28, 36, 46}) all += TurnedWheels::Has(level) ? '1' : '0';
    return all;
  };
  PlayerPrefsManager::SetPrefValue(Key::luckyWheelClaimLevel, 17);  // by an older version
  // An old claim says only how far the player had come, so a claim of 17 covers the wheel of 16
  // and none after it.
  EXPECT_EQ(turned(), "1000");
  StaticPlayerPref::SetLastOpenedLevel(47);
  TurnedWheels::Add(36);
  // Turning 36 must leave 28 open, so the record can't be just the highest level turned.
  EXPECT_EQ(turned(), "1010");
  StaticPlayerPref::SetLastOpenedLevel(48);
  TurnedWheels::Add(28);
  EXPECT_EQ(turned(), "1110");
}

// --- what they bring
struct PrizeWindows : testing::Test {
  TestWorld world;
  PrizeWindows() {
    Template("app/LastingRoot").Create();
    StaticPlayerPref::SetLastOpenedLevel(36);
    world.Play(1);
  }
  static int Coins() { return PlayerPrefsManager::GetPrefValue<int>(Key::coinTotal); }
  template <class T> Ref<T> Open(Ref<Object> window) {
    // Opening takes time, so a second passes before the window's component is handed out.
    WindowManager::Instance->OpenWindow(window, WindowOpenOrders::NormalPriority);
    world.Play(1);
    return window->Get<T>();
  }
};

// The slice that wins is compared with the one that stands highest, as the pin is at the top. An
// even wheel gives each of the 8 slices about 25 of 200 spins, so a lowest count of 8 leaves room
// for chance but not for a slice that is hardly drawn.
TEST_F(PrizeWindows, EachSliceOfTheWheelComesOftenAndIsTheOneUnderThePin) {
  auto popup = Open<LuckyWheelPopup>(WindowManager::Instance->luckyWheelPopup);
  auto wheel = popup->object->GetInChildren<TurningWheel>();
  auto height = [&](int slice) { return wheel->Slice(slice)->Child("Icon")->Position().y; };
  std::vector<int> wins(8);
  for (int i = 0; i < 200; ++i) {
    popup->Spin();
    // The wheel has to stand still before heights are compared.
    world.Play(4.2f);
    auto given = FromJson<std::vector<int>>(world.Read("LuckyWheelPopup.GivenGifts"));
    ASSERT_EQ(given.size(), 1u);
    for (int slice = 0; slice < 8; ++slice) ASSERT_LE(height(slice), height(given[0]) + 0.01f);
    ++wins[std::size_t(given[0])];
    // The popup forgets its spin and is switched off and on again, so that the same window can be
    // spun anew.
    popup->ForgetSpins();
    popup->object->SetActive(false);
    popup->object->SetActive(true);
  }
  EXPECT_GE(std::ranges::min(wins), 8);
}

TEST_F(PrizeWindows, NoAnimalIsHeardWhileTheWheelTurns) {
  auto& audio = *AudioManager::Instance;
  // Looks at each animal sound in each of 180 frames, as a sound may be short and start at any
  // time.
  auto listen = [&] {
    bool isAnyHeard = false;
    for (int frame = 0; frame < 180; ++frame, world.Frames())
      for (auto& animal : AllOf<AnimalAudioNames>())
        isAnyHeard = isAnyHeard || audio.IsPlaying(AnimalAudioNames(animal.value));
    return isAnyHeard;
  };
  auto popup = Open<LuckyWheelPopup>(WindowManager::Instance->luckyWheelPopup);
  audio.MapAnimalSound2(1, 2);
  // The sound must be heard before the spin, or the silence after it would prove nothing.
  EXPECT_TRUE(listen());
  popup->Spin();
  EXPECT_FALSE(listen());
}

TEST_F(PrizeWindows, AWheelOfAnOlderLevelLeavesThatOfTheNewest) {
  auto& windows = *WindowManager::Instance;
  // With 28 the popup is told to stand for that level. With 0 it keeps the level it opened with,
  // which is the newest, 36. The order matters, as the first pass must leave 36 unturned.
  for (int older : {28, 0}) {
    auto wheel = Open<LuckyWheelPopup>(windows.luckyWheelPopup);
    if (older) wheel->Level = older;
    wheel->Spin();
    world.Play(5);
    wheel->ClaimReward();
    world.Play(8);
    ASSERT_FALSE(windows.IsOpen(wheel->object));
    EXPECT_TRUE(TurnedWheels::Has(28));
    EXPECT_EQ(TurnedWheels::Has(36), !older);
  }
}

TEST_F(PrizeWindows, AnythingOfItsListCanBeInAChest) {
  // The list has two awards, coins and unlimited life, and a chest gives one of them. Of 40 chests
  // about 20 should bring each, so more than 8 is a mild demand.
  ChangeSources([&](auto& sources) {
    sources.chest.assign(2, Award());
    sources.chest[0].coin = 50;
    sources.chest[1].unlimitedLife = 30;
  });
  auto chest = Open<LevelChest>(WindowManager::Instance->levelChest);
  std::map<GiftType, int> found;
  for (int i = 0; i < 40; ++i) {
    world.Play(1);
    chest->SetIsLevelChestOpenPressed();
    ++found[FromJson<std::vector<GiftAmount>>(world.Read("LevelChest.InOutGifts")).at(0).type];
    chest->ForgetRewards();
    chest->object->SetActive(false);
    chest->object->SetActive(true);
  }
  EXPECT_GT(found[GiftType::Coin], 8);
  EXPECT_GT(found[GiftType::UnlimitedLife], 8);
}

TEST_F(PrizeWindows, PayOnceWhenAnotherWindowHidesThem) {
  Award coins;
  coins.coin = 50;
  // All slices and the only chest award are 50 coins, so the sum doesn't depend on where the wheel
  // stops.
  ChangeSources([&](auto& sources) { sources.luckyWheel.assign(8, coins), sources.chest.assign(1, coins); });
  auto& windows = *WindowManager::Instance;
  // Another window lies on top for 8 seconds and is then closed, which interrupts whatever the
  // prize window was doing.
  auto hide = [&] {
    windows.OpenWindow(windows.purchaseNoInternet, WindowOpenOrders::TopPriority);
    world.Play(8);
    windows.CloseWindow(windows.purchaseNoInternet);
    world.Play(2);
  };
  auto wheel = Open<LuckyWheelPopup>(windows.luckyWheelPopup);
  wheel->Spin();
  world.Play(1);
  hide();
  world.Play(5);
  wheel->ClaimReward();
  wheel->ClaimReward();
  // The claim is stored at the press and not when the coins arrive, so a window hidden right after
  // it can't be claimed again.
  EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(Key::luckyWheelClaimLevel), 36);
  hide();
  world.Play(3);
  EXPECT_FALSE(windows.IsOpen(wheel->object));
  // One award, although the button was pressed twice and the window was hidden twice.
  EXPECT_EQ(Coins(), 50);

  auto chest = Open<LevelChest>(windows.levelChest);
  world.Play(1);
  chest->SetIsLevelChestOpenPressed();
  hide();
  world.Play(1);
  // The chest was hidden while opening, so the player may press once more, and that must not draw
  // a second gift.
  chest->SetIsLevelChestOpenPressed();
  world.Play(1);
  chest->SetIsLevelChestClaimPressed();
  chest->SetIsLevelChestClaimPressed();
  // The chest belongs to the level after the last one won, 36 + 1.
  EXPECT_EQ(PlayerPrefsManager::GetPrefValue<int>(Key::chestClaimLevel), 37);
  hide();
  world.Play(3);
  EXPECT_FALSE(windows.IsOpen(chest->object));
  // 50 from the wheel and 50 from the chest.
  EXPECT_EQ(Coins(), 100);
}
