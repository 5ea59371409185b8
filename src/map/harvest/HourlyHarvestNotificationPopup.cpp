/*
 * Turns the two ways out of the window, its yes button and its closing, into one answer, which is
 * marked as asked, reported with the count of askings and handed to the notification switch.
 */
#include "map/harvest/HourlyHarvestNotificationPopup.h"

#include "analytics/LevelAnalytics.h"
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/NotificationSlots.h"
#include "app/popups/WindowManager.h"
#include "foundation/prefs/PlayerPrefsManager.h"

DESCRIBE(HourlyHarvestNotificationPopup, informationText, harvestInfoText, dailyRewardInfoText, SetInfoText)

static void Answer(bool isYes) {
  NotificationSlots::PermissionAsked = 1;
  int count = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::notificationPermissionCheckCount);
  LevelAnalytics::NotificationPermissionAnswered.Raise(count, isYes);
  NotificationSlots::SwitchNotifications.Raise(isYes);
}

static auto yes = Pressed(Buttons::Button_NotificationPermission).Always([](Ref<Object>) {
  auto& windows = *WindowManager::Instance;
  // The answer counts if this press has closed the window; a press that closes nothing says
  // nothing.
  if (windows.CloseWindow(windows.hourlyHarvestNotificationPopup)) Answer(true);
});
static auto no = Closed(Popups::Popup_HourlyHarvestReminder).Always([](Ref<Object>, WindowEnd how) {
  // A closing that did not come from the player is no answer: nothing is marked, reported or
  // switched.
  if (IsByPlayer(how)) Answer(false);
});
