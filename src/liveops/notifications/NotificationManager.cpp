/*
 * Decides when reminders are due and hands them to MobileNotification. Leaving the game, by pause
 * or quit, runs PlanReturn; OnAwake and the end of a pause withdraw reminders that have lost their
 * point. Harvest, daily gift, piggy and treasure reminders come through their own calls or slots
 * instead. Each name has one place on the device, so planning a reminder twice moves it instead of
 * doubling it.
 */
#include "liveops/notifications/NotificationManager.h"

#include "app/popups/NotificationSlots.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/time/Clock.h"
#include "liveops/events/LifeController.h"
#include "liveops/notifications/MobileNotification.h"
#include "liveops/pass/BattlePassManager.h"
#include "map/harvest/HarvestTimer.h"

DESCRIBE(NotificationManager, TestNotification, SetDailyRewardNotification,
         SendHarvestAvailableNotificationAfterHarvest, SetBattlePassNotifications, CancelBattlePassNotifications,
         SetPiggyNotification, SetPellamoTreasureNotification)

using Name = NotificationName;
struct Reminder {
  Name name;
  int days;
};
static constexpr Reminder welcomes[]{
    {Name::Welcome_1, 1}, {Name::Welcome_3, 3}, {Name::Welcome_5, 5}, {Name::Welcome_7, 7}};
static constexpr Reminder ofPass[]{
    {Name::Battle_3, 3}, {Name::Battle_7, 7}, {Name::Battle_14, 14}, {Name::Battle_21, 21}};

static void Send(Name name, TimeSpan fromNow, int levelsCount = 0) {
  MobileNotification::SendNotification(name, Clock::Now() + fromNow, levelsCount);
}
// The cancel matters when reminders are switched off: Send then schedules nothing, and an older
// one would stay.
static void SendAnew(Name name, TimeSpan fromNow) {
  MobileNotification::CancelNotification(name);
  Send(name, fromNow);
}
static void Cancel(std::initializer_list<Name> names) {
  for (auto name : names) MobileNotification::CancelNotification(name);
}

// --- the player's decision
static auto areAuthorized = NotificationSlots::AreAuthorized.Always(&MobileNotification::CheckAuthorizationStatus);
static auto decided = NotificationSlots::SwitchNotifications.Always(&MobileNotification::Switch);
// Switches reminders on when the map gets focus and LastOpenedLevel is 12 or more. A stored
// decision is left alone, so a player's no isn't overturned.
static auto begin = SceneManagement::SceneFocused.Always([](SceneType scene) {
  static constexpr int lastQuietLevel = 11;
  bool isDue = scene == SceneType::Map && StaticPlayerPref::LastOpenedLevel() > lastQuietLevel;
  if (isDue && !MobileNotification::IsDecided()) MobileNotification::Switch(true);
});

// --- as the player leaves
static void SendUnlimitedLifeNotification() {
  Cancel({Name::UnlimitedLife});
  static constexpr auto before = TimeSpan::Hours(1);
  auto left = LifeController::Instance->UnlimitedLifeDuration();
  // Due an hour before the end: with 3 hours left it comes in 2, with 40 minutes left not at all.
  if (left >= before) Send(Name::UnlimitedLife, left - before);
}
static void SendLifeFullNotification() {
  Cancel({Name::LifeFull});
  auto& lives = *LifeController::Instance;
  auto next = lives.LifeCooldownDuration();
  if (next <= TimeSpan()) return;
  // Lives still missing after the next one. With 2 of 5 lives and 10 minutes to the next, 5 - 2 -
  // 1 = 2 whole cooldowns follow those 10 minutes. The bound of 0 keeps full lives from giving a
  // negative count.
  int afterNext = std::max(0, lives.MaxLife - lives.LifeAmount() - 1);
  Send(Name::LifeFull, next + TimeSpan::Minutes(afterNext * LifeController::LifeCooldown));
}

void NotificationManager::PlanReturn() {
  SetBattlePassNotifications();
  for (auto& [name, days] : welcomes) Send(name, TimeSpan::Days(days));
  SendUnlimitedLifeNotification();
  SendLifeFullNotification();
}

// --- and comes back. A game that was closed may have left any of them.
void NotificationManager::OnAwake() {
  for (auto& welcome : welcomes) Cancel({welcome.name});
  Cancel({Name::Harvest_CountDown, Name::HarvestTime, Name::LifeFull, Name::UnlimitedLife});
}
void NotificationManager::OnPause(bool isPaused) {
  // The welcomes stay planned after a pause; the next PlanReturn moves them on.
  if (isPaused) PlanReturn();
  else Cancel({Name::LifeFull, Name::UnlimitedLife});
}

// --- harvest and daily gift
static auto harvest = NotificationSlots::RemindOfHarvest.Always([](int seconds, int levelsToGo) {
  Cancel({Name::Harvest_CountDown, Name::HarvestTime});
  // Below 0 the old reminders are only taken away. At 0 HarvestTime is sent, at 3 the countdown
  // with 3 in its text.
  if (levelsToGo >= 0)
    Send(levelsToGo ? Name::Harvest_CountDown : Name::HarvestTime, TimeSpan::Seconds(seconds), levelsToGo);
});
static auto dailyReward =
    NotificationSlots::RemindOfDailyReward.Always(&NotificationManager::SetDailyRewardNotification);

void NotificationManager::SetDailyRewardNotification(int seconds) {
  SendAnew(Name::Daily_Gift, TimeSpan::Seconds(seconds));
}
void NotificationManager::SendHarvestAvailableNotificationAfterHarvest(int harvestTime) {
  auto byClock = TimeSpan::Hours(HarvestTimer::HarvestHalfTimeActive() ? 0.5 : 1);
  SendAnew(Name::HarvestTime, harvestTime < 1 ? byClock : TimeSpan::Seconds(harvestTime));
}

// --- offers
static bool HasReached(int level) { return StaticPlayerPref::LastOpenedLevel() >= level; }

void NotificationManager::SetBattlePassNotifications() {
  if (!HasReached(StaticGameVariables::BattlePassOpeningLevel())) return;
  CancelBattlePassNotifications();
  // Tested after the cancel, so a pass that is no longer available leaves no reminder behind.
  if (!BattlePassManager::Instance->IsAvailable()) return;
  static constexpr int evening = 18;
  auto now = Clock::Now();
  // The first of this month at 18:00: on the 10th, 1 - 10 = -9 days lead back to it. Adding 3, 7,
  // 14 and 21 days gives the 4th, 8th, 15th and 22nd, of which the last two are still ahead.
  auto first = now.Date() + TimeSpan::Days(1 - now.Day()) + TimeSpan::Hours(evening);
  for (auto& [name, days] : ofPass)
    if (auto time = first + TimeSpan::Days(days); time > now) MobileNotification::SendNotification(name, time);
}
void NotificationManager::CancelBattlePassNotifications() {
  for (auto& reminder : ofPass) Cancel({reminder.name});
}
void NotificationManager::SetPiggyNotification() {
  if (HasReached(StaticGameVariables::PiggyOpeningLevel())) Send(Name::Piggy_Free_Finish, TimeSpan::Days(1));
}
void NotificationManager::SetPellamoTreasureNotification() {
  if (HasReached(StaticGameVariables::EndlessOpeningLevel())) Send(Name::Pellamo_Treasure_Free, TimeSpan::Days(3));
}
