// A box that only balls of its colour can break.
#include "level/balls/ColoredObstacle.h"
#include "level/balls/OnExplodeBreak.h"

class BallColoredBox : public ColoredObstacle {};
DESCRIBE(BallColoredBox)

class OnExplodeColoredBox : public OnExplodeBreak {
 public:
  OnExplodeColoredBox() : OnExplodeBreak(GameAudioNames::ColoredBoxExp) {}
};
DESCRIBE(OnExplodeColoredBox)
