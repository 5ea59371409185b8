// Shows how long the treasure's chain still lasts.
#include "foundation/time/AbstractTimer.h"
#include "liveops/treasure/EndlessTreasureManager.h"

class EndlessTreasureCounter : public AbstractTimer {
  TimeSpan RemainingTime() const override { return EndlessTreasureManager::Instance->RemainingTime(); }
};
DESCRIBE(EndlessTreasureCounter)
