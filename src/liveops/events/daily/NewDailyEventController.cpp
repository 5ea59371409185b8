#include "liveops/events/daily/NewDailyEventController.h"

#include "analytics/LevelAnalytics.h"
#include "app/goods/Goods.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "foundation/time/NetworkTimeManager.h"

DESCRIBE(DailyEventLocalData, currentStep, currentProgress)
DESCRIBE(NewDailyEventController, IsEventAvailable, IsCurrentEventCompleted, ObjectCanOpen, PlayerData, TempLocalData,
         Gain, TempProgress)

using Key = PlayerPrefsEnums;

// Events of one type that follow each other are one to the player. One that comes back later isn't.
static const Stored<int> endDay{"NewDailyEventEndDay"};

// --- which event runs
void NewDailyEventController::ReadPlan() {
  auto remote = FireEventAndRemoteManager::Instance;
  if (isPlanRead || !remote || !remote->IsFetchSuccessful()) return;
  isPlanRead = true;
  try {
    auto sent = FireEventAndRemoteManager::RemoteConfigGetValue<DailyEventRemoteData>("dailyEventData");
    if (sent) plan = std::move(*sent);
  } catch (const std::exception& error) {
    Log::Warning("The plan of daily events can't be read: {0}", error.what());
  }
}

static DateTime Now() {
  auto clock = NetworkTimeManager::Instance;
  return clock ? clock->UtcNow() : DeviceClock::UtcNow();
}

bool NewDailyEventController::IsOfRunningEvent() const {
  bool isSameType =
      PlayerPrefsManager::GetPrefValue<std::string>(Key::NewDailyEventType) == running.event->eventTypeString;
  return isSameType && (!endDay.Exists() || running.firstDay <= endDay);
}
void NewDailyEventController::Compare() {
  ReadPlan();
  running = plan.GetEventData(Now());
  if (running.event && running.event->EventType() == NewEventType::blank) running = {};
  if (!running.event) return;
  bool isOther = !IsOfRunningEvent();
  if (isOther) {
    player = shown = {};
    tempProgress = gain = 0;
    PlayerPrefsManager::SetPrefValue(Key::NewDailyEventType, running.event->eventTypeString);
    PlayerPrefsManager::SetPrefValue(Key::NewDailyEventHasPlayerViewed, 0);
    Store();
  }
  if (endDay != int(running.endDay)) endDay = int(running.endDay);
  if (isOther) OnPlayerDataReset.Raise();
}

const NewEvent& NewDailyEventController::CurrentEvent() {
  static const NewEvent none;
  Compare();
  return running.event ? *running.event : none;
}
bool NewDailyEventController::IsEventAvailable() {
  return CurrentEvent().EventType() != NewEventType::blank &&
         StaticPlayerPref::LastOpenedLevel() + 1 >= StaticGameVariables::DailyEventOpeningLevel();
}
bool NewDailyEventController::IsCurrentEventCompleted() {
  return std::size_t(PlayerData().currentStep) >= CurrentEvent().eventSteps.size();
}
bool NewDailyEventController::ObjectCanOpen() {
  return IsEventAvailable() && std::size_t(shown.currentStep) < CurrentEvent().eventSteps.size();
}
TimeSpan NewDailyEventController::RemainingTime() {
  Compare();
  return running.event ? TimeSpan{running.endDay * TimeSpan::Days(1).ticks - Now().Ticks()} : TimeSpan();
}

// --- the player's record
NewDailyEventController::NewDailyEventController() {
  player.currentProgress = PlayerPrefsManager::GetPrefValue<int>(Key::NewDailyEventProgress);
  player.currentStep = PlayerPrefsManager::GetPrefValue<int>(Key::NewDailyEventStep);
  shown = player;
}
void NewDailyEventController::Store() const {
  PlayerPrefsManager::SetPrefValue(Key::NewDailyEventProgress, player.currentProgress);
  PlayerPrefsManager::SetPrefValue(Key::NewDailyEventStep, player.currentStep);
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
bool NewDailyEventController::HasPopupViewed() {
  Compare();
  return PlayerPrefsManager::GetPrefValue<bool>(Key::NewDailyEventHasPlayerViewed);
}
void NewDailyEventController::SetPopupViewed() {
  if (HasPopupViewed() || !IsEventAvailable()) return;
  PlayerPrefsManager::SetPrefValue(Key::NewDailyEventHasPlayerViewed, 1);
  if (!IsCurrentEventCompleted()) ReportStart(*running.event, player.currentStep);
}

// --- what levels add
int NewDailyEventController::TempProgress() {
  Compare();
  return tempProgress;
}
bool NewDailyEventController::TryIncreaseProgress(NewEventType type, int count) {
  if (!IsEventAvailable() || running.event->EventType() != type || IsCurrentEventCompleted()) return false;
  tempProgress += count;
  return true;
}

void NewDailyEventController::SaveTempProgress() {
  if (!IsEventAvailable()) return;
  int added = std::exchange(tempProgress, 0);
  gain += added;
  player.currentProgress += added;
  while (!IsCurrentEventCompleted() &&
         player.currentProgress >= running.event->eventSteps[std::size_t(player.currentStep)].targetAmount)
    StepUp();
  Store();
}

void NewDailyEventController::StepUp() {
  auto& event = *running.event;
  auto& [target, gift] = event.eventSteps[std::size_t(player.currentStep)];
  LevelAnalytics::DailyEventStepCompleted.Raise(event.eventTypeString, player.currentStep);
  ++player.currentStep;
  bool isLast = IsCurrentEventCompleted();
  player.currentProgress = isLast ? 0 : player.currentProgress - target;  // the rest counts for the next step

  Goods::OweUntilSettled(Gifts, {});
  for (auto& [type, amount, unit] : gift.giftClasses) {
    Goods::Owe(Gifts, {{type, amount}});
    LevelAnalytics::GiftEarned.Raise("Events_" + event.eventTypeString, {type, amount});
  }
  if (!isLast) ReportStart(event, player.currentStep);
}
