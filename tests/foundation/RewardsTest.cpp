/*
 * Checks how gifts are converted, listed, drawn and put into words. The first tests go through the
 * conversions between gift kinds and the other enums, including the kinds that have no counterpart
 * and throw. Others flatten an award into a list of gift amounts or format single amounts. The
 * last ones load small scenes for the components that show rewards, and read the resulting
 * pictures, labels and active objects. Many also check the log, because some bad input is reported
 * there instead of being thrown.
 */
#include "engine/Drawing.h"
#include "engine/Test.h"
#include "foundation/rewards/Award.h"
#include "foundation/rewards/AwardExtensions.h"
#include "foundation/rewards/GiftCycler.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/rewards/IconsPlaceholder.h"
#include "foundation/rewards/Reward.h"
#include "foundation/rewards/RewardPicker.h"

// Turns a result or an out_of_range message into text, so that both can be compared in one way.
// Any other exception passes through and fails the test.
template <class Ask> static std::string Answer(Ask ask) try {
  return Printed(ask()).text;
} catch (const std::out_of_range& e) {
  return e.what();
}

TEST(GiftType, IsKnownByOtherNames) {
  TestWorld world;
  // An empty name means that the conversion must throw for this kind. Coin, for example, has a
  // stock but is neither a ball nor a booster.
  const struct {
    GiftType kind;
    const char *stock, *ball, *booster;
  } cases[] = {
      {GiftType::Pickaxe, "pickaxeAmount", "", "Pickaxe"},
      {GiftType::Paintbucket, "paintBucketAmount", "", "Paintbucket"},
      {GiftType::Disco, "discoAmount", "Disco", ""},
      {GiftType::Coin, "coinTotal", "", ""},
      {GiftType::CrossRocket, "", "CrossRocket", ""},
      {GiftType::HarvestHalfTime, "harvestBoostStartTime", "", ""},
      {GiftType::UnlimitedBomb, "UnlimitedBomb", "UnlimitedBomb", ""},
      {GiftType::UnlimitedLife, "UnlimitedLifeExpireTime", "", ""},
      {GiftType::None, "", "", ""},
      {GiftType::SingleLife, "", "", ""},
      {GiftType::Hammer, "", "", ""},
      {GiftType(77), "", "", ""},
  };
  for (auto& c : cases) {
    auto error = Format("giftType is out of range: {0}", c.kind);
    auto orError = [&](std::string_view name) { return name.empty() ? error : std::string(name); };
    EXPECT_EQ(Answer([&] { return GetPlayerPrefsEnum(c.kind); }), orError(c.stock));
    EXPECT_EQ(Answer([&] { return ToSpecialBall(c.kind); }), orError(c.ball));
    EXPECT_EQ(Answer([&] { return ToBooster(c.kind); }), orError(c.booster));
  }
  EXPECT_EQ(Answer([] { return ToGiftType(Boosters::Rake); }), "Rake");
  EXPECT_EQ(Answer([] { return ToGiftType(Boosters::None); }), "boosters is out of range: None");
  EXPECT_EQ(Answer([] { return ToGiftType(SpecialBallType::UnlimitedRocket); }), "UnlimitedRocket");
  EXPECT_EQ(Answer([] { return ToGiftType(SpecialBallType::Blank); }), "specialBallType is out of range: Blank");
  EXPECT_EQ(Answer([] { return ToGiftType(EventRewards::PaintBucket); }), "Paintbucket");
  // The names differ between the two enums, so this pair can't be matched by name.
  EXPECT_EQ(Answer([] { return ToGiftType(EventRewards::FreeEntry); }), "FreePlay");
  EXPECT_EQ(Answer([] { return ToGiftType(EventRewards::NoReward); }), "eventRewards is out of range: NoReward");
  EXPECT_EQ(Answer([] { return UnlimitedToLimited(GiftType::UnlimitedDisco); }), "Disco");
  // A life without limit has no limited form here, although the kind SingleLife exists.
  EXPECT_EQ(Answer([] { return UnlimitedToLimited(GiftType::UnlimitedLife); }),
            "giftType is out of range: UnlimitedLife");
}

