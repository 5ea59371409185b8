// What the calendar says about bundles, by the device's local time.
#pragma once
#include "engine/DateTime.h"
#include "foundation/remote/Campaign.h"

struct GameEconomyClass;

// Two groups of bundles take turns by the hour. The first begins at midnight.
struct CampaignGroup {
  std::string name;  // "A" or "B"
  DateTime end;
};
CampaignGroup GetCampaignGroup(DateTime now, const GameEconomyClass& economy);

// The feast that dresses them up; Blank if there is none that day.
SpecialDaysEnum GetSpecialDay(DateTime day, const std::vector<SpecialDays>& specialDays);
