/*
 * Stores a boost's end as Unix seconds and its length in minutes under a second key, and works out
 * what is left from Clock::UtcNow(). End() reads both values, so they have to be written together.
 */
#include "foundation/time/Boost.h"

#include "engine/Log.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/Dates.h"

using Prefs = PlayerPrefsManager;

static std::string MinutesKey(PlayerPrefsEnums key) { return Prefs::GetKeyFor(key) + "Minutes"; }

DateTime Boost::End() const {
  auto stored = Prefs::GetPrefValue<std::string>(key);
  auto end = DateTimeSerializer::Timestamp::FromText(stored, DateTime::FromUnixSeconds(0));
  if (end <= Clock::UtcNow()) return end;
  static constexpr int aWeek = 7 * 24 * 60;  // older versions didn't store it
  return Dates::BoostEnd(Prefs::GetKeyFor(key), end, TimeSpan::Minutes(Storage::Get(MinutesKey(key), aWeek)));
}
TimeSpan Boost::Left() const { return std::max(TimeSpan(), End() - Clock::UtcNow()); }

void Boost::Add(int minutes) const {
  // Left() must be read before either value is overwritten. With 20 minutes left, Add(30) stores
  // 50 minutes and an end 50 minutes after the stamp.
  auto all = Left() + TimeSpan::Minutes(minutes);
  // Rounded up, so the stored length is not shorter than the real one.
  Storage::Set(MinutesKey(key), int(std::ceil(all.TotalMinutes())));
  Store(Dates::Stamp() + all);
}
void Boost::Stop() const { Store(DateTime::FromUnixSeconds(0)); }
void Boost::Store(DateTime end) const { Prefs::SetPrefValue(key, Format("{0}", end.UnixSeconds())); }
