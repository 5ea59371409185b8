// How the rewards of a package are laid out. A card has three places, each for one reward or for a chest with up to
// four.
#pragma once
#include "foundation/remote/RewardingSystemsData.h"

struct EndlessTreasurePackageInfo {
  static constexpr int MAXGiftCount = 12, MAXGiftCountInChest = 4, MAXGiftPlace = 3;

  explicit EndlessTreasurePackageInfo(const EndlessTreasureData& package);
  std::vector<std::vector<GiftAmount>> chests;  // the package's first rewards
  std::vector<GiftAmount> singleRewards;        // those after them

  static bool CanHold(const EndlessTreasureData& package);  // else it isn't in the chain
  static bool HasPackageChest(const EndlessTreasureData& package) { return package.Rewards.size() > MAXGiftPlace; }
};
