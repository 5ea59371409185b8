/*
 * Lists the fields of reward steps; PiggyBank adds none to its base.
 */
#include "foundation/remote/RewardingSystemsData.h"

DESCRIBE(RewardingSystemsData, Rewards, IsFree, PackageId)
DESCRIBE(PiggyBank)
DESCRIBE(EndlessTreasureData, PackagePrice)
DESCRIBE(BattlePassData, requiredKey, freeBattlePass, paidBattlePass)
