/*
 * Flattens a bundle into a list of kinds and amounts: first coins, unlimited life and harvest
 * time, then the rows of Boosters, then those of MenuPlayBoosters. ToGiftType translates the rows
 * and throws for None and Blank.
 */
#include "foundation/rewards/AwardExtensions.h"

#include "engine/Log.h"
#include "foundation/rewards/GiftTypeExtensions.h"

// Works for both row types because both have booster and amount; the type of booster picks the
// overload of ToGiftType.
template <class Row> static std::vector<GiftAmount> AmountsOf(const std::vector<Row>& rows) {
  std::vector<GiftAmount> gifts;
  for (auto& row : rows) gifts.push_back({ToGiftType(row.booster), row.amount});
  return gifts;
}
std::vector<GiftAmount> GetBoosterAmounts(const std::vector<BoosterAmountClass>& boosters) {
  return AmountsOf(boosters);
}
std::vector<GiftAmount> GetBoosterAmounts(const std::vector<MenuplayBoosterAmountClass>& boosters) {
  return AmountsOf(boosters);
}

static std::vector<GiftAmount> PlainGifts(const IInAppData& bundle) {
  std::vector<GiftAmount> gifts{{GiftType::Coin, bundle.Coin()},
                                {GiftType::UnlimitedLife, bundle.UnlimitedLife()},
                                {GiftType::HarvestHalfTime, bundle.HarvestHalfTime()}};
  // A bundle with 100 coins and nothing else leaves one entry.
  std::erase_if(gifts, [](GiftAmount gift) { return gift.amount < 1; });
  return gifts;
}

static bool IsThere(const IInAppData* inAppData) {
  if (!inAppData) Log::Error("GetGiftAmounts 'inAppData' is null.");
  return inAppData;
}

std::vector<GiftAmount> GetGiftAmounts(const IInAppData* inAppData) {
  if (!IsThere(inAppData)) return {};
  auto gifts = PlainGifts(*inAppData);
  auto addRows = [&](const auto& rows) {
    // The amount is tested before the kind is converted, so an unfilled row with None and 0 is
    // skipped instead of throwing.
    for (auto& row : rows)
      if (row.amount >= 1) gifts.push_back({ToGiftType(row.booster), row.amount});
  };
  addRows(inAppData->Boosters());
  addRows(inAppData->MenuPlayBoosters());
  return gifts;
}

GiftAmount GetFirstGiftAmountOrDefault(const IInAppData* inAppData) {
  if (!IsThere(inAppData)) return {};
  if (auto gifts = PlainGifts(*inAppData); !gifts.empty()) return gifts[0];
  // The first row counts whatever its amount, unlike in GetGiftAmounts.
  if (auto& rows = inAppData->Boosters(); !rows.empty()) return {ToGiftType(rows[0].booster), rows[0].amount};
  if (auto& rows = inAppData->MenuPlayBoosters(); !rows.empty()) return {ToGiftType(rows[0].booster), rows[0].amount};
  return {};
}
