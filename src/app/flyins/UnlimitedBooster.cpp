/*
 * Reads and extends the time for which rockets, bombs and discos are free, with one Boost for each
 * of the three. Of returns a snapshot: its Existed doesn't change when the time runs out later.
 */
#include "app/flyins/UnlimitedBooster.h"

#include "engine/Log.h"
#include "foundation/time/Boost.h"
#include "foundation/time/Clock.h"

static PlayerPrefsEnums KeyOf(GiftType kind) {
  switch (kind) {
    case GiftType::Rocket:
    case GiftType::UnlimitedRocket:
      return PlayerPrefsEnums::UnlimitedRocket;
    case GiftType::Bomb:
    case GiftType::UnlimitedBomb:
      return PlayerPrefsEnums::UnlimitedBomb;
    case GiftType::Disco:
    case GiftType::UnlimitedDisco:
      return PlayerPrefsEnums::UnlimitedDisco;
    default:
      throw std::out_of_range("there is no unlimited " + NameOf(kind));
  }
}

UnlimitedBooster UnlimitedBooster::Of(GiftType kind) {
  auto end = Boost(KeyOf(kind)).End();
  return {end, end > Clock::UtcNow(), kind};
}
void UnlimitedBooster::Add(GiftType kind, int minutes) { Boost(KeyOf(kind)).Add(minutes); }

// Cut to whole minutes: 90 seconds give 1, and 59 give 0 although the booster still runs.
int UnlimitedBooster::MinutesLeft() const { return Existed ? int((Date - Clock::UtcNow()).TotalMinutes()) : 0; }
