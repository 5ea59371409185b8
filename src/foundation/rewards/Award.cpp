/*
 * Lists the fields of an award and its rows by name, the inherited gift fields together with its
 * own.
 */
#include "foundation/rewards/Award.h"

DESCRIBE(BoosterAmountClass, booster, amount)
DESCRIBE(MenuplayBoosterAmountClass, booster, amount)
DESCRIBE(Award, label, InAppName, coin, freePlay, harvestHalfTime, unlimitedLife, singleLife, removeAds, boosters,
         menuplayBoosters, labelName, newLabel, genericLabel, HideProperties, HideGeneric, HideInApp)
