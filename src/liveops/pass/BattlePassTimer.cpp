// Shows how long the season still lasts.
#include "foundation/time/AbstractTimer.h"
#include "liveops/pass/BattlePassManager.h"

class BattlePassTimer : public AbstractTimer {
  TimeSpan RemainingTime() const override { return BattlePassManager::Instance->RemainingTime(); }
};
DESCRIBE(BattlePassTimer)
