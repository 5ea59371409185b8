// Shows how long this week's banks are still there.
#include "foundation/time/AbstractTimer.h"
#include "liveops/piggy/PiggyBankManager.h"

class PiggyTimer : public AbstractTimer {
  TimeSpan RemainingTime() const override { return PiggyBankManager::Instance->RemainingTime(); }
};
DESCRIBE(PiggyTimer)