TEST(GiftType, HasItsPicture) {
  TestWorld world;
  auto icons = Template("foundation/rewards/Icons").Create<IconsPlaceholder>();
  auto later = Template("foundation/rewards/Icons").Create<IconsPlaceholder>();
  // The first placeholder created stays the instance; a second one doesn't replace it.
  EXPECT_EQ(IconsPlaceholder::Instance, icons);
  EXPECT_EQ(ToIcon(GiftType::SingleLife), Sprite("icon_heart"));
  EXPECT_EQ(icons->GetRewardSprite(GiftType::ExtraFiveMoves), Sprite("icon_moves_5"));
  EXPECT_FALSE(icons->GetRewardSprite(GiftType::None));
  EXPECT_THROW(ToIcon(GiftType::None), std::out_of_range);
  EXPECT_THROW(ToIcon(GiftType::Hammer), std::out_of_range);
  // Asking for None gives an empty picture without a report. A real kind without a sprite of its
  // own, as in the next line, is logged as an error.
  EXPECT_EQ(world.Log(), "");
  EXPECT_FALSE(icons->GetRewardSprite(GiftType::SingleLife));
  EXPECT_NE(world.Log().find("Error: Cannot find a sprite for SingleLife"), std::string::npos);

  // The instance has to be gone at once, before the next one is created. The new one then takes
  // its place, although the second is still alive.
  icons->object->DestroyNow();
  auto next = Template("foundation/rewards/Icons").Create<IconsPlaceholder>();
  EXPECT_TRUE(later);
  EXPECT_EQ(IconsPlaceholder::Instance, next);
}

static std::string Listed(const std::vector<GiftAmount>& gifts) {
  std::string text;
  for (auto& gift : gifts) text += Format("{0} {1}, ", gift.type, gift.amount);
  return text;
}

TEST(Award, ListsItsGifts) {
  TestWorld world;
  auto award = FromJson<Award>(R"({
    "coin": 100, "freePlay": 2, "harvestHalfTime": 2,
    "boosters": [{ "booster": 2, "amount": 1 }, { "booster": 1, "amount": 0 }],
    "menuplayBoosters": [{ "booster": 2, "amount": 3 }]
  })");
  // The number 2 means Rake among the boosters and Bomb among the menuplay boosters, as each list
  // has its own enum. The booster with amount 0 is left out here, while GetBoosterAmounts below
  // keeps it.
  EXPECT_EQ(Listed(GetGiftAmounts(&award)), "Coin 100, HarvestHalfTime 2, Rake 1, Bomb 3, ");
  EXPECT_EQ(Listed({GetFirstGiftAmountOrDefault(&award)}), "Coin 100, ");
  EXPECT_EQ(Listed(GetBoosterAmounts(award.boosters)), "Rake 1, Pickaxe 0, ");

  award.coin = award.harvestHalfTime = 0;
  // Removes the Rake, so that the row with amount 0 comes first.
  award.boosters.erase(award.boosters.begin());
  EXPECT_EQ(Listed({GetFirstGiftAmountOrDefault(&award)}), "Pickaxe 0, ") << "a row counts whatever its amount";
  award.boosters.clear();
  award.menuplayBoosters.clear();
  EXPECT_EQ(Listed(GetGiftAmounts(&award)), "") << "free plays are granted apart";
  EXPECT_EQ(GetFirstGiftAmountOrDefault(&award), GiftAmount());
  EXPECT_EQ(world.Log(), "");
  // A null award gives an empty list and a line in the log, so callers can loop over the result
  // either way.
  EXPECT_EQ(Listed(GetGiftAmounts(nullptr)), "");
  EXPECT_NE(world.Log().find("GetGiftAmounts 'inAppData' is null."), std::string::npos);
}

