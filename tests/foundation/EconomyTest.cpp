/*
 * Checks the rules and the data of the game's economy: which band and map a level belongs to, how
 * prices are made, how gifts are converted and what a download may replace. The fixture gives each
 * test a fresh world and the initializer that holds the built-in economy. The last part uses a
 * small record of its own to follow a versioned copy from the remote values to the device's files
 * and back.
 */
#include "engine/Storage.h"
#include "engine/Test.h"
#include "engine/data/Bound.h"
#include "foundation/remote/EditorClassInitializer.h"
#include "foundation/remote/VersionedData.h"

struct Economy : testing::Test {
  TestWorld world;
  // Has to stay below world: members are built in this order, and the reference is bound from
  // Instance at that moment.
  EditorClassInitializer& data = *EditorClassInitializer::Instance;
};

TEST_F(Economy, LevelsBelongToBandsAndMaps) {
  // Both sides of each border are listed. A map has 200 levels, so 200 is still on map 0 and 201
  // on map 1; mapAfter moves on one level earlier, at the last level of a map.
  const struct {
    int level, band, map, mapAfter;
  } cases[] = {{1, 0, 0, 0},   {50, 0, 0, 0},  {51, 1, 0, 0},  {100, 1, 0, 0}, {101, 2, 0, 0},
               {200, 2, 0, 1}, {201, 3, 1, 1}, {400, 3, 1, 2}, {401, 4, 2, 2}, {5000, 13, 24, 25}};
  for (auto& c : cases) {
    EXPECT_EQ(data.GetConceptIndexFromLevel(c.level), c.band) << c.level;
    EXPECT_EQ(data.GetMapIndexFor(c.level), c.map) << c.level;
    EXPECT_EQ(data.GetMapIndex_NextMapIfLastLevel(c.level), c.mapAfter) << c.level;
  }
  // First level and distance to the last, not a count: 401 + 199 = 600.
  EXPECT_EQ(data.GetLevelRangeForMap(2), std::pair(401, 199));
  EXPECT_THROW(data.GetMapIndexFor(0), std::out_of_range);
  EXPECT_THROW(data.GetLevelRangeForMap(-1), std::out_of_range);
}

TEST_F(Economy, LivesCostMoreInEachBand) {
  GameEconomyClass economy;
  economy.conceptSinks.resize(6);
  SetLifeShopPrices(economy, {45, 1.2f});
  std::vector<int> prices;
  for (auto& row : economy.conceptSinks) prices.push_back(row.lifeShop);
  // The exact price is carried on and only the shown one is rounded: 45, 54, 64.8, 77.76, 93.3 and
  // 111.97, which becomes 110. From the rounded 64 the fourth would be 76.
  EXPECT_EQ(prices, (std::vector{45, 54, 64, 77, 93, 110}));
  // Below 100 the fraction is cut off. Above, two digits remain, and a half goes to the even one:
  // 12.5 hundreds to 12, 13.5 to 14.
  const std::pair<float, int> rounded[] = {{99.9f, 99}, {111.9f, 110}, {1234, 1200}, {1250, 1200}, {1350, 1400}};
  for (auto& [number, result] : rounded) EXPECT_EQ(GetRoundedNumber(number), result);
}

TEST_F(Economy, KeysBecomeMinutesOfLives) {
  auto economy = FromJson<GameEconomyClass>(R"({
    "conceptSources": [{ "dailyReward": [{ "freePlay": 2, "unlimitedLife": 7 }],
                         "battlePass": [{ "paidBattlePass": [{ "type": 8, "amount": 3 }] }],
                         "piggyBanks": [{ "Rewards": [{ "type": 8, "amount": 3 }] }] }],
    "conceptInApps": [{ "inApps": [{ "freePlay": 1 }] }] })");
  // The second round proves that the conversion can be repeated: the keys are 0 by then, and the
  // minutes stay.
  for (int times = 0; times < 2; ++times) {
    TurnKeysToUnlimitedLife(economy, 15);
    auto& sources = economy.conceptSources[0];
    // 2 keys at 15 minutes each; the 7 that stood there is replaced, not added.
    EXPECT_EQ(sources.dailyReward[0].unlimitedLife, 30);
    EXPECT_EQ(sources.dailyReward[0].freePlay, 0);
    EXPECT_EQ(sources.battlePass[0].paidBattlePass[0], (GiftAmount{GiftType::UnlimitedLife, 45}));
    // Piggy banks are left out of the conversion and keep their keys.
    EXPECT_EQ(sources.piggyBanks[0].Rewards[0], (GiftAmount{GiftType::FreePlay, 3}));
    EXPECT_EQ(economy.conceptInApps[0].inApps[0].unlimitedLife, 15);
  }
}

