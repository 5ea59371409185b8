// A ball of one of the six colours.
#pragma once
#include "level/core/BallBase.h"

class BallNormal : public BallBase {};
