// The time that is left of the league's round. When it is over, the league hears of it, also after a level or a lost
// connection: once a minute, until the server has told when the next round ends.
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
    if (end > now && (isOver || end < next)) {  // a later one is that of the next round
      next = end;
      isOver = false;
    } else if (now >= next && ChampionController::IsNetConnected()) {
      next = now + TimeSpan::Minutes(1);
      isOver = true;
      ChampionData::IsCompletedInCurrentSession() = true;
      ChampionController::EndChampionsLeague();
    }
  }

  DateTime next;       // when the league hears of it
  bool isOver = true;  // the round; the next one's end isn't known yet
};
DESCRIBE(ChampionTimer)