TEST_F(Economy, BuiltInOneIsComplete) {
  auto& economy = data.Economy();
  const auto bands = AllOf<ConceptEnum>().size() - 1;
  // ASSERT, not EXPECT: the loop below indexes both lists up to bands and mustn't run if one is
  // shorter.
  ASSERT_EQ(economy.conceptSources.size(), bands);
  ASSERT_EQ(economy.conceptSinks.size(), bands);
  for (std::size_t i = 0; i < bands; ++i) {
    auto& sources = economy.conceptSources[i];
    // The enum's first value, 0, stands for no band, hence the shift by one here and the -1 above.
    EXPECT_EQ(int(sources.concept_), int(i) + 1);
    EXPECT_EQ(economy.conceptSinks[i].concept_, sources.concept_);
    EXPECT_FALSE(sources.piggyBanks.empty() || sources.endlessTreasure.empty() || sources.battlePass.empty());
  }
  EXPECT_EQ(data.CurrentSource().luckyWheel.size(), 8u);
  EXPECT_EQ(data.CurrentSource().dailyReward.size(), 7u);
  EXPECT_EQ(data.CurrentSource().welcomeBackGifts.size(), 4u);
  EXPECT_EQ(data.CurrentInApps().size(), 13u) << "all but the blank one";
  EXPECT_EQ(data.CurrentCampaigns().size(), 12u);
  EXPECT_GT(data.CurrentSink().lifeShop, 0);
}

TEST_F(Economy, ADownloadMayBeOlderThanATool) {
  // Read before the download replaces the economy. A field missing there keeps this price, while a
  // 0 that is written out, as for the bomb, counts as a price.
  auto price = data.PriceOf(GiftType::Rake);
  data.TakeEconomy(R"({ "conceptSources": [{}], "conceptInApps": [{}], "conceptCampaigns": [{}],
                        "conceptSinks": [{ "boosterBottom_Pickaxe": 7, "booster_menuPlay_Bomb": 0 }] })");
  EXPECT_EQ(data.PriceOf(GiftType::Pickaxe), 7);
  EXPECT_EQ(data.PriceOf(GiftType::Bomb), 0);
  EXPECT_EQ(data.PriceOf(GiftType::Rake), price) << "not for nothing";
  EXPECT_FALSE(data.PriceOf(GiftType::Coin));
}

// --- records in several copies
struct Outlook {
  std::string Sky;
};
DESCRIBE(Outlook, Sky)
DESCRIBE(VersionedData<Outlook>, data, version)
using Forecast = VersionedData<Outlook>;

TEST_F(Economy, TheNewestCopyOfARecordCounts) {
  auto remote = [](const char* json) {
    OrderedMap<std::string, std::string> values;
    values["Weather"] = json;
    // Takes the place of a fetch: the whole map is written as JSON into the member that holds the
    // active remote values.
    WriteMember("LocalRemoteConfig.Active", ToJson(values));
  };
  auto load = [] { return Forecast::LoadFromRemoteConfigIfNewer("Weather").Sky; };
  EXPECT_EQ(load(), "") << "there is no copy at all";
  Forecast{{"grey"}, 4}.SaveToFile("Weather");
  // The same version as the file's, so the copy on the device wins; the remote one has to be
  // higher.
  remote(R"({"data": {"Sky": "red"}, "version": 4})");
  EXPECT_EQ(load(), "grey") << "equally new";
  remote("{");
  EXPECT_EQ(load(), "grey");
  remote(R"({"data": {"Sky": "blue"}, "version": 6})");
  EXPECT_EQ(load(), "blue");
  remote("");
  EXPECT_EQ(Forecast::LoadFromFile("Weather")->data.Sky, "blue") << "kept on the device";
  Files::Write("Weather.txt", "damaged");
  EXPECT_FALSE(Forecast::LoadFromFile("Weather"));

  Files::Delete("Weather.txt");
  // Needs the delete above: a folder can take the name only once the file is gone.
  Files::Write("Weather.txt/in the way", "");  // nothing can be written there, as on a full disk
  remote(R"({"data": {"Sky": "pink"}, "version": 7})");
  // A copy that can't be saved is still used for this run.
  EXPECT_EQ(load(), "pink");
  EXPECT_NE(world.News().find("Weather can't be kept on this device"), std::string::npos);

  auto newer = Forecast::SelectNewer(Forecast{{"stored"}, 4}, Forecast{{"built in"}, 5});
  EXPECT_EQ(newer->data.Sky, "built in");
}
