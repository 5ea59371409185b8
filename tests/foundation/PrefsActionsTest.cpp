/*
 * Changes stored preferences and checks which actions the rest of the game is told of. A listener
 * component subscribes to the actions when it awakes and writes what it hears into one string,
 * which the tests read and empty after each step. Because the string keeps the order of calls, an
 * expectation covers what was told, in which order, and that nothing else was. The later tests
 * hold back the coin display and move the device clock.
 */
#include "engine/Storage.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"

using Key = PlayerPrefsEnums;
using Actions = PlayerPrefsActions;

struct PrefsActions : testing::Test {
  // The screens and managers that take part; what they are told ends with the test.
  struct Listener : Component {
    std::string heard;
    // These answer the two questions the actions ask back. Storing 40 or 30 as the harvested level
    // is told below, while 39 is not.
    int latestLevel = 40, highestHarvestLevel = 30;
    void OnAwake() override {
      Actions::ShowCoins.Add(this, [this](int coins) { Hear("coins", coins); });
      Actions::ShowHarvestButton.Add(this, [this](bool isShown) { Hear("harvest button", isShown); });
      Actions::LastOpenedLevelChanged.Add(this, [this](int level) { Hear("level", level); });
      Actions::SwitchSound.Add(this,
                               [this](bool music, bool sound) { Hear("sound", Format("{0} {1}", music, sound)); });
      Actions::BoosterAmountsChanged.Add(this, [this] { Hear("boosters", ""); });
      Actions::NewestLevelHarvested.Add(this, [this] { Hear("harvested", ""); });
      Actions::HalfTimeFastForwardAvailable.Add(this, [this](bool isAvailable) { Hear("forward", isAvailable); });
      Actions::LatestAvailableLevel.Add(this, [this] { return latestLevel; });
      Actions::HighestHarvestLevel.Add(this, [this] { return highestHarvestLevel; });
    }
    // An entry reads "coins 25;". An action without a value leaves the space before the semicolon,
    // as in "boosters ;".
    void Hear(const char* what, const Printed& value) { heard += Format("{0} {1};", what, value.text); }
  };
  std::string Heard() { return std::exchange(listener->heard, ""); }
  // The result also holds anything heard earlier and not yet taken, so leftovers have to be
  // emptied with Heard() first.
  template <class T> std::string After(Key key, T value) {
    PlayerPrefsManager::SetPrefValue(key, value);
    return Heard();
  }

  TestWorld world;
  Ref<Listener> listener = Object::Create("Listener")->Add<Listener>();
};
DESCRIBE(PrefsActions::Listener)

TEST_F(PrefsActions, FollowStoredValues) {
  Storage::Set("harvestTutorialLevel", 10);
  // The tutorial level itself counts: with 10 stored, level 9 hides the harvest button and level
  // 10 shows it.
  EXPECT_EQ(After(Key::lastOpenedLevel, 9), "harvest button False;level 9;");
  EXPECT_EQ(After(Key::lastOpenedLevel, 10), "harvest button True;level 10;");
  EXPECT_EQ(After(Key::inGameSoundStatus, 1), "sound True True;");
  EXPECT_EQ(After(Key::musicStatus, 0), "sound False True;");
  EXPECT_EQ(After(Key::musicStatus, true), "sound True True;") << "a truth value does as well";
  EXPECT_EQ(After(Key::rakeAmount, 2), "boosters ;");
  EXPECT_EQ(After(Key::rocketAmount, 2), "");
  EXPECT_EQ(After(Key::coinTotal, 25), "coins 25;");
  EXPECT_EQ(After(Key::harvestedFromLevel, 39), "");
  EXPECT_EQ(After(Key::harvestedFromLevel, 40), "harvested ;");
  EXPECT_EQ(After(Key::harvestedFromLevel, 30), "harvested ;");
  {
    Actions::BypassSetActionsScope bypass;
    EXPECT_EQ(After(Key::lastOpenedLevel, 11), "");
  }
  // The same 11 is told now, so an action doesn't depend on the value differing from the one set
  // before.
  EXPECT_EQ(After(Key::lastOpenedLevel, 11), "harvest button True;level 11;");
}

TEST_F(PrefsActions, CoinsAreShownWhenTheyHaveLanded) {
  Storage::Set("coinTotal", 100);
  auto& actions = *Actions::Instance;
  EXPECT_EQ(actions.LockAutoCoinUpdateAndGetFinalCoinAmount(25), 125);
  EXPECT_EQ(Heard(), "");
  {
    Actions::OverrideCoinAutoUpdateScope outer(true);
    EXPECT_EQ(Heard(), "coins 125;");
    // The scopes nest: the outer one switched the updates on and showed the total, the inner one
    // switches them off, so 130 is stored silently. They end in reverse order, which brings back
    // the locked state from before both.
    Actions::OverrideCoinAutoUpdateScope inner(false);
    EXPECT_EQ(After(Key::coinTotal, 130), "");
  }
  EXPECT_FALSE(actions.CoinTextAutoUpdate()) << "as it was before";
  // Drops whatever the end of the scopes caused, so that the next check sees the unlocking alone.
  Heard();
  actions.UnlockAutoCoinUpdate();
  EXPECT_EQ(Heard(), "coins 130;");
  EXPECT_EQ(After(Key::coinTotal, 131), "coins 131;");
}

TEST_F(PrefsActions, HarvestBoostsAddUp) {
  const DateTime noon(2026, 3, 1, 12, 0, 0, DateTime::Kind::Utc);
  DeviceClock::Set(noon);
  PlayerPrefsManager::AddValueToPrefValue(Key::harvestBoostStartTime, 3);
  EXPECT_EQ(Heard(), "forward True;");
  EXPECT_EQ(StaticPlayerPref::HarvestBoostDateTime(), noon + TimeSpan::Hours(3));
  DeviceClock::Advance(TimeSpan::Hours(1));
  // The new hours go on top of the running end, not on the present time: 12:00 + 3 + 2 gives
  // 17:00, although it is 13:00 now.
  PlayerPrefsManager::AddValueToPrefValue(Key::harvestBoostStartTime, 2);
  EXPECT_EQ(Heard(), "forward False;");
  EXPECT_EQ(StaticPlayerPref::HarvestBoostDateTime(), noon + TimeSpan::Hours(5));
  DeviceClock::Advance(TimeSpan::Days(-365));
  EXPECT_EQ(StaticPlayerPref::HarvestBoostDateTime(), DeviceClock::UtcNow()) << "over: the clock was ahead";
  // The default of -1 tells a stored 0 from a missing value.
  EXPECT_EQ(Storage::Get("harvestBoostStartTime", -1), 0);
}
