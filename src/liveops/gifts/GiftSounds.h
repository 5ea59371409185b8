// How gifts sound that fly out of the treasure or out of the league's board: as they set off, and as they land.
#pragma once
#include "foundation/rewards/GiftType.h"

class InOutPrefs;

void SoundOnItsWay(GiftType kind, InOutPrefs& flight);
