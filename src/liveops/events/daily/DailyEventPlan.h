// The plan of daily events as a server sends it: which one runs when, and what its steps ask for and pay. After the
// last event it begins anew.
#pragma once
#include "engine/Complete.h"
#include "engine/DateTime.h"
#include "foundation/rewards/GiftAmount.h"
#include "liveops/events/daily/NewEventType.h"

struct GiftClassListDailyEvent {
  std::vector<GiftClass> giftClasses;  // amounts of unlimited gifts are minutes, whatever unit they name
};
struct NewEventStep {
  int targetAmount = 0;  // counted from the step before
  GiftClassListDailyEvent gift;
};

struct NewEvent {
  std::string eventTypeString;
  std::vector<NewEventStep> eventSteps;
  std::string startDateString;  // from its midnight in UTC
  int eventDurationDays = 0;

  NewEventType EventType() const { return type; }     // blank if a player can't get through its steps
  std::int64_t FirstDay() const { return firstDay; }  // days since the beginning of the year 1
  std::int64_t EndDay() const;                        // the first one after it
  void AfterReading();

 private:
  NewEventType type = NewEventType::blank;
  std::int64_t firstDay = 0;
};

struct RunningEvent {
  const NewEvent* event = nullptr;        // none: a gap in the plan, or no plan
  std::int64_t firstDay = 0, endDay = 0;  // of this round of the plan
  bool BeginsAfter(DateTime utc) const;
  TimeSpan TimeLeft(DateTime utc) const;
};

struct DailyEventRemoteData {
  // Two disco balls hardly ever merge, and many levels have no pink or purple balls.
  using Types = Each<NewEventType, NewEventType::blank, NewEventType::DiscoDisco, NewEventType::ballColorPink,
                     NewEventType::ballColorPurple>;
  Complete<std::vector<NewEvent>, By<"eventTypeString", Types>> events;  // in the order of their dates
  RunningEvent GetEventData(DateTime utc) const;
};