TEST(GiftAmount, IsReadByPeople) {
  TestWorld world;
  EXPECT_EQ(ToGiftAmountString({GiftType::Coin, 250}), "250");
  EXPECT_EQ(ToGiftAmountString({GiftType::HarvestHalfTime, 1}), "1 hr");
  EXPECT_EQ(ToGiftAmountString({GiftType::HarvestHalfTime, 3}), "3 hrs");
  EXPECT_EQ((GiftAmount{GiftType::Coin, 5}.ToText()), "GiftAmount(type=Coin, amount=5)");
}

TEST(AbstractReward, IsWrittenForTheServer) {
  AbstractReward table;
  table.Rewards = {{GiftType::Coin, 500}, {GiftType::Bomb, 1}};
  table.GenerateJson();
  // Kinds are written as their enum numbers, Coin as 7 and Bomb as 5, so renumbering the enum
  // would change what the server reads.
  EXPECT_EQ(table.JsonToRemoteConfig, R"([{"Type":7,"Amount":500},{"Type":5,"Amount":1}])");
}

TEST(GiftCycler, ShowsEachPictureInTurn) {
  TestWorld world;
  Template("foundation/rewards/Icons").Create();
  std::vector<GiftClassList> prizes{{{{GiftType::Coin, 100}, {GiftType::Coin, 500}}}, {{{GiftType::Rocket, 2}}}};
  Entity wheel;
  // Hands out the current content of the local list at each call, which lets the test empty it
  // later.
  GiftCycler::Prizes.Add(&wheel, [&] { return prizes; });
  auto cycler = world.Load<GiftCycler>(R"({ "Picture": {}, "GiftCycler": { "giftSpriteParent": "." } })");
  auto shown = [&] { return cycler->Get<Picture>()->Sprite.ToText(); };
  EXPECT_EQ(shown(), "special_rocket");
  world.Play(0.6f);
  EXPECT_EQ(shown(), "icon_coin");
  // Starting again goes back to the first picture and has to replace the running cycle; two side
  // by side would both change the picture.
  cycler->StartCycle();
  EXPECT_EQ(shown(), "special_rocket");
  world.Play(0.6f);
  EXPECT_EQ(shown(), "icon_coin") << "only one cycle runs";
  // An inactive object keeps the picture it last showed.
  cycler->object->SetActive(false);
  world.Play(0.6f);
  EXPECT_EQ(shown(), "icon_coin");

  prizes.clear();
  cycler->object->SetActive(true);
  world.Play(0.6f);
  EXPECT_EQ(shown(), "icon_coin") << "without prizes the picture stays";
  EXPECT_EQ(world.Log(), "");
}

TEST(RewardPicker, ShowsOneReward) {
  TestWorld world;
  auto picker = world.Load<RewardPicker>(R"({
    "RewardPicker": {
      "gifts": { "Coin": "Coin", "UnlimitedLife": "Life" }, "unlimitedAddon": "Addon", "amountText": "Amount"
    },
    "children": [
      { "name": "Coin" }, { "name": "Life" }, { "name": "Amount", "Label": {} },
      { "name": "Addon", "Label": {}, "TimeLimitedAddon": { "text": "." } }
    ]
  })");
  auto child = [&](const char* name) { return picker->object->Child(name); };
  picker->SetRewardImage(GiftType::UnlimitedLife);
  // The amount counts minutes when the gift is limited by time: 90 becomes "1h 30m" on the addon,
  // and the plain amount stays empty.
  picker->SetAmountText(90, true);
  EXPECT_FALSE(child("Coin")->IsActive());
  EXPECT_TRUE(child("Life")->IsActive());
  EXPECT_TRUE(child("Addon")->IsActive());
  EXPECT_EQ(child("Amount")->Get<Label>()->Text, "");
  EXPECT_EQ(child("Addon")->Get<Label>()->Text, "1h 30m");

  picker->SetRewardImage(GiftType::Coin);
  picker->SetAmountText(250, false);
  EXPECT_TRUE(child("Coin")->IsActive());
  // The picker is used again, so what the earlier reward switched on has to be switched off.
  EXPECT_FALSE(child("Addon")->IsActive());
  EXPECT_EQ(child("Amount")->Get<Label>()->Text, "250");
}
