/*
 * Derives the group whose turn it is and the feast of the day from the arguments alone, keeping no
 * state.
 */
#include "store/bundles/CampaignSchedule.h"

#include "foundation/remote/GameEconomyClass.h"

CampaignGroup GetCampaignGroup(DateTime now, const GameEconomyClass& economy) {
  int hoursOfA = economy.campaingGroupALifeTime, hoursOfBoth = hoursOfA + economy.campaingGroupBLifeTime;
  // With 4 hours of A and 2 of B, 15:20 gives 15 % 6 = 3, so A until 16:00, and 17:20 gives 5, so
  // B until 18:00.
  int passed = hoursOfBoth > 0 ? now.Hour() % hoursOfBoth : now.Hour();
  bool isA = passed < hoursOfA;
  DateTime hour = now.Date() + TimeSpan::Hours(now.Hour());
  return {isA ? "A" : "B", hour + TimeSpan::Hours((isA ? hoursOfA : hoursOfBoth) - passed)};
}

static bool Includes(const SpecialDays& feast, DateTime date) {
  // Orders dates within a year: 24 December is 1224 and 2 January is 102, so a feast between them
  // has first > last.
  auto place = [](int month, int day) { return month * 100 + day; };
  int today = place(date.Month(), date.Day());
  int first = place(feast.startAppearDateMonth, feast.startAppearDateDay);
  int last = place(feast.endAppearDateMonth, feast.endAppearDateDay);
  if (first > last) return today >= first || today <= last;  // over the turn of the year
  return first <= today && today <= last;
}

// Where active feasts overlap, the last row wins.
SpecialDaysEnum GetSpecialDay(DateTime day, const std::vector<SpecialDays>& specialDays) {
  auto found = SpecialDaysEnum::Blank;
  for (auto& feast : specialDays)
    if (feast.active && Includes(feast, day)) found = feast.specialDaySelect;
  return found;
}
