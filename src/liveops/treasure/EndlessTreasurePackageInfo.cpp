/*
 * Splits a package's rewards, in their order, into chests and the single rewards after them, so
 * that they fit the places of a card.
 */
#include "liveops/treasure/EndlessTreasurePackageInfo.h"

bool EndlessTreasurePackageInfo::CanHold(const EndlessTreasureData& package) {
  return !package.Rewards.empty() && package.Rewards.size() <= MAXGiftCount;
}

static int ChestCount(int rewards) {
  // 5 rewards make one chest and one single. 7 would need 1 + 3 places, so they make two chests,
  // of 4 and 3.
  constexpr int each = EndlessTreasurePackageInfo::MAXGiftCountInChest;
  int full = rewards / each, rest = rewards % each;
  return full + rest <= EndlessTreasurePackageInfo::MAXGiftPlace ? full : full + 1;
}

EndlessTreasurePackageInfo::EndlessTreasurePackageInfo(const EndlessTreasureData& package) {
  auto next = package.Rewards.begin(), end = package.Rewards.end();
  for (int chest = ChestCount(int(package.Rewards.size())); chest > 0; --chest) {
    auto last = next + std::min(std::ptrdiff_t(MAXGiftCountInChest), end - next);
    chests.emplace_back(next, last);
    next = last;
  }
  singleRewards.assign(next, end);
}
