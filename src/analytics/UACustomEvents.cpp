/*
 * Decides which remotely configured events a player has earned and sends each at most once under
 * its name. A completed fetch replaces the list of events; a check walks through it, takes a fresh
 * picture of the player for each event not yet sent, and tries the kinds of conditions in a fixed
 * order. The first one met is enough. A stored flag then bars the event, before attribution,
 * analytics and the listeners of OnEventSent hear of it.
 */
#include "analytics/UACustomEvents.h"

#include "analytics/AdjustSessionEventManager.h"
#include "analytics/EventManager.h"
#include "analytics/GameplayDurationCounter.h"
#include "analytics/RevenueReports.h"
#include "engine/Service.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "platform/analytics/Analytics.h"

// The keys of the JSON are these field names, so renaming a field breaks the configuration.
// AfterReading is the hook that marks a condition as present.
DESCRIBE(UACondition, isPurchaser, ARPU, LevelAchievement, SessionCount, RewardedShow, CombinationOfRewardeds,
         Retention, Duration, CohortDay, AfterReading)
DESCRIBE(UACustomEvent, EventName, AdjustEventToken, _uaConditions)
DESCRIBE(UACustomEventList, UACustomEvents)

// --- the player
UAEventData UAEventData::Current() {
  using Key = PlayerPrefsEnums;
  UAEventData player;
  player.CohortDays = std::max(0, int(AdjustSessionEventManager::SinceFirstSession().TotalDays()));  // a clock set back
  player.SessionCount = PlayerPrefsManager::GetPrefValue<int>(Key::sessionCount);
  // Cut to whole minutes: 179 gives 2.
  player.GameplayDuration = int(GameplayDurationCounter::GameplayDuration / 60);
  // The enum runs from 0 to 2, hence the clamp: no or one kind of video is Single, two are Double,
  // three or more are Multiple.
  player.CombinationOfRewardeds = RewardedCombinations(std::clamp(RevenueReports::KindsOfVideos() - 1, 0, 2));
  player.CompletedRewardedVideo = RevenueReports::CompletedRewardedVideo;
  player.LastOpenedLevel = StaticPlayerPref::LastOpenedLevel();
  player.TotalRevenue = EventManager::TotalRevenue;
  player.IsPurchaser = PlayerPrefsManager::GetPrefValue<int>(Key::buyer) > 0;
  return player;
}

// --- the conditions, in the order in which they are tried
struct ConditionKind {
  // The name is the key in _uaConditions, the other text is what analytics gets. Where hasLastDay
  // is false, CohortDay is ignored.
  const char *name, *reportedAs;
  bool hasLastDay;
  bool (*isMet)(const UAEventData& player, const UACondition& wanted);
};
// The order decides what is reported when several conditions are met: a buyer who also has the
// level is "From Purchaser" if the event asks for both.
static constexpr ConditionKind kinds[] = {
    {"PurchaserCondition", "From Purchaser", false,
     [](auto& player, auto& wanted) { return player.IsPurchaser && wanted.isPurchaser; }},
    {"ARPUCondition", "From ARPU", true, [](auto& player, auto& wanted) { return player.TotalRevenue >= wanted.ARPU; }},
    {"LevelCondition", "From LevelAchievement", true,
     [](auto& player, auto& wanted) { return player.LastOpenedLevel >= wanted.LevelAchievement; }},
    {"SessionCondition", "From SessionCount", true,
     [](auto& player, auto& wanted) { return player.SessionCount >= wanted.SessionCount; }},
    {"RewardedShowCondition", "From RewardedShow", true,
     [](auto& player, auto& wanted) { return player.CompletedRewardedVideo >= wanted.RewardedShow; }},
    {"RewardedCombinationCondition", "From CombinationOfRewardeds", true,
     [](auto& player, auto& wanted) { return player.CombinationOfRewardeds >= wanted.CombinationOfRewardeds; }},
    {"RetentionCondition", "From Retention", false,
     [](auto& player, auto& wanted) { return player.CohortDays >= wanted.Retention; }},
    {"GameplayDurationCondition", "From Duration", true,
     [](auto& player, auto& wanted) { return player.GameplayDuration >= wanted.Duration; }},
};

std::string UACustomEvent::MetCondition(const UAEventData& player) const {
  for (auto& kind : kinds) {
    auto* wanted = _uaConditions.Find(kind.name);
    // The last day itself still counts. With LevelAchievement 20 and CohortDay 3, a player whose
    // last opened level is 21 meets the condition on day 3 but not on day 4. The null check has to
    // come first, as a kind may be missing from the event.
    bool isInTime = wanted && wanted->isThere && (!kind.hasLastDay || player.CohortDays <= wanted->CohortDay);
    if (isInTime && kind.isMet(player, *wanted)) return kind.reportedAs;
  }
  return "";
}

// --- sending
void UACustomEvent::CheckIfEventCanBeSent() const {
  // The flag hangs on the event's name alone: an event renamed in the configuration can be sent
  // again, while one with new conditions under its old name can't.
  auto sentFlag = EventName + " Sent";
  if (Storage::Exists(sentFlag)) return;
  auto condition = MetCondition(UAEventData::Current());
  if (condition.empty()) return;
  // Set before sending, so a listener that starts another check doesn't send the event twice.
  Storage::Set(sentFlag, 1);
  EventManager::AdjustEvent(AdjustEventToken);
  Analytics::Instance->Send(EventName, {{"IsCustomEvent", "True"}, {"ConditionName", condition}});
  UACustomEventsController::OnEventSent.Raise(EventName, condition);
}

class UACustomEvents : public Entity {  // of this run
 public:
  static inline Service<UACustomEvents> Instance;
  UACustomEventList list;
};
DESCRIBE(UACustomEvents, list)

void UACustomEventsController::CheckEventsCanBeSent() {
  for (auto& event : UACustomEvents::Instance->list.UACustomEvents) event.CheckIfEventCanBeSent();
}

static auto fetched = FireEventAndRemoteManager::OnFetchCompletedStatic.Always([](bool) {
  auto remote = FireEventAndRemoteManager::Instance;
  if (!remote || !remote->IsFetchSuccessful()) return;
  try {
    auto list = FireEventAndRemoteManager::RemoteConfigGetValue<UACustomEventList>("UACustomEvents");
    // A fetch without a value empties the list, whereas one that can't be read throws before the
    // assignment and leaves the old list in place.
    UACustomEvents::Instance->list = list.value_or(UACustomEventList());
  } catch (const std::exception& e) {
    Log::Warning("UACustomEvents stay as they were: {0}", e.what());
  }
});
