// Says when an ad may fill the screen: at a level's end, after so many seconds in levels since the last one, and when
// the player comes back to the map from another app. How many seconds, and from which level on, the server can change.
#pragma once
#include "app/popups/Popups.h"
#include "engine/Component.h"

struct LevelRangeAd {
  int StartRange = 0, EndRange = 0;  // levels, both included
  float Time = 0;                    // seconds in levels until the next ad
  bool operator==(const LevelRangeAd&) const = default;
};

struct InterstitialPerTime {
  bool ShowInterstitial = false;  // off: no such ads at all
  std::vector<int> BlockedLevels;
  std::vector<LevelRangeAd> LevelRanges;  // levels beyond the last are as the last
  bool IsOnAppPauseUsing = false;         // also when the player comes back
  int OpeningLevel = 0;
  bool operator==(const InterstitialPerTime&) const = default;
};

class InterstitialShowPerTime : public Component {
 public:
  bool ShowInterstitial() const { return rules.ShowInterstitial; }
  bool CanShowInterstitial(int currentLevel);  // and one is ready. Then no more seconds count in this level
  const InterstitialPerTime& Rules() const { return rules; }
  const LevelRangeAd* RangeOf(int level) const;  // none: it has no such ads
  bool IsGivenLevelBlockedLevel(int level) const;
  void TakeRules();  // the newest known. Others than before begin to count in the next level

  float GameTimeCount = 0;  // seconds in levels since the last ad, of whatever kind

 private:
  void OnAwake() override;
  void OnUpdate() override;
  void OnPause(bool isPaused) override;
  void OnFocus(bool hasFocus) override;
  bool CheckCounterGreaterThanAdTime(int level) const;
  bool MayGreet() const;  // with an ad
  void ResetTime();

  InterstitialPerTime rules;
  bool _isCounting = false;
  bool _showAdPausing = false;  // when the player comes back, there may be one
  double cooldownEnd = 0;       // until then there is none for who comes back
};
