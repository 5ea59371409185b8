/*
 * Draws a slice of the wheel by weights, translates prizes into moves and balls, and checks
 * beforehand whether a table can be used. Pick indexes the rows without a check of its own, so a
 * table needs at least one row, which Fits makes sure of.
 */
#include "liveops/events/LotteryRewardData.h"

#include "engine/Log.h"
#include "engine/Time.h"

DESCRIBE(RewardPercentages, Percentages)
DESCRIBE(LotteryRewardData, LotteryCost, ChangePercentageSpinCount, Gifts, RewardPercentages)

// --- prizes
bool LotteryPrize::IsCoins(const GiftClassList& prize) {
  return !prize.giftClasses.empty() && prize.giftClasses[0].type == GiftType::Coin;
}
int LotteryPrize::MovesOf(GiftType kind) {
  if (kind == GiftType::ExtraFiveMoves) return 5;
  if (kind == GiftType::ExtraThreeMoves) return 3;
  return kind == GiftType::ExtraOneMove ? 1 : 0;
}
std::string LotteryPrize::BallOf(GiftType kind) {
  if (kind == GiftType::Rocket) return "Rocket";
  if (kind == GiftType::Disco) return "BombBomb";
  return kind == GiftType::Bomb ? "Bomb" : "";
}

// --- whether a table can be used
static constexpr std::size_t mostGifts = 2;  // that a slice has room for

// Coins have to stand alone. Otherwise at least one gift has to bring moves: {ExtraThreeMoves,
// Rocket} passes, {Rocket} alone and an empty prize don't.
static bool CanBePaid(const GiftClassList& prize) {
  auto& gifts = prize.giftClasses;
  if (LotteryPrize::IsCoins(prize)) return gifts.size() == 1 && gifts[0].amount > 0;
  auto brings = [](GiftAmount gift) {
    return LotteryPrize::MovesOf(gift.type) > 0 || !LotteryPrize::BallOf(gift.type).empty();
  };
  auto hasMoves = [](GiftAmount gift) { return LotteryPrize::MovesOf(gift.type) > 0; };
  return gifts.size() <= mostGifts && std::ranges::all_of(gifts, brings) && std::ranges::any_of(gifts, hasMoves);
}

static bool Has(const GiftClassList& prize, GiftType kind) {
  return std::ranges::count(prize.giftClasses, kind, &GiftAmount::type) > 0;
}

bool LotteryRewardData::Fits(int sliceCount) const {
  auto hasAllWeights = [&](const ::RewardPercentages& row) {
    return int(row.Percentages.size()) == sliceCount && std::ranges::min(row.Percentages) >= 0;
  };
  // The order matters: Gifts.back() needs the size check before it, and sliceCount > 0 keeps min()
  // in hasAllWeights from an empty row.
  return sliceCount > 0 && int(Gifts.size()) == sliceCount && std::ranges::all_of(Gifts, &CanBePaid) &&
         Has(Gifts.back(), GiftType::ExtraFiveMoves) && Has(Gifts.back(), GiftType::Bomb) && LotteryCost >= 0 &&
         !RewardPercentages.empty() && std::ranges::all_of(RewardPercentages, hasAllWeights);
}

// --- the draw
int LotteryRewardData::Pick(int spins) const {
  int last = int(RewardPercentages.size()) - 1;
  // With a ChangePercentageSpinCount of 2 and three rows, spins 0 and 1 use row 0, 2 and 3 use row
  // 1, and from 4 on it stays at row 2.
  int row = ChangePercentageSpinCount > 0 ? std::min(spins / ChangePercentageSpinCount, last) : 0;
  Log::Info("RewardPercentages Index : {0}", row);
  int chance = Random::Range(0, 100), slice = 0;
  for (int weight : RewardPercentages[std::size_t(row)].Percentages) {
    // Weights 50, 30, 20 and a chance of 60: 60 is not below 50, so 10 remains, which is below 30,
    // and slice 1 is it.
    if (chance < weight) return slice;
    chance -= weight;
    ++slice;
  }
  return 0;  // the weights are less than 100 in all
}
