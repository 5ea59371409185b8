/*
 * Shows how long it is until new levels come, and fetches them when they are due. The timer's text
 * switches its group to Ready once levels can be unlocked; the button for the next levels then
 * unlocks them and either reloads the map or downloads what is needed. The sign at the end leads
 * to the champions league, if it is available, or to the popup for new levels.
 */
#include "map/NewLevels.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/AppVariables.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/time/DateTimeManager.h"
#include "level/core/ChampionLevels.h"
#include "level/files/LevelDataStore.h"
#include "level/files/LevelDownloadProgressBar.h"
#include "map/LevelUnlockManager.h"
#include "map/MapCamera.h"
#include "map/PlayerIconMove.h"
#include "platform/web/Browser.h"

DESCRIBE(UiGroupNewLevels)
DESCRIBE(UiMemberNewLevels, option)
DESCRIBE(NewLevelsTimerText, days, hours, minutes, seconds)
DESCRIBE(EndSignTapListener, Tap)

void NewLevelsTimerText::Refresh() {
  auto releases = LevelUnlockManager::Instance;
  if (releases->CanUnlockNewLevels()) return Get<UiMemberNewLevels>()->Enable(NewLevelsOptions::Ready);
  // 93784 seconds show as 1 day, 2 hours, 3 minutes and 4 seconds: each division drops the smaller
  // units, each remainder the larger ones.
  auto left = std::int64_t(releases->NextUnlockRemainingTime().TotalSeconds());
  days->UpdateText(left / 86400);
  hours->UpdateText(left / 3600 % 24);
  minutes->UpdateText(left / 60 % 60);
  seconds->UpdateText(left % 60);
}

void EndSignTapListener::Tap() {
  if (ChampionLevels::IsAvailable.Ask()) ChampionLevels::Invited.Raise();
  else PlayerIconMove::TryDisplayNewLevelsPopup(true);
}

// When they come, only the network's time tells.
static auto comingSoon = Pressed(Buttons::Button_NewLevelsComingSoon).Always([](Ref<Object>) {
  auto clock = DateTimeManager::Instance;
  if (!clock || !clock->IsUsingNetworkTime()) ButtonListenerManager::OpenNoInternetPopup();
});

// --- the button that brings them
static void DownloadUnlockedLevels() {
  auto releases = LevelUnlockManager::Instance;
  if (releases->IsMaximumLevelReached()) {  // only another version of the game has more
    if (auto page = AppVariables::MarketUri(); !page.empty()) Browser::Instance->Open(page);
    return;
  }
  releases->UnlockLevels();
  // Unlocking comes first, as it can raise the latest level. If that is now above what the map
  // shows, a reload is enough; otherwise the levels must be downloaded, with a window that shows
  // the progress.
  if (MapCamera::Instance->CurrentLastPlayableLevel < LevelUnlockManager::GetLatestAvailableLevel()) {
    SceneManagement::Instance->ReloadMap();
    return;
  }
  auto& windows = *WindowManager::Instance;
  windows.textProcessingBar->SetActive(true);
  // Set before the download starts, so that a failure is shown to the player who asked for it.
  windows.textProcessing->GetInChildren<LevelDownloadProgressBar>()->DisplayFailPopup = true;
  windows.OpenWindow(windows.textProcessing, WindowOpenOrders::TopPriority);
  LevelDataStore::Instance->ForceDownloadBundlesAsync().Forget();
}
static auto nextLevels = Pressed(Buttons::Button_Next_Levels).Always([](Ref<Object> button) {
  ButtonListenerManager::CloseMenu(button);
  DownloadUnlockedLevels();
});
