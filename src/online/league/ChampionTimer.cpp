// The time that is left of the league's round. When it is over, the league hears of it: once for each round, also if a
// level was played meanwhile.
#include "foundation/time/AbstractTimer.h"
#include "foundation/time/Clock.h"
#include "online/backend/NakamaInitializer.h"
#include "online/league/ChampionController.h"
#include "online/league/ChampionData.h"
#include "online/league/NakamaChampionsLeagueManager.h"

class ChampionTimer : public AbstractTimer {
  TimeSpan RemainingTime() const override { return ChampionData::RemainingTime(); }

  void SlowLateUpdate() override {
    AbstractTimer::SlowLateUpdate();
    auto now = Clock::NetworkUtcNow(),
         end = NakamaInitializer::Instance->ChampionsLeagueManager->ChampionsLeagueEndTime;
    if (seen && now >= *seen) {
      seen.reset();
      ChampionData::IsCompletedInCurrentSession() = true;
      ChampionController::EndChampionsLeague();
    } else if (end > now && (!seen || end < *seen)) {
      seen = end;  // a later one is that of the next round
    }
  }

  std::optional<DateTime> seen;  // the end of the round that runs
};
DESCRIBE(ChampionTimer)
