// Shows how long the season still lasts, and ends it.
#include "foundation/time/AbstractTimer.h"
#include "liveops/pass/BattlePassManager.h"

class BattlePassTimer : public AbstractTimer {
  TimeSpan RemainingTime() const override {
    BattlePassManager::Instance->CheckSeason();
    return BattlePassManager::Instance->RemainingTime();
  }
};
DESCRIBE(BattlePassTimer)
