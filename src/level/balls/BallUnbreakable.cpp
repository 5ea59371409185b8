// A ball of iron: nothing breaks it. It is only in the way.
#include "level/balls/BallBase.h"

class BallUnbreakable : public BallBase {};
DESCRIBE(BallUnbreakable)
