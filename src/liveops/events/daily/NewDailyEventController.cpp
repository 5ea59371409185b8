/*
 * Runs the daily event: picks it from the plan by network time, counts what levels add and turns
 * passed steps into owed gifts. Progress waits in tempProgress until SaveTempProgress moves it
 * into player, the stored record, while gain keeps the sum for the map. Until ResetTempData, shown
 * stays at the record from before these gains, so that the change can be presented. Questions
 * about the event go through Compare, which replaces all these values when another event begins.
 */
#include "liveops/events/daily/NewDailyEventController.h"

#include "analytics/LevelAnalytics.h"
#include "app/goods/Goods.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "foundation/time/Clock.h"
#include "liveops/events/daily/InGameEventTriggerManager.h"

DESCRIBE(DailyEventLocalData, currentProgress, currentStep, hasPopupViewed)
DESCRIBE(NewDailyEventController, player, shown, tempProgress, gain, IsEventAvailable, IsCurrentEventCompleted,
         ObjectCanOpen, TempProgress, SetPopupViewed, AddProgress, SetStep, ResetData, SetEventType)

using Prefs = PlayerPrefsManager;
using Key = PlayerPrefsEnums;

// --- which event runs
void NewDailyEventController::ReadPlan() {
  auto remote = FireEventAndRemoteManager::Instance;
  if (isPlanRead || !remote || !remote->IsFetchSuccessful()) return;
  // Set before reading, so that a plan that can't be read isn't tried again at every call; the one
  // in place stays.
  isPlanRead = true;
  try {
    auto sent = FireEventAndRemoteManager::RemoteConfigGetValue<DailyEventRemoteData>("dailyEventData");
    if (sent) plan = std::move(*sent);
  } catch (const std::exception& error) {
    Log::Warning("The plan of daily events can't be read: {0}", error.what());
  }
}

// By the network's time, so that a wrong clock begins no other event.
void NewDailyEventController::Compare() {
  ReadPlan();
  auto former = std::exchange(running, plan.GetEventData(Clock::NetworkUtcNow()));
  // The first day is compared too: in a plan of one event, each round has the same pointer but
  // other days. Without an event the last record stays in memory.
  if (!running.event || (running.event == former.event && running.firstDay == former.firstDay)) return;
  if (running.BeginsAfter(Clock::NetworkUtcNow()))
    Log::Warning("dateTime = {0} - first event start dat {1}", Clock::NetworkUtcNow().ToText(),
                 running.event->startDateString);
  player = shown = Load();
  // What was pending belonged to the former event and isn't carried over.
  tempProgress = gain = 0;
  OnPlayerDataReset.Raise();
}

const NewEvent& NewDailyEventController::CurrentEvent() {
  // Stands for no event: its type is blank and it has no steps, so callers need no test for null,
  // and IsCurrentEventCompleted is true.
  static const NewEvent none;
  Compare();
  return running.event ? *running.event : none;
}
bool NewDailyEventController::IsEventAvailable() {
  return CurrentEvent().EventType() != NewEventType::blank &&
         StaticPlayerPref::LastOpenedLevel() + 1 >= StaticGameVariables::DailyEventOpeningLevel();
}
bool NewDailyEventController::IsCurrentEventCompleted() {
  return PlayerData().currentStep >= int(CurrentEvent().eventSteps.size());
}
bool NewDailyEventController::ObjectCanOpen() {
  // Asks shown and not player: when a level has passed the last step, the object must still open
  // to present the gain.
  if (!IsEventAvailable() || shown.currentStep >= int(CurrentEvent().eventSteps.size())) return false;
  return gain > 0 || InGameEventTriggerManager::CanHappen(CurrentEvent().EventType());
}
TimeSpan NewDailyEventController::RemainingTime() {
  Compare();
  return running.event ? running.TimeLeft(Clock::NetworkUtcNow()) : TimeSpan();
}

// --- the player's record. It is stored with the first thing that the player does in an event: until then the last one
// can come back, should the clock have been wrong.
static const Stored<int> endDay{"NewDailyEventEndDay"};

// Events of one type that follow each other are one to the player. One that comes back later isn't.
DailyEventLocalData NewDailyEventController::Load() const {
  bool isSameType = Prefs::GetPrefValue<std::string>(Key::NewDailyEventType) == running.event->eventTypeString;
  // With a stored end day of 110, an event of the same type that begins on day 110 goes on with
  // the record, and one from day 111 begins anew. A record without an end day is taken over.
  if (!isSameType || (endDay.Exists() && running.firstDay > endDay)) return {};
  return {Prefs::GetPrefValue<int>(Key::NewDailyEventProgress), Prefs::GetPrefValue<int>(Key::NewDailyEventStep),
          Prefs::GetPrefValue<bool>(Key::NewDailyEventHasPlayerViewed)};
}
void NewDailyEventController::Store() const {
  Prefs::SetPrefValue(Key::NewDailyEventType, running.event->eventTypeString);
  Prefs::SetPrefValue(Key::NewDailyEventProgress, player.currentProgress);
  Prefs::SetPrefValue(Key::NewDailyEventStep, player.currentStep);
  Prefs::SetPrefValue(Key::NewDailyEventHasPlayerViewed, int(player.hasPopupViewed));
  endDay = int(running.endDay);
}

