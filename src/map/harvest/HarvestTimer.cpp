/*
 * Stores the moment of the last harvest, shows whether a boost is active, and plays a countdown
 * when one is won. The news of a boost is kept in a static flag before a live timer is asked to
 * act, so one won where no timer lives waits for the next to be enabled. Whether crops are ripe
 * isn't decided here but in HarvestManager, by levels.
 */
#include "map/harvest/HarvestTimer.h"

#include "app/flyins/InOutManager.h"
#include "engine/Storage.h"
#include "engine/Text.h"
#include "foundation/prefs/PlayerPrefsActions.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeSerializer.h"
#include "map/harvest/HarvestBottomBar.h"
#include "map/harvest/HarvestManager.h"

DESCRIBE(HarvestTimer, DateOfExit, halfTimeFastForwardAvailable, halfTimeFastForwardTime, HarvestHalfTimeActive,
         StartHalfTimeBoostActions)

static constexpr TimeSpan waiting = TimeSpan::Hours(1);  // that is shown, from one harvest to the next

DateTime HarvestTimer::DateOfExit() {
  return DateTimeSerializer::Legacy::ParseTimestampOrDateTime(Storage::Get("DateOfExit", ""), Clock::UtcNow() - waiting,
                                                              false);
}
void HarvestTimer::SetDateOfExit(DateTime moment) {
  // Kept as text in whole seconds, so fractions of a second are lost.
  Storage::Set("DateOfExit", std::to_string(DateTimeSerializer::Timestamp::ToUnixTimeSeconds(moment)));
}
bool HarvestTimer::HarvestHalfTimeActive() { return StaticPlayerPref::HarvestBoostDateTime() > Clock::UtcNow(); }

// --- a boost has been won, on the map or elsewhere
static auto boost = PlayerPrefsActions::HalfTimeFastForwardAvailable.Always([](bool isAvailable) {
  HarvestTimer::halfTimeFastForwardAvailable = isAvailable;
  auto timer = HarvestTimer::Instance;
  if (timer && timer->IsLive()) timer->StartHalfTimeBoostActions();
});

void HarvestTimer::OnEnabled() {
  if (auto bar = HarvestBottomBar::Instance) bar->SetHarvestCountdownText("");  // left over if the last map went early
  Run(WatchBoost());
  StartHalfTimeBoostActions();
}

Routine HarvestTimer::WatchBoost() {
  // Checks at once and then each second, and looks up the bar anew, as it may come or go
  // meanwhile.
  for (;; co_await Seconds(1))
    if (auto bar = HarvestBottomBar::Instance) bar->ShowBoost(HarvestHalfTimeActive());
}

void HarvestTimer::StartHalfTimeBoostActions() {
  // The flag is cleared as it is read, so the event and OnEnabled can both call this and the
  // countdown still starts once for each boost.
  if (std::exchange(halfTimeFastForwardAvailable, false)) Run(HalfHarvestTimeActivator());
}

Routine HarvestTimer::HalfHarvestTimeActivator() {
  co_await Until(&InOutManager::GetInOutFinished);  // the gift itself
  auto passed = std::max(Clock::UtcNow() - DateOfExit(), TimeSpan());
  SetDateOfExit(Clock::UtcNow() - TimeSpan{passed.ticks / 2});
  auto harvest = HarvestManager::Instance;
  auto bar = HarvestBottomBar::Instance;
  float left = float((waiting - passed).TotalSeconds());
  // Nothing is counted down when the hour is over or the crops are ripe already.
  if (left > 0 && bar && !harvest->AreCropsReady()) {
    // Runs for halfTimeFastForwardTime seconds, whatever the frame rate.
    for (float part = 0; part < 1; part += Time::Delta() / halfTimeFastForwardTime) {
      int seconds = int(Mix(left, left / 2, part));
      // Minutes aren't padded but seconds are: 125 shows as 2:05.
      auto clock = Format("{0}:{1}{2}", seconds / 60, seconds % 60 < 10 ? "0" : "", seconds % 60);
      bar->SetHarvestCountdownText(Format(Texts::Get("nextHarvest"), clock));
      co_await NextFrame();
    }
    co_await Seconds(1);
    bar->SetHarvestCountdownText("");
  }
}
