/*
 * Describes reward rows and their table by name, GenerateJson included.
 */
#include "foundation/rewards/Reward.h"

DESCRIBE(Reward, Type, Amount)
DESCRIBE(AbstractReward, Rewards, JsonToRemoteConfig, GenerateJson)
