/*
 * Chooses the look of the day from the list and keeps it for the components. After reading, each
 * range turns its texts into dates; when the manager awakes, it takes the first entry whose range
 * holds today, or else the last. The choice is copied into currentSpecialDay, where the components
 * and the snow on the map find it by key.
 */
#include "liveops/days/SpecialDays.h"

#include "foundation/time/Clock.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/DefaultDateTimeNowProvider.h"
#include "level/view/GameplayBackgroundManager.h"

DESCRIBE(DateRange, _start, _end, AfterReading)
DESCRIBE(ListImage, spriteList)
DESCRIBE(SpecialDayData, DateRange, imageLists, images, localizationKeys, objectToggles, prefab)
DESCRIBE(SpecialDaysList, specialDays)
DESCRIBE(SpecialDayManager, specialDays, currentSpecialDay, UpdateSpecialDay)

// The looks that the list uses.
static const Table<SpecialDayData> looks{"liveops/days/looks/"};

void DateRange::AfterReading() {
  // Asked once, so that both ends fall back on the same day.
  auto today = Clock::Today();
  Start = DateTimeSerializer::Date::FromDateString(_start, today);
  End = DateTimeSerializer::Date::FromDateString(_end, today);
}

std::string DateRange::ToString() const {
  using Text = DateTimeSerializer::Date;
  return "(" + Text::ToDateString(Start) + "-" + Text::ToDateString(End) + ")";
}

const SpecialDayData& SpecialDaysList::GetFirstAvailable(const IDateTimeNowProvider& clock) const {
  // Order decides where ranges overlap: a short feast must stand before a longer season around it.
  // The last entry serves as the fallback whatever its own range says.
  auto day = std::ranges::find_if(specialDays, [&](auto& d) { return d.DateRange.IsInRange(clock.Today()); });
  return day == specialDays.end() ? GetLast() : *day;
}

const SpecialDayData& SpecialDaysList::GetLast() const {
  if (specialDays.empty()) throw std::runtime_error("there are no special days, nor usual ones");
  return specialDays.back();
}

void SpecialDayManager::UpdateSpecialDay() {
  currentSpecialDay = specialDays.GetFirstAvailable(*DefaultDateTimeNowProvider::Instance);
  Log::Info("Special day: {0}", currentSpecialDay.DateRange.ToString());
}

static auto snow = GameplayBackgroundManager::HasMapSnow.Always([] {
  auto days = SpecialDayManager::Instance;
  auto* isThere = days ? days->currentSpecialDay.objectToggles.Find("snow") : nullptr;
  // No manager or no such key means no snow.
  return isThere && *isThere;
});
