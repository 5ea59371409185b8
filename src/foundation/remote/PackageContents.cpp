/*
 * Lists the fields in which a package's contents are stored.
 */
#include "foundation/remote/PackageContents.h"

DESCRIBE(PackageContents, coin, freePlay, harvestHalfTime, removeAds, unlimitedLife, singleLife, boosters,
         menuplayBoosters)
