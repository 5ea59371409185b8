/*
 * Turns an event's record into running state, counts what happens in levels towards its limits,
 * and finds milestones that are reached but unpaid. New and saved events pass through the same
 * constructor, which evens out the lists so that the loops below can index them side by side.
 * GetCompletedCollectibles and NameOfReached describe the same milestones if nothing is counted or
 * marked in between; MarkPaid later sets those that the name lists.
 */
#include "liveops/events/collectible/EventData.h"

#include "engine/ReadNumber.h"
#include "foundation/rewards/GiftTypeExtensions.h"
#include "foundation/time/DateTimeSerializer.h"
#include "foundation/time/Dates.h"

// --- making
static EventSaveData Begin(std::string key, const EventRemoteData& remote) {
  EventSaveData data;
  static_cast<EventRules&>(data) = remote;
  data.EventName = std::move(key);
  return data;
}
EventData::EventData(std::string key, const EventRemoteData& remote) : EventData(Begin(std::move(key), remote)) {}

EventData::EventData(EventSaveData saved) : EventSaveData(std::move(saved)) {
  static const DateTime longAgo(1900, 1, 1);
  StartDate = DateTimeSerializer::Timestamp::FromText(StartDateString, longAgo);
  EventTime = TimeSpan::Seconds(ReadNumber<int>(EventTimeString).value_or(0));

  auto& collectibles = EventCollectibleTypesList;
  auto count = collectibles.CollectiblesDataList.size();
  if (collectibles.CollectibleStatus.size() < count) collectibles.CollectibleStatus.resize(count);
  // Progress is kept, and new collectibles start at 0. A missing EventMaxLevel becomes 0, and such
  // a collectible never counts, as 0 >= 0 skips it.
  EventCurrentLevel.resize(count);
  EventMaxLevel.resize(count);
  auto& milestones = EventCollectibleMilestonesList.MilestonesPerCollectibleList;
  milestones.resize(count, {{}, {}});
  // Status lists grow here but are not cut, so payments already marked stay. ForEachReached reads
  // a status for each milestone and needs them this long.
  for (auto& its : milestones)
    if (its.MilesoneStatusList.size() < its.MilestoneList.size())
      its.MilesoneStatusList.resize(its.MilestoneList.size());
  for (auto& concept_ : EventCollectibleRewardsByConcepts.Concepts)
    for (auto& rewards : concept_.RewardsPerMileStoneList) rewards.isRewardGiven = false;
}

// --- time. The start is a clock value: the same on all clocks of the world.
static DateTime OnThisClock(DateTime value) {
  // The same ticks are taken as local time: a start at 09:00 is 07:00 UTC on a clock two hours
  // ahead, and 14:00 UTC on one five hours behind.
  return DateTime::FromTicks(value.Ticks(), DateTime::Kind::Local).ToUtc();
}
DateTime EventData::End() const { return OnThisClock(StartDate + EventTime); }
TimeSpan EventData::GetLeftoverTime() const { return Dates::TimeLeft(End()); }
bool EventData::GetIsEventFinished() const { return Dates::IsOver(End(), true); }
bool EventData::IsLive() const { return OnThisClock(StartDate) <= Dates::Now() && !Dates::IsOver(End()); }

// --- counting
bool EventData::CheckForCollectiblesAndAdd(const CollectiblesData& happening) {
  bool hasCounted = false;
  auto& collectibles = EventCollectibleTypesList.CollectiblesDataList;
  for (std::size_t i = 0; i < collectibles.size(); ++i) {
    // One happening can raise several collectibles, each by 1. At 9 of 10 it becomes 10, and from
    // then on that collectible is skipped.
    if (!collectibles[i].Counts(happening) || EventCurrentLevel[i] >= EventMaxLevel[i]) continue;
    ++EventCurrentLevel[i];
    hasCounted = true;
  }
  return hasCounted;
}

bool EventData::IsEventDone() const {
  for (std::size_t i = 0; i < EventCurrentLevel.size(); ++i)
    if (EventCurrentLevel[i] < EventMaxLevel[i]) return false;
  return !CheckForCompletedCollectibles();
}

// --- milestones
template <class F> void EventData::ForEachReached(F visit) const {
  // Milestones 5 and 10 at level 7: the first is visited, the second not. Once its isSet is true,
  // a milestone is passed over.
  auto& all = EventCollectibleMilestonesList.MilestonesPerCollectibleList;
  for (std::size_t i = 0; i < EventCurrentLevel.size(); ++i)
    for (std::size_t j = 0; j < all[i].MilestoneList.size(); ++j)
      if (!all[i].MilesoneStatusList[j].isSet && EventCurrentLevel[i] >= all[i].MilestoneList[j]) visit(i, j);
}

bool EventData::CheckForCompletedCollectibles() const {
  bool isAny = false;
  ForEachReached([&](auto, auto) { isAny = true; });
  return isAny;
}

// A newer server may name others.
static bool IsKnown(EventRewards kind) {
  // Compared by number, since a kind that this game doesn't have is still a number in the enum's
  // type.
  return kind != EventRewards::NoReward && std::ranges::count(AllOf<EventRewards>(), int(kind), &EnumEntry::value) > 0;
}

std::vector<GiftAmount> EventData::GetCompletedCollectibles(int conceptLevel) const {
  std::vector<GiftAmount> gifts;
  auto& concepts = EventCollectibleRewardsByConcepts.Concepts;
  // Must come before size() - 1, which would wrap around for an empty list.
  if (concepts.empty()) return gifts;
  auto& lists = concepts[std::min(std::size_t(conceptLevel), concepts.size() - 1)].RewardsPerMileStoneList;
  ForEachReached([&](std::size_t, std::size_t milestone) {
    // Rewards go by milestone, not by collectible: the first milestones of two collectibles both
    // pay lists[0]. One past the end pays nothing, yet NameOfReached still names it.
    if (milestone >= lists.size()) return;
    auto& [kinds, amounts, isGiven] = lists[milestone];
    for (std::size_t k = 0; k < std::min(kinds.size(), amounts.size()); ++k)
      if (IsKnown(kinds[k]) && amounts[k] > 0) gifts.push_back({ToGiftType(kinds[k]), amounts[k]});
  });
  return gifts;
}

// "Event1 1766656800 0.0 0.1 "
std::string EventData::Name() const { return EventName + " " + StartDateString + " "; }
std::string EventData::NameOfReached() const {
  std::string name = Name();
  // Each entry has a space on both sides, the first one thanks to Name(). MarkPaid looks for " 1.1
  // ", which is found neither in " 11.1 " nor in " 1.10 ".
  ForEachReached([&](auto collectible, auto milestone) { name += Format("{0}.{1} ", collectible, milestone); });
  return name;
}

void EventData::MarkPaid(const std::string& name) {
  // Name() includes the start, so a name from another run of the same event, with another start,
  // marks nothing here.
  if (!name.starts_with(Name())) return;
  auto& all = EventCollectibleMilestonesList.MilestonesPerCollectibleList;
  for (std::size_t i = 0; i < all.size(); ++i)
    for (std::size_t j = 0; j < all[i].MilesoneStatusList.size(); ++j)
      if (name.find(Format(" {0}.{1} ", i, j)) != name.npos) all[i].MilesoneStatusList[j].isSet = true;
}
