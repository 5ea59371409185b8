// Ads between levels: when the next one is due.
#include "ads/AdsManager.h"
#include "ads/InterstitialShowPerTime.h"
#include "app/scenes/SceneManagement.h"
#include "devtools/panel/features/TestField.h"
#include "engine/Text.h"
#include "foundation/common/SlowBehaviour.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "platform/ads/Ads.h"

// A picture of one moment: range and both flags are worked out once in the constructor, so callers
// build a new one each time they show it. The range is borrowed, not owned, and null when the
// policy has none for the level.
struct AdRule {  // of a level
  explicit AdRule(int level) : policy(AdsManager::Instance->Get<InterstitialShowPerTime>()) {
    range = policy->RangeOf(level);
    isBlocked = policy->IsGivenLevelBlockedLevel(level);
    // The null test must come first, as the range is read right after it. With a Time of 90, 89.9
    // seconds are cut to 89 and are too few, while 90 is enough if an ad is also ready. A blocked
    // level doesn't count here, so both flags can be true together.
    isReady = range && range->Time <= Seconds() && Ads::Instance->IsReady(AdUnit::Interstitial);
  }
  int Seconds() const { return int(AdsManager::GetGameTimerCount()); }
  Ref<InterstitialShowPerTime> policy;
  const LevelRangeAd* range = nullptr;
  bool isBlocked = false, isReady = false;
};

class InterstitialAdsTestPopup : public Component {
 public:
  void GetLevelFormula() {
    // Without a readable number the last level is kept and its rule shown afresh, so a tap on an
    // empty field serves as a refresh.
    if (auto level = Take()) currentLevel = *level;
    ShowRule();
  }
  void SetTime() {
    if (auto seconds = Take()) AdsManager::SetGameTimerCount(*seconds);
    ShowRule();
  }
  void GetAdCount() { currentAdCount->Text = Format("Ad Count = {0}", StaticPlayerPref::InterstitialAdCount()); }

 private:
  void OnEnabled() override {
    // Each opening starts again from the player's own level; one that was asked for earlier is
    // forgotten.
    currentLevel = StaticPlayerPref::CurrentLevel();
    ShowRule();
  }
  // Clears the field only after a readable number, so a mistyped one stays there to be corrected.
  std::optional<int> Take() {
    auto number = NumberIn(inputField);
    if (number) inputField->Set("");
    return number;
  }
  void ShowRule() {
    AdRule rule(currentLevel);
    Log::Info("Current Level = {0}", currentLevel);
    Log::Info("Current Time = {0}", AdsManager::GetGameTimerCount());
    // The order matters: bought ad removal outweighs any level, and the opening level outweighs
    // the ranges. The range comes last and is tested for null before its Time is printed.
    if (StaticPlayerPref::RemoveAdsActive()) currentFormula->Text = "You have Remove Ads!";
    else if (currentLevel < rule.policy->Rules().OpeningLevel) currentFormula->Text = "Current Formula = null";
    else if (rule.range)
      currentFormula->Text =
          Format("Current Formula = {0}{1}{2}", rule.range->Time, rule.isBlocked ? " - Blocked Level!" : "",
                 rule.isReady ? " - Interstitial is Ready!" : "");
  }

  Ref<Label> currentFormula, currentAdCount;
  Ref<TextField> inputField;
  int currentLevel = 0;
};
DESCRIBE(InterstitialAdsTestPopup, currentFormula, currentAdCount, inputField, currentLevel, GetLevelFormula, SetTime,
         GetAdCount)

class AdTimerTest : public SlowBehaviour {  // at the edge of a level
  // Follows the player's current level, not the one chosen in the popup. The rule is built anew at
  // each call, so the spent time and the readiness move on.
  void SlowLateUpdate() override {
    int level = StaticPlayerPref::CurrentLevel();
    AdRule rule(level);
    if (StaticPlayerPref::RemoveAdsActive()) textTimer->Text = "You have Remove Ads!";
    else if (level < rule.policy->Rules().OpeningLevel) textTimer->Text = "Complete Opening Level";
    else if (rule.range)
      textTimer->Text =
          Format("Spent Time: {0} / {1}{2}{3}", rule.Seconds(), rule.range->Time,
                 rule.isBlocked ? "\nBlocked Level!" : "", rule.isReady ? "\nInterstitial is Ready!" : "");
  }
  Ref<Label> textTimer;
};
DESCRIBE(AdTimerTest, textTimer)
