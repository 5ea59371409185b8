/*
 * Checks how typed preferences are written to storage, read back, converted and announced. The
 * fixture listens to the action that follows each write and notes key, suffix, value and stored
 * type, so a test can compare the announcement with what storage really holds. The first tests use
 * the general access by key, the later ones the named accessors with their defaults and special
 * rules. Tests about dates set the clock themselves, since their results depend on the present
 * moment and the time zone.
 */
#include "engine/Storage.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"

using Key = PlayerPrefsEnums;
using Prefs = PlayerPrefsManager;

struct PlayerPrefs : testing::Test {
  PlayerPrefs() {
    // This connection has no owner that would end it, and its function uses the fixture. The
    // destructor therefore has to remove it, or the next write after the test would call into a
    // destroyed object.
    connection = Prefs::PlayerPrefsSetActions.Always(
        [this](Key key, std::string value, std::string suffix, PlayerPrefsEntryType type) {
          heard += Format("{0}{1}={2} {3};", key, suffix, value, type);
        });
  }
  ~PlayerPrefs() override { Prefs::PlayerPrefsSetActions.Remove(connection); }
  std::string Heard() { return std::exchange(heard, ""); }

  TestWorld world;
  Connection connection;
  std::string heard;
};

// Rows are matched to keys by position alone, so a key inserted in the enum needs its row at the
// same place in the JSON file.
TEST_F(PlayerPrefs, SchemaHasTheRowOfEachKeyAtItsNumber) {
  auto schema = FromJson<PlayerPrefsEntries>(ReadContent("foundation/PlayerPrefsEditJson.json"));
  auto& keys = AllOf<Key>();
  // Has to be an ASSERT: the loop below indexes the list by the number of keys and would run past
  // the end of a shorter one.
  ASSERT_EQ(schema.EntryList.size(), keys.size());
  for (std::size_t i = 0; i < keys.size(); ++i) EXPECT_EQ(schema.EntryList[i].EntryName, keys[i].name);
}

TEST_F(PlayerPrefs, ReadingStoresNothing) {
  EXPECT_EQ(Prefs::GetPrefValue<int>(Key::coinTotal, 7), 7);
  int coins = 8;
  // A failed try leaves the variable as it was, so the caller's 8 survives.
  EXPECT_FALSE(Prefs::TryGetPrefValue(Key::coinTotal, coins));
  EXPECT_EQ(coins, 8);
  EXPECT_FALSE(Prefs::HasPrefValue(Key::coinTotal));
  EXPECT_EQ(Heard(), "");
  // Unlike the plain reads above, this one stores its default. The truth value is kept as the
  // integer 1 but announced as "True".
  EXPECT_TRUE(Prefs::GetOrSetPrefValue(Key::vibrationStatus, true));
  EXPECT_EQ(Storage::Get("vibrationStatus", 0), 1);
  EXPECT_EQ(Heard(), "vibrationStatus=True Int;");
}

TEST_F(PlayerPrefs, AddsToWhatIsThere) {
  Prefs::AddValueToPrefValue(Key::coinTotal, 25);
  Prefs::AddValueToPrefValue(Key::coinTotal, 5);
  EXPECT_EQ(Heard(), "coinTotal=25 Int;coinTotal=30 Int;");
  // The suffix is joined to the key's name, which gives each level an entry of its own:
  // "levelTutorial_" and "3" become "levelTutorial_3".
  Prefs::AddValueToPrefValue(Key::levelTutorial_, 1, "3");
  EXPECT_EQ(Heard(), "levelTutorial_3=1 Int;");
  EXPECT_EQ(Storage::Get("levelTutorial_3", 0), 1);
  // Adding to a text appends to it, so the separator has to come with the value.
  Prefs::AddValueToPrefValue<std::string>(Key::ClaimedBattlePassStages, "1,");
  Prefs::AddValueToPrefValue<std::string>(Key::ClaimedBattlePassStages, "2");
  EXPECT_EQ(Storage::Get("ClaimedBattlePassStages", ""), std::string("1,2"));
  Prefs::SetPrefOnlyPrefValue(Key::coinTotal, std::numeric_limits<int>::max() - 1);
  Heard();
  // The sum stops at the largest int instead of wrapping round to a negative number.
  Prefs::AddValueToPrefValue(Key::coinTotal, 25);
  EXPECT_EQ(Heard(), "coinTotal=2147483647 Int;") << "the rich don't fall into debt";
}

TEST_F(PlayerPrefs, ConvertsBetweenStoredAndAskedType) {
  Prefs::SetPrefValue(Key::orthographicSize, 2.5f);
  // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
  EXPECT_EQ(Prefs::GetPrefValue<int>(Key::orthographicSize), 2);
  Prefs::SetPrefValue(Key::orthographicSize, 3.5f);
  EXPECT_EQ(Prefs::GetPrefValue<int>(Key::orthographicSize), 4);
  EXPECT_TRUE(Prefs::GetPrefValue<bool>(Key::orthographicSize));
  // Too large for a 32-bit int, which is why this key holds its number as text and why asking for
  // it as an int throws further down.
  const std::int64_t end = 17'000'000'000;
  Prefs::SetPrefValue(Key::LifeSpendTime, end);
  EXPECT_EQ(Storage::Get("LifeSpendTime", ""), std::string("17000000000"));
  EXPECT_EQ(Prefs::GetPrefValue<std::int64_t>(Key::LifeSpendTime), end);
  Prefs::SetPrefValue(Key::NewDailyEventType, false);
  EXPECT_EQ(Storage::Get("NewDailyEventType", ""), std::string("False"));
  // The default is the opposite of what was stored, so the check fails if the text "False" isn't
  // understood.
  EXPECT_FALSE(Prefs::GetPrefValue<bool>(Key::NewDailyEventType, true));

  Prefs::SetPrefOnlyPrefValue(Key::coinTotal, 3);
  Heard();
  EXPECT_ANY_THROW(Prefs::SetPrefValue(Key::coinTotal, end));
  EXPECT_ANY_THROW(Prefs::SetPrefValue<std::string>(Key::coinTotal, "3 coins"));
  EXPECT_ANY_THROW(Prefs::GetPrefValue<int>(Key::LifeSpendTime));
  EXPECT_EQ(Prefs::GetPrefValue<int>(Key::coinTotal), 3);
  EXPECT_EQ(Heard(), "") << "nothing was written";
}

