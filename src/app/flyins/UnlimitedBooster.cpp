#include "app/flyins/UnlimitedBooster.h"

#include "engine/Log.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"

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

static DateTime Now() { return DefaultDateTimeNowProvider::Instance->UtcNow(); }

UnlimitedBooster UnlimitedBooster::Of(GiftType kind) {
  auto end = PlayerPrefsManager::GetPrefValue<std::int64_t>(KeyOf(kind));
  if (end <= 0) return {{}, false, kind};
  UnlimitedBooster booster{DateTime::FromUnixSeconds(end), false, kind};
  booster.Existed = booster.Date > Now();
  return booster;
}

void UnlimitedBooster::Start(GiftType kind, int minutes) {
  auto end = (Now() + TimeSpan::Minutes(minutes)).UnixSeconds();
  PlayerPrefsManager::SetPrefValue(KeyOf(kind), end);
}

int UnlimitedBooster::MinutesLeft() const { return Existed ? int((Date - Now()).TotalMinutes()) : 0; }
