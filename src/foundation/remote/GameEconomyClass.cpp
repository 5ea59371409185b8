/*
 * Lists the economy's fields as data, refuses one whose main lists are empty, and reworks a loaded
 * one in place. One pass turns keys into minutes of unlimited life, another works out what lives
 * cost in each concept from a LifeShop. CanBePaid tests a shop with the same formula that
 * SetLifeShopPrices uses, so it belongs before it.
 */
#include "foundation/remote/GameEconomyClass.h"

#include <cmath>

DESCRIBE(ConceptSources, concept_, levelWinBase, levelFailed, harvestEachProduct, harvestBase, levelWin3Stars,
         levelWin2Stars, levelWin1Star, facebookLogin, shareAndLike, chest, luckyWheel, dailyReward, updateGifts,
         welcomeBackGifts, piggyBanks, endlessTreasure, battlePass, teamTournamentRewards, rewardVideo)
DESCRIBE(ConceptSinks, concept_, levelPlay, boosterBottom, booster_menuPlay, playOn1, playOn2, playOn3, teamCreate,
         lifeShop)
DESCRIBE(GameEconomyClass, version, firstStartAmount, rewardedVideoRepeatType, rewardedVideoRepeatCount,
         freePlayHelpPlayOn1Multiplier, conceptSources, conceptSinks, conceptInApps, campaignDate, conceptCampaigns,
         campaingGroupALifeTime, campaingGroupBLifeTime, specialDays)
DESCRIBE(LifeShop, price, inflationPerConcept)

std::optional<int> ConceptSinks::PriceOf(GiftType kind) const {
  // The tools are searched before the special balls, and the first price found is taken.
  for (auto* prices : std::initializer_list<const Prices*>{&boosterBottom, &booster_menuPlay})
    if (auto* price = prices->Find(kind)) return *price;
  return {};
}

void GameEconomyClass::Check() const {
  bool isComplete =
      !conceptSources.empty() && !conceptSinks.empty() && !conceptInApps.empty() && !conceptCampaigns.empty();
  if (!isComplete) throw std::runtime_error("the economy lacks rewards, prices, packages or campaigns");
}

// --- keys
template <class Bundle> static void Turn(Bundle& bundle, int minutes) {
  // A bundle without keys keeps the minutes it has. This also makes a second run harmless, as
  // freePlay is 0 after the first. With 30 minutes per key, 2 keys become 60, and these replace
  // earlier minutes instead of adding to them.
  if (bundle.freePlay <= 0) return;
  bundle.unlimitedLife = minutes * bundle.freePlay;
  bundle.freePlay = 0;
}
static void Turn(GiftAmount& gift, int minutes) {
  // Type and amount change together: 3 keys at 30 minutes become 90 of UnlimitedLife, which a
  // second run no longer matches.
  if (gift.type == GiftType::FreePlay) gift = {GiftType::UnlimitedLife, gift.amount * minutes};
}
template <class T> static void Turn(std::vector<T>& all, int minutes) {
  for (auto& one : all) Turn(one, minutes);
}

static void Turn(ConceptSources& sources, int minutes) {
  Turn(sources.chest, minutes);
  Turn(sources.luckyWheel, minutes);
  Turn(sources.dailyReward, minutes);
  Turn(sources.rewardVideo, minutes);
  Turn(sources.updateGifts, minutes);
  for (auto& gifts : sources.welcomeBackGifts) Turn(gifts.giftClasses, minutes);
  for (auto& package : sources.endlessTreasure) Turn(package.Rewards, minutes);
  for (auto& stage : sources.battlePass) {
    Turn(stage.freeBattlePass, minutes);
    Turn(stage.paidBattlePass, minutes);
  }
}
void TurnKeysToUnlimitedLife(GameEconomyClass& economy, int minutesPerKey) {
  for (auto& sources : economy.conceptSources) Turn(sources, minutesPerKey);
  for (auto& packages : economy.conceptInApps)
    for (auto& package : packages.inApps) Turn(package, minutesPerKey);
  for (auto& offers : economy.conceptCampaigns)
    for (auto& campaign : offers.campaigns) Turn(campaign, minutesPerKey);
}

// --- prices of lives
static constexpr float highestPrice = 1e9f;
// The exponent counts from 0, so the first concept costs the bare price: 100 with an inflation of
// 1.5 gives 100, 150, 225.
static float PriceIn(std::size_t concept_, LifeShop shop) {
  return std::pow(shop.inflationPerConcept, float(concept_)) * float(shop.price);
}
bool CanBePaid(LifeShop shop) {
  // With a positive inflation prices only rise or only fall, so the two ends bound all those
  // between.
  float first = PriceIn(0, shop), last = PriceIn(AllOf<ConceptEnum>().size() - 2, shop);  // all but the blank one
  // Below 1 the cut to a whole number would make lives free.
  return std::min(first, last) >= 1 && std::max(first, last) <= highestPrice;
}
int GetRoundedNumber(float number) {
  // The fraction is cut off before rounding: 98765.9 is 98765, the unit is 1000, and 98.765
  // becomes 99, so 99000.
  int whole = int(number), digits = int(std::to_string(whole).size());
  if (digits < 3) return whole;
  float unit = std::pow(10.0f, float(digits - 2));
  return int(std::nearbyint(float(whole) / unit) * unit);
}
void SetLifeShopPrices(GameEconomyClass& economy, LifeShop shop) {
  // The cap keeps the number within what an int can hold, even for a shop that CanBePaid would
  // refuse.
  for (std::size_t i = 0; i < economy.conceptSinks.size(); ++i)
    economy.conceptSinks[i].lifeShop = GetRoundedNumber(std::min(PriceIn(i, shop), highestPrice));
}