TEST_F(PlayerPrefs, NamedValuesHaveDefaults) {
  EXPECT_EQ(StaticPlayerPref::LastOpenedLevel(), 0);
  EXPECT_EQ(StaticPlayerPref::LastOpenedLevel_DefaultOne(), 1);
  EXPECT_EQ(StaticPlayerPref::CurrentLevel(), 1);
  EXPECT_EQ(StaticPlayerPref::OpenLevelRevisionNumber(), -2);
  EXPECT_EQ(StaticPlayerPref::TargetFrameRate(), 60);
  EXPECT_EQ(StaticGameVariables::PiggyOpeningLevel(), 29);
  EXPECT_TRUE(StaticPlayerPref::IsMusicOn());
  // None of the reads above may leave its default behind in storage.
  EXPECT_EQ(Storage::Keys(), std::vector<std::string>{});

  StaticPlayerPref::SetIsMusicOn(false);
  EXPECT_EQ(Heard(), "musicStatus=0 Int;");
  // The same -1 means yes for one key and no for the other: any comparison shared by both
  // accessors would break one of them.
  Storage::Set("removeAds", -1);
  Storage::Set("isRemoveAdsShown", -1);
  EXPECT_TRUE(StaticPlayerPref::RemoveAdsActive());
  EXPECT_FALSE(StaticPlayerPref::IsRemoveAdsShown());
  StaticPlayerPref::SetHasChangedNameOnce(true);
  // Setting it back to false has no effect; the name counts as changed from the first time on.
  StaticPlayerPref::SetHasChangedNameOnce(false);
  EXPECT_TRUE(StaticPlayerPref::HasChangedNameOnce());
}

TEST_F(PlayerPrefs, TheChampionsLeagueHasItsOwnLevel) {
  StaticPlayerPref::SetCurrentLevel(7);
  std::optional<int> championLevel;
  Entity league;
  // An empty optional means that no league is running, and the ordinary level is used instead.
  StaticPlayerPref::RunningChampionLevel.Add(&league, [&] { return championLevel; });
  EXPECT_EQ(StaticPlayerPref::ChampionLevelOrCurrentLevel(), 7);
  championLevel = 3;
  EXPECT_EQ(StaticPlayerPref::ChampionLevelOrCurrentLevel(), 3);
}

TEST_F(PlayerPrefs, MomentsAreReadInEveryFormThatWasEverStored) {
  const auto now = DateTime(2026, 3, 1, 12, 0, 0, DateTime::Kind::Utc);
  DefaultDateTimeNowProvider::Instance->SetMockUtcNow(now);
  const struct {
    const char *stored, *moment;
  } cases[] = {{"1700000000", "2023-11-14T22:13:20Z"},
               {"05/03/2024 09:07:03", "2024-03-05T09:07:03Z"},
               {"", "2026-03-01T12:00:00Z"},
               {"soon", "2026-03-01T12:00:00Z"}};
  for (auto& c : cases) {
    Storage::Set("harvestBoostDateTime", c.stored);
    Storage::Set("exitDateTime", c.stored);
    EXPECT_EQ(StaticPlayerPref::HarvestBoostDateTime().ToText(), c.moment) << c.stored;
    EXPECT_EQ(StaticPlayerPref::ExitDateTime().ToText(), c.moment) << c.stored;
  }
  StaticPlayerPref::SetExitDateTime(now);
  // Whatever form was read, writing uses Unix seconds.
  EXPECT_EQ(Storage::Get("exitDateTime", ""), std::to_string(now.UnixSeconds()));
}

TEST_F(PlayerPrefs, WhatWasNeverUsedWasUsedYesterday) {
  DeviceClock::SetZone(TimeSpan::Hours(3));
  // At 22:00 UTC, three hours ahead makes it 01:00 on the 2nd. Yesterday is thus the 1st, which a
  // calculation in UTC would miss by a day.
  DeviceClock::Set(DateTime(2026, 3, 1, 22, 0, 0, DateTime::Kind::Utc));  // already the 2nd here
  EXPECT_EQ(StaticPlayerPref::PlayOnRewardedUseDate(), DateTime(2026, 3, 1));
  EXPECT_EQ(StaticPlayerPref::RewardedVideoDay(), DateTime(2026, 3, 1));
  StaticPlayerPref::SetPlayOnRewardedUseDate(DeviceClock::Now());
  StaticPlayerPref::SetRewardedVideoDay(DeviceClock::Now());
  EXPECT_EQ(Storage::Get("PlayOnRewardedUseDate", "") + Storage::Get("RewardedVideoDay", ""), "2026-03-022026-03-02");
  EXPECT_EQ(StaticPlayerPref::PlayOnRewardedUseDate(), DateTime(2026, 3, 2));
  // An entry in Unix seconds is understood too; this one is midnight UTC at the start of 2 March
  // 2026.
  Storage::Set("RewardedVideoDay", "1772409600");
  EXPECT_EQ(StaticPlayerPref::RewardedVideoDay(), DateTime(2026, 3, 2));
}
