/*
 * Stores which wheels were turned as a bound, up to which all count, plus single levels above it.
 * Add loads, appends and saves; Save writes the claim level both as a preference and inside the
 * JSON, and Load uses the JSON only while the two agree.
 */
#include "liveops/events/wheel/TurnedWheels.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"

using Prefs = PlayerPrefsManager;
static constexpr auto lastClaim = PlayerPrefsEnums::luckyWheelClaimLevel;  // how far the player was then

DESCRIBE(WheelsTurned, LastClaim, AllUpTo, Levels)
static const Stored<std::string> stored{"luckyWheelsTurned"};

// Older versions stored only lastClaim: all wheels up to there were turned.
WheelsTurned TurnedWheels::Load() {
  int claim = Prefs::GetPrefValue<int>(lastClaim);
  try {
    auto wheels = stored.Exists() ? FromJson<WheelsTurned>(stored.Get()) : WheelsTurned();
    if (stored.Exists() && wheels.LastClaim == claim) return wheels;
  } catch (const std::exception& error) {
    Log::Warning("Which wheels were turned can't be read: {0}", error.what());
  }
  // If the preference says 40 and the JSON 30, or the JSON can't be read, all wheels up to 40
  // count as turned.
  return {claim, claim, {}};
}

void WheelsTurned::MergeWith(const WheelsTurned& elsewhere) {
  LastClaim = std::max(LastClaim, elsewhere.LastClaim);
  AllUpTo = std::max(AllUpTo, elsewhere.AllUpTo);
  std::set<int> single(Levels.begin(), Levels.end());
  single.insert(elsewhere.Levels.begin(), elsewhere.Levels.end());
  // Bounds 20 and 10 with singles 12, 25 and 18, 30 give 20 with 25 and 30; the set sorts and
  // drops duplicates.
  Levels.assign(single.upper_bound(AllUpTo), single.end());
}

bool TurnedWheels::Has(int level) {
  auto wheels = Load();
  return level <= wheels.AllUpTo || std::ranges::count(wheels.Levels, level) > 0;
}
void TurnedWheels::Add(int level) {
  auto wheels = Load();
  wheels.Levels.push_back(level);
  wheels.LastClaim = StaticPlayerPref::LastOpenedLevel();
  Save(wheels);
}
void TurnedWheels::Save(const WheelsTurned& wheels) {
  Prefs::SetPrefValue(lastClaim, wheels.LastClaim);
  stored = ToJson(wheels);
}
