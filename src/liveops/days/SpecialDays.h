// The special days of the year, each with its own look: content/liveops/days/SpecialDays.json. What is chosen when the
// game starts holds until it ends. Objects take their part of it by a SpecialDayComponent.
#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"
#include "engine/Text.h"
#include "foundation/time/IDateTimeNowProvider.h"

struct DateRange {
  std::string _start, _end;  // "2026-12-24"; what is no date is today
  DateTime Start, End;       // both belong to it
  void AfterReading();
  bool IsInRange(DateTime value) const { return Start <= value && value <= End; }
  std::string ToString() const;
};

struct ListImage {
  std::vector<Sprite> spriteList;
};

// By keys that the components name.
struct SpecialDayData {
  ::DateRange DateRange;
  OrderedMap<std::string, ListImage> imageLists;  // one of them is drawn
  OrderedMap<std::string, Sprite> images;
  OrderedMap<std::string, TextKey> localizationKeys;
  OrderedMap<std::string, bool> objectToggles;
  OrderedMap<std::string, Template> prefab;
};

struct SpecialDaysList {
  std::vector<SpecialDayData> specialDays;  // the first that has today counts; the last is how the game usually looks

  const SpecialDayData& GetFirstAvailable(const IDateTimeNowProvider& clock) const;
  const SpecialDayData& GetLast() const;  // fails if there is none
};

class SpecialDayManager : public LastingSingleton<SpecialDayManager> {
 public:
  SpecialDaysList specialDays;
  SpecialDayData currentSpecialDay;
  const SpecialDayData& Default() const { return specialDays.GetLast(); }
  void UpdateSpecialDay();  // for what is made from now on

 private:
  void OnAwake() override { UpdateSpecialDay(); }
};
