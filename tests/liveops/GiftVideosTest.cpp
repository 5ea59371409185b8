/*
 * Checks how many rewarded videos a player has left, when the count starts again, and which gift a
 * video can bring. Tests change their own copy of the economy and hand it over, move a mocked
 * network time by hours, and then ask the manager for its count. Drawing picks the gift and paying
 * uses up the video, so time can be changed between the two. A restart must be followed by
 * Start(), which loads the managers again.
 */
#include "analytics/LevelAnalytics.h"
#include "app/goods/Goods.h"
#include "engine/Test.h"
#include "engine/Time.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/time/DateTimeManager.h"
#include "liveops/gifts/RewardedVideoManager.h"

using enum GiftType;

struct GiftVideosTest : testing::Test {
  TestWorld world;
  GameEconomyClass economy = EditorClassInitializer::Instance->Economy();

  GiftVideosTest() { Start(); }
  ~GiftVideosTest() override { DeviceClock::SetZone({}); }
  void Start() {
    world.Load(R"({ "DateTimeManager": {},
                    "NetworkTimeManager": { "testUserTimeOptionPreference": "DeviceTimeAsNetworkTime" } })");
    // The hour is set through DateTimeManager, so that is loaded first; the video manager comes
    // last and finds the time already in place.
    SetHour(0);
    world.Load(R"({ "RewardedVideoManager": {} })");
  }
  void TakeEconomy() {
    // Each economy that is handed over has a higher version than the one before.
    ++economy.version;
    EditorClassInitializer::Instance->TakeEconomy(ToJson(economy));
  }
  static void SetHour(int hour) {  // from a noon in UTC on
    // Hour 11 is 23:00 on the 18th, hour 12 is midnight, and hour 24 is noon on the 19th.
    DateTimeManager::Instance->SetMockUtcNow(DateTime{2026, 12, 18, 12, 0, 0, DateTime::Kind::Utc} +
                                             TimeSpan::Hours(hour));
  }
  static int Left() { return RewardedVideoManager::Instance->VideosLeft(); }
  static void Watch() { RewardedVideoManager::Instance->Pay(RewardedVideoManager::Instance->Draw()); }
};

TEST_F(GiftVideosTest, AreCountedByTheDayThatTheNetworkTells) {
  for (int left : {3, 2, 1, 0}) {
    EXPECT_EQ(Left(), left);
    if (left > 0) Watch();
  }
  SetHour(11);
  EXPECT_EQ(Left(), 0);
  // 23:00 UTC is 13:00 in this zone, still on the same date.
  DeviceClock::SetZone(TimeSpan::Hours(-10));
  EXPECT_EQ(Left(), 0) << "further west it is still the day before";
  DeviceClock::SetZone({});
  SetHour(12);
  EXPECT_EQ(Left(), 3);
  Watch();
  EXPECT_EQ(Left(), 2);
  DateTimeManager::Instance->SetTimeOption(TestUserTimeOption::DeviceTime);
  EXPECT_EQ(Left(), 0) << "without the network's time";
}

TEST_F(GiftVideosTest, ClockThatChangesDuringAVideoBringsNoOther) {
  Watch();
  auto gift = RewardedVideoManager::Instance->Draw();
  SetHour(24);
  RewardedVideoManager::Instance->Pay(gift);
  // Both videos count although the second was paid on the 19th: back on the 18th, 3 - 2 = 1 is
  // left.
  SetHour(1);
  EXPECT_EQ(Left(), 1);
}

TEST_F(GiftVideosTest, BeginAnewWithEachStartWhereTheEconomySaysSo) {
  for (auto& [type, left] : {std::pair{RewardedVideoRepeatType::ByDay, 2}, {RewardedVideoRepeatType::BySession, 3}}) {
    economy.rewardedVideoRepeatType = type;
    TakeEconomy();
    Watch();
    SetHour(24 * 9);
    // By day, the nine days bring back all 3. By session they bring none: the first round left 2,
    // and this round's video makes it 1.
    EXPECT_EQ(Left(), type == RewardedVideoRepeatType::ByDay ? 3 : 1);
    world.Restart();
    Start();
    EXPECT_EQ(Left(), left);
  }
}

TEST_F(GiftVideosTest, AreAsManyAsTheSegmentSays) {
  struct : Entity {
    int id = 0;
  } segment;
  // The id is read through the reference at each call, so changing it below takes effect without
  // adding the handler again.
  LevelAnalytics::CurrentSegmentID.Add(&segment, [&] { return segment.id; });
  LevelAnalytics::MapRewardedCount.Add(&segment, [] { return 5; });
  EXPECT_EQ(Left(), 3);
  segment.id = 2;
  EXPECT_EQ(Left(), 5);
}

TEST_F(GiftVideosTest, BringOneOfTheGiftsThatTheRowHas) {
  const struct {
    const char* row;
    std::vector<GiftAmount> gifts;
  } cases[] = {
      {R"({ "coin": 50, "menuplayBoosters": [{ "booster": "Rocket", "amount": 0 },
                                                            { "booster": "CrossRocket", "amount": 2 }] })",
       {{Coin, 50}}},
      {R"({ "boosters": [{ "booster": "Pickaxe", "amount": 1 }, { "booster": "Pickaxe", "amount": 4 }] })",
       {{Pickaxe, 4}}},
      {R"({ "singleLife": 1, "harvestHalfTime": 2 })", {{HarvestHalfTime, 2}, {SingleLife, 1}}},
      {"{}", {{}}},
  };
  for (auto& c : cases) {
    economy.conceptSources[0].rewardVideo = FromJson<Award>(c.row);
    TakeEconomy();
    std::set<GiftType> drawn;
    // Draws are not paid here, so they use up no videos. Forty of them make it very unlikely that
    // one of two equally likely gifts never turns up.
    for (int i = 0; i < 40; ++i) {
      auto gift = RewardedVideoManager::Instance->Draw();
      EXPECT_TRUE(std::ranges::count(c.gifts, gift)) << gift.ToText();
      drawn.insert(gift.type);
    }
    EXPECT_EQ(drawn.size(), c.gifts.size()) << c.row;
  }
  RewardedVideoManager::Instance->Pay({Coin, 50});
  EXPECT_EQ(Goods::AmountOwed(Coin), 50);
}
