/*
 * Checks the stored records behind the piggy banks and the pass: a level, a progress, an end and,
 * for the pass, the claims. Fetch() reads a record through the preference keys it was built with
 * and starts it anew if its end has passed. The tests therefore save, move the clock and fetch
 * again. The claims are kept as one text, and a whole record can be turned into JSON and back.
 */
#include "engine/Test.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "liveops/records/PlayerData.h"

using namespace RewardingSystems;
using Key = PlayerPrefsEnums;

struct Records : testing::Test {
  TestWorld world;
  Records() { At("2026-12-18T12:00:00Z"); }
  static void At(const char* moment) { DeviceClock::Set(DateTime::FromText(moment)); }
  // Builds a new record on each call, so what it returns comes from the stored values and not from
  // an object still in memory.
  static PlayerDataWithProgress Piggy() {
    PlayerDataWithProgress piggy{Key::PiggyLevel, Key::PiggyProgress, Key::PiggyExpireTimeStamp,
                                 Key::IsPiggyTutorialShown};
    piggy.Fetch();
    return piggy;
  }
};

TEST_F(Records, EndAtTheNextMondayOrMonth) {
  // A weekly record ends at the next Monday, a monthly one at the next first, both at midnight
  // UTC. One second into Monday the next end is a full week away. In the last row both fall on the
  // same day, as 1 February 2027 is a Monday.
  struct {
    const char *now, *monday, *month;
  } const cases[]{{"2026-12-18T12:00:00Z", "2026-12-21T00:00:00Z", "2027-01-01T00:00:00Z"},
                  {"2026-12-20T23:59:00Z", "2026-12-21T00:00:00Z", "2027-01-01T00:00:00Z"},
                  {"2026-12-21T00:00:01Z", "2026-12-28T00:00:00Z", "2027-01-01T00:00:00Z"},
                  {"2027-01-31T10:00:00Z", "2027-02-01T00:00:00Z", "2027-02-01T00:00:00Z"}};
  for (auto& [now, monday, month] : cases) {
    At(now);
    EXPECT_EQ(PlayerData().GetExpireDateTime(), DateTime::FromText(monday)) << now;
    EXPECT_EQ(PlayerDataWithProgressAndClaim().GetExpireDateTime(), DateTime::FromText(month)) << now;
  }
}

TEST_F(Records, BeginAnewOnceTheirTimeIsOver) {
  auto piggy = Piggy();
  piggy.Level = 2;
  piggy.Progress = 75;
  piggy.IsTutorialShown = true;
  piggy.Save();
  At("2026-12-20T23:59:59Z");
  EXPECT_EQ(Piggy().Progress, 75);
  // The end no longer belongs to the old time: a second earlier the 75 were still there. Level and
  // progress begin at 0, but the tutorial stays shown, or it would return each week.
  At("2026-12-21T00:00:00Z");
  auto next = Piggy();
  EXPECT_EQ(next.Level, 0);
  EXPECT_EQ(next.Progress, 0);
  EXPECT_TRUE(next.IsTutorialShown);
  EXPECT_EQ(next.ExpireTime, DateTime::FromText("2026-12-28T00:00:00Z"));

  // An end that can't be read must not stop the record. It gets a fresh one, counted from the
  // present time.
  PlayerPrefsManager::SetPrefValue<std::string>(Key::PiggyExpireTimeStamp, "soon");
  EXPECT_EQ(Piggy().ExpireTime, DateTime::FromText("2026-12-28T00:00:00Z")) << "what can't be read counts as missing";
}

TEST_F(Records, KeepClaimsAsText) {
  struct {
    const char* text;
    // The bar parts the two sides of the pass and the hyphen parts the stages. With five stages 7
    // is out of range and dropped, as is an x, while the valid numbers beside them are kept. Text
    // without a bar counts as no claims at all.
    const char* read;
  } const cases[]{{"1-3|2", "1-3|2"}, {"|", "|"}, {"", "|"}, {"1-2", "|"}, {"1-7|0", "1|0"}, {"x-1|", "1|"}};
  using Claims = PlayerDataWithProgressAndClaim;
  for (auto& [text, read] : cases) EXPECT_EQ(Claims::SerializeClaimData(Claims::ParseClaimData(text, 5)), read) << text;
}

TEST_F(Records, TravelAsJson) {
  PlayerDataWithProgressAndClaim pass{Key::battlePassLastOpenStage, Key::battlePassKeyAmount,
                                      Key::BattlePassExpireTimeStamp, Key::IsBattlePassTutorialShown,
                                      Key::ClaimedBattlePassStages};
  pass.Fetch(2);
  pass.ClearData();
  pass.Level = 3;
  pass.Progress = 1;
  pass.UpdateClaimData(2, false, true);
  auto copy = FromJson<PlayerDataWithProgressAndClaim>(ToJson(pass));
  EXPECT_EQ(copy.Level, 3);
  EXPECT_EQ(copy.Progress, 1);
  EXPECT_EQ(copy.ExpireTime, pass.ExpireTime);
  EXPECT_EQ(copy.claimDatas, pass.claimDatas);
  // The keys travel too, so a copy that comes from elsewhere still knows where to store its
  // claims.
  EXPECT_EQ(copy.claimDataEnum, Key::ClaimedBattlePassStages);
}
