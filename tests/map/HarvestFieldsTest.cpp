/*
 * Checks that the harvest fields cover the levels from 1 on without gap or overlap, and that the
 * reminder names the right number of levels to the next harvest.
 */
#include "app/popups/NotificationSlots.h"
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "map/harvest/HarvestManager.h"

TEST(HarvestFields, FollowEachOtherWithoutAGap) {
  TestWorld world;
  int next = 1;
  for (auto& field : HarvestFields::All()) {
    EXPECT_EQ(field.LevelOfCrop(0), next);
    EXPECT_EQ(field.LevelOfCrop(field.CropCount - 1), field.LevelBoundary)
        << "the last plant comes with the last level";
    EXPECT_EQ(HarvestFields::Of(next), &field);
    next = field.LevelBoundary + 1;
  }
  EXPECT_EQ(HarvestFields::Of(next), nullptr);

  // A field counts once its last level is won: 9 won leaves 10 as the closest and none counted, 10
  // won moves on to 20 with one counted. After the last field the closest is -1.
  struct Case {
    int won, closest, count;
  } cases[] = {{0, 10, 0}, {9, 10, 0}, {10, 20, 1}, {19, 20, 1}, {next - 1, -1, int(HarvestFields::All().size())}};
  for (auto& c : cases) {
    EXPECT_EQ(HarvestFields::GetClosestHarvestLevel(c.won), c.closest) << c.won;
    EXPECT_EQ(HarvestFields::CountUpTo(c.won), c.count) << c.won;
  }
}

TEST(Harvest, IsRemindedOfAsItStands) {
  TestWorld world;
  world.Load(R"({ "LevelUnlockManager": { "defaultConfig": { "initialLevelCount": 70, "maximumLevelCount": 70 } } })");
  Entity listener;
  std::string reminders;
  NotificationSlots::RemindOfHarvest.Add(&listener, [&](int, int levels) { reminders += Format("{0} ", levels); });
  // With 12 won and nothing waiting, 20 - 12 = 8 levels remain. A waiting harvest gives 0, even at
  // 22 won, and -1 follows when all 70 released levels are won and harvested.
  for (auto [won, unharvested] : {std::pair{12, -1}, {20, 20}, {22, 20}, {70, 70}, {70, -1}}) {
    StaticPlayerPref::SetLastOpenedLevel(won);
    PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::lastAvailableHarvest, unharvested);
    HarvestManager::SendHarvestNotification();
  }
  EXPECT_EQ(reminders, "8 0 0 0 -1 ");
}