DailyEventLocalData NewDailyEventController::PlayerData() {
  Compare();
  return player;
}
DailyEventLocalData NewDailyEventController::TempLocalData() {
  Compare();
  return shown;
}
int NewDailyEventController::Gain() {
  Compare();
  return gain;
}
void NewDailyEventController::ResetTempData() {
  shown = player;
  gain = 0;
}

static void ReportStart(const NewEvent& event, int step) {
  LevelAnalytics::DailyEventStepStarted.Raise(StaticPlayerPref::LastOpenedLevel(), event.eventTypeString, step,
                                              event.eventSteps[std::size_t(step)].targetAmount);
}
void NewDailyEventController::SetPopupViewed() {
  if (!IsEventAvailable() || std::exchange(player.hasPopupViewed, true)) return;
  if (!Clock::IsNetworkTimeDue()) Store();  // else it may turn out that another event runs, of which this is the record
  if (!IsCurrentEventCompleted()) ReportStart(*running.event, player.currentStep);
}

// --- what levels add
int NewDailyEventController::TempProgress() { return IsEventAvailable() ? tempProgress : 0; }

bool NewDailyEventController::TryIncreaseProgress(NewEventType type, int count) {
  // IsEventAvailable comes first: it compares, and if it is true, running.event is set.
  if (!IsEventAvailable() || running.event->EventType() != type || IsCurrentEventCompleted()) return false;
  tempProgress += count;
  return true;
}

void NewDailyEventController::SaveTempProgress() {
  if (!IsEventAvailable() || tempProgress == 0) return;
  gain += tempProgress;
  player.currentProgress += std::exchange(tempProgress, 0);
  auto& steps = running.event->eventSteps;
  // One win can pass several steps: with targets of 5 and 10, 3 stored and 14 pending make 17,
  // which leaves 12 after the first and 2 after the second, if another follows.
  while (player.currentStep < int(steps.size()) &&
         player.currentProgress >= steps[std::size_t(player.currentStep)].targetAmount)
    StepUp();
  Store();
}

void NewDailyEventController::StepUp() {
  auto& event = *running.event;
  auto& step = event.eventSteps[std::size_t(player.currentStep)];
  LevelAnalytics::DailyEventStepCompleted.Raise(event.eventTypeString, player.currentStep);
  bool isLast = ++player.currentStep == int(event.eventSteps.size());
  // Makes the entry even if the step has no gifts, for DailyEventTurn learns from it that a step
  // was passed.
  Goods::OweUntilSettled(Gifts, {});
  for (auto& [type, amount, unit] : step.gift.giftClasses) {
    Goods::Owe(Gifts, {{type, amount}});
    LevelAnalytics::DailyEventGiftEarned.Raise(event.eventTypeString, player.currentStep, {type, amount});
  }

  player.currentProgress = isLast ? 0 : player.currentProgress - step.targetAmount;  // the rest is for the next one
  if (!isLast) ReportStart(event, player.currentStep);
}

// --- for testers
void NewDailyEventController::AddProgress(int count) {
  if (count < 1 || !IsEventAvailable() || IsCurrentEventCompleted()) return;
  tempProgress += count;
  SaveTempProgress();
}
void NewDailyEventController::SetStep(int step) {
  if (!IsEventAvailable()) return;
  // Goes only forward, and owes no gifts for steps that are skipped: at step 2 of 5, a 1 stays at
  // 2 and a 9 becomes 5, which completes the event.
  player.currentStep = std::clamp(step, player.currentStep, int(running.event->eventSteps.size()));
  Renew();
}
void NewDailyEventController::ResetData() {
  if (!IsEventAvailable()) return;
  player = {};
  Renew();
}
void NewDailyEventController::SetEventType(NewEventType type) {
  Compare();
  auto isCurrent = [this](auto& event) { return &event == running.event; };
  // The running event is const, so the one that can be changed is looked up in the plan. If no
  // event runs none is found, and Renew, whose Store needs one, isn't reached.
  auto event = std::ranges::find_if(plan.events, isCurrent);
  if (event == plan.events.end()) return;
  event->eventTypeString = NameOf(type);
  event->AfterReading();
  Renew();
}
void NewDailyEventController::Renew() {
  Store();
  ResetTempData();
  OnPlayerDataReset.Raise();
}
