// How many lost levels the player may still continue for a video today.
#include "analytics/LevelAnalytics.h"
#include "engine/DateTime.h"
#include "foundation/prefs/StaticPlayerPref.h"

static constexpr int eachDay = 1;

static auto count = LevelAnalytics::GetRewardedVideoCount.Always([] {
  bool isNewDay = StaticPlayerPref::PlayOnRewardedUseDate() != DeviceClock::Now().Date();
  if (isNewDay) playOnRemainingCount = eachDay;
  return playOnRemainingCount.Get();
});
