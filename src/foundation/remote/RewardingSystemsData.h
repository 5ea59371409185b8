// Steps of the offers that go on for a week or a month: piggy banks, the endless treasure, the season pass.
#pragma once
#include "foundation/rewards/GiftAmount.h"

struct RewardingSystemsData {
  std::vector<GiftAmount> Rewards;
  bool IsFree = false;
  std::string PackageId;  // of the store, if it isn't free
};

// The first reward is what it must hold before it can be bought, the last what it can hold.
struct PiggyBank : RewardingSystemsData {};

struct EndlessTreasureData : RewardingSystemsData {
  float PackagePrice = 0;
};

struct BattlePassData {
  int requiredKey = 0;  // keys that complete the stage
  std::vector<GiftAmount> freeBattlePass, paidBattlePass;
};
