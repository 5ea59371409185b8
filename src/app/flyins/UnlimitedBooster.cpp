#include "app/flyins/UnlimitedBooster.h"

#include "engine/Log.h"
#include "foundation/prefs/PlayerPrefsManager.h"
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
  auto key = KeyOf(kind);
  if (PlayerPrefsManager::GetPrefValue<std::string>(key).empty()) return {{}, false, kind};
  auto end = DateTime::FromUnixSeconds(PlayerPrefsManager::GetPrefValue<std::int64_t>(key));
  return {end, end > Clock::UtcNow(), kind};
}

void UnlimitedBooster::Start(GiftType kind, int minutes) {
  auto end = (Clock::UtcNow() + TimeSpan::Minutes(minutes)).UnixSeconds();
  PlayerPrefsManager::SetPrefValue(KeyOf(kind), end);
}

int UnlimitedBooster::MinutesLeft() const { return Existed ? int((Date - Clock::UtcNow()).TotalMinutes()) : 0; }
