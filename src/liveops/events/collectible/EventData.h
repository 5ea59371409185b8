// One collectible event: what of it the player has collected, and which of its milestones are reached and paid.
#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"
#include "foundation/rewards/GiftAmount.h"
#include "liveops/events/collectible/EventRecords.h"

class EventData : public EventSaveData {
 public:
  EventData() = default;
  explicit EventData(EventSaveData saved);
  EventData(std::string key, const EventRemoteData& remote);  // the key is its name from now on

  // --- time, by the device's clock, as Dates say. Texts that are no numbers make an event that is over.
  TimeSpan GetLeftoverTime() const;  // never below 0
  bool IsLive() const;               // it has begun, and isn't over
  bool GetIsEventFinished() const;   // the network's time says so, too: what was collected can be forgotten

  // --- counting
  bool CheckForCollectiblesAndAdd(const CollectiblesData& happening);                 // whether it counted
  int Count() const { return EventCurrentLevel.empty() ? 0 : EventCurrentLevel[0]; }  // of the first collectible,
  int Most() const { return EventMaxLevel.empty() ? 0 : EventMaxLevel[0]; }           // which windows show
  bool IsEventDone() const;                                                           // all has been collected and paid

  // --- milestones
  bool CheckForCompletedCollectibles() const;  // one is reached and not yet paid
  // What reached milestones pay. `conceptLevel` is how far the player has come: past the last one, that counts.
  std::vector<GiftAmount> GetCompletedCollectibles(int conceptLevel) const;
  // Names just these milestones of just this event, for who owes their gifts; and marks those that were so named.
  std::string NameOfReached() const;
  void MarkPaid(const std::string& name);

  Ref<Object> EventGameObject, EventMapButton;  // its window and its button on the map; none until its content is there

 private:
  template <class F> void ForEachReached(F visit) const;  // unpaid ones: visit(collectible, milestone)
  std::string Name() const;
  DateTime End() const;
  DateTime StartDate;
  TimeSpan EventTime;
};
