// What one gets for money: the part that all packages of the economy have in common.
#pragma once
#include "foundation/rewards/GiftBundle.h"

class PackageContents : public GiftBundle {};
