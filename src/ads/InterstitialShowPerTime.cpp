/*
 * Counts the seconds spent in levels to decide whether an ad may follow a level, and greets a
 * player who comes back to the map with one. A loaded level scene starts the count, OnUpdate feeds
 * it, and CanShowInterstitial compares it with the time of the level's range. Ads that are shown
 * or closed clear it through ResetTime, which also starts the cooldown that MayGreet checks.
 * OnPause has to run before OnFocus, as it notes whether the player left from a place where a
 * greeting may follow.
 */
#include "ads/InterstitialShowPerTime.h"

#include "ads/AdsManager.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/VersionedData.h"

struct InterstitialPerData {
  ::InterstitialPerTime InterstitialPerTime;
};
struct InterstitialSystemShowCondition {
  int AdShowCooldown = 0;              // seconds after any ad, in which none greets the player
  std::vector<Popups> PositivePopups;  // that give or sell something: who leaves from there isn't greeted either
};
DESCRIBE(LevelRangeAd, StartRange, EndRange, Time)
DESCRIBE(InterstitialPerTime, ShowInterstitial, BlockedLevels, LevelRanges, IsOnAppPauseUsing, OpeningLevel)
DESCRIBE(InterstitialPerData, InterstitialPerTime)
DESCRIBE(VersionedData<InterstitialPerData>, data, version)
DESCRIBE(InterstitialSystemShowCondition, AdShowCooldown, PositivePopups)
DESCRIBE(InterstitialShowPerTime, rules, GameTimeCount, CanShowInterstitial)

static const Table<InterstitialSystemShowCondition> condition{"ads/InterstitialSystemShowCondition.json"};

void InterstitialShowPerTime::OnAwake() {
  TakeRules();
  SceneManagement::SceneLoaded.Add(this, [this](SceneType scene) {
    _isCounting = scene == SceneType::Level && StaticPlayerPref::CurrentLevel() >= rules.OpeningLevel;
  });
  // An interstitial resets the count only when it closes, a rewarded ad only when it is shown, and
  // other units at both moments.
  Ads::Instance->Shown.Add(this, [this](AdUnit unit) {
    if (unit != AdUnit::Interstitial) ResetTime();
  });
  Ads::Instance->Closed.Add(this, [this](AdUnit unit) {
    if (unit != AdUnit::Rewarded) ResetTime();
  });
}

void InterstitialShowPerTime::TakeRules() {
  auto newest = VersionedData<InterstitialPerData>::LoadFromRemoteConfigIfNewer("AdsPerTimeData").InterstitialPerTime;
  // Equal rules return early, so that taking them again doesn't throw away the seconds already
  // counted.
  if (newest == rules) return;
  rules = std::move(newest);
  GameTimeCount = 0;
  _isCounting = false;
}

// --- at a level's end
void InterstitialShowPerTime::OnUpdate() {
  if (_isCounting) GameTimeCount += Time::Delta();
}
void InterstitialShowPerTime::ResetTime() {
  GameTimeCount = 0;
  _showAdPausing = false;
  // With a cooldown of 30 and a clock at 100, no greeting comes before 130.
  cooldownEnd = Time::Now() + condition->AdShowCooldown;
}

bool InterstitialShowPerTime::IsGivenLevelBlockedLevel(int level) const {
  return std::ranges::count(rules.BlockedLevels, level) > 0;
}
const LevelRangeAd* InterstitialShowPerTime::RangeOf(int level) const {
  auto& ranges = rules.LevelRanges;
  if (ranges.empty() || level < rules.OpeningLevel) return nullptr;
  auto range = std::ranges::find_if(ranges, [&](auto& r) { return r.StartRange <= level && level <= r.EndRange; });
  // With ranges 1-10 and 15-20, level 25 finds none and steps back to the last, while level 12
  // lies in a gap and gets none. This relies on the last range in the list being the highest. The
  // pointer that is returned leads into the rules, so it must not be kept across TakeRules.
  if (range == ranges.end() && level > ranges.back().EndRange) --range;
  return range == ranges.end() ? nullptr : &*range;
}
bool InterstitialShowPerTime::CheckCounterGreaterThanAdTime(int level) const {
  auto* range = RangeOf(level);
  return range && GameTimeCount >= range->Time;
}

bool InterstitialShowPerTime::CanShowInterstitial(int currentLevel) {
  if (StaticPlayerPref::RemoveAdsActive() || !rules.ShowInterstitial || IsGivenLevelBlockedLevel(currentLevel) ||
      !CheckCounterGreaterThanAdTime(currentLevel) || !Ads::Instance->IsReady(AdUnit::Interstitial))
    return false;
  Log::Info("InterstitialShowPerTime | Interstitial showed game timer : {0}", GameTimeCount);
  // A yes has this side effect, so ask only when the ad is to follow. The seconds themselves stay
  // until ResetTime.
  _isCounting = false;
  return true;
}

// --- when the player comes back
static bool IsGivingOrSelling(Ref<Object> window) {
  // No window, or one without PopupEnums, counts as neither, so the greeting stays possible.
  auto popup = window ? window->Get<PopupEnums>() : nullptr;
  return popup && std::ranges::count(condition->PositivePopups, popup->popupEnum) > 0;
}
// Leaving from anywhere else changes nothing: an ad that could not come the last time still can.
void InterstitialShowPerTime::OnPause(bool isPaused) {
  auto windows = WindowManager::Instance;
  bool isAtRoad = SceneManagement::IsCurrentSceneMap() && windows && windows->IsMapTabActive();
  if (isPaused && isAtRoad) _showAdPausing = !IsGivingOrSelling(windows->activeWindow);
}

bool InterstitialShowPerTime::MayGreet() const {
  int level = StaticPlayerPref::CurrentLevel();
  return rules.ShowInterstitial && rules.IsOnAppPauseUsing && !StaticPlayerPref::RemoveAdsActive() &&
         SceneManagement::IsCurrentSceneMap() && level >= rules.OpeningLevel && !IsGivenLevelBlockedLevel(level) &&
         Time::Now() >= cooldownEnd && Ads::Instance->IsReady(AdUnit::AppOpen);
}
void InterstitialShowPerTime::OnFocus(bool hasFocus) {
  if (!hasFocus || !_showAdPausing || !MayGreet()) return;
  AdsManager::ShowInterstitialPausing();
  // This clears _showAdPausing, so gaining focus again without a new pause on the map brings no
  // second ad.
  ResetTime();
}
