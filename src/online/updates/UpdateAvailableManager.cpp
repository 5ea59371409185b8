// Offers a newer version of the game as soon as remote values speak of one. The start waits until the player has
// decided; with "ForceUpdate" there is nothing else to do.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/AppVariables.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "foundation/common/VersionChangeDetector.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/remote/FireEventAndRemoteManager.h"
#include "online/updates/InAppUpdateManager.h"
#include "platform/web/Browser.h"

class UpdateAvailablePopup : public PopupEnums {
 public:
  bool ForceUpdate = false;
  Ref<Object> ExitButton;
  // The device's back button would be a way round the missing exit button.
  bool IsDeviceBackSafe() const override { return !ForceUpdate; }

 private:
  void OnShown() override {
    // Read anew each time the window is shown, so a value fetched meanwhile counts.
    ForceUpdate = FireEventAndRemoteManager::RemoteConfigGetBooleanValue("ForceUpdate");
    ExitButton->SetActive(!ForceUpdate);
  }
};
DESCRIBE(UpdateAvailablePopup, ForceUpdate, ExitButton)

class UpdateAvailableManager : public SceneSingleton<UpdateAvailableManager> {
  void OnEnabled() override {
    FireEventAndRemoteManager::HasQuestion.Add(this, &UpdateAvailableManager::OpenUpdateAvailablePopupIfPossible);
  }

  // Answers whether there is an update, also when the window is already waiting or open. A failed
  // fetch counts as none.
  bool OpenUpdateAvailablePopupIfPossible(FetchStatus status) {
    bool isThere =
        status == FetchStatus::Success && FireEventAndRemoteManager::RemoteConfigGetBooleanValue("IsUpdateAvailable");
    // One routine at a time: a further fetch during the wait opens no second window.
    if (isThere && !waiting.IsRunning()) waiting = Run(GoOnAfterPopup());
    return isThere;
  }
  // Values that come late interrupt no level. If the scene changes under the window, the player hasn't decided yet.
  Routine GoOnAfterPopup() {
    WindowEnd how;
    // Only a real decision of the player ends the loop. After a scene change, or if the window
    // never came up, it waits for a fitting place and opens the window again.
    do {
      while (!IsPlaceForPopup()) co_await NextFrame();
      auto& windows = *WindowManager::Instance;
      how = co_await windows.OpenWindow(windows.updatePopup, WindowOpenOrders::TopPriority);
      // Lets a frame pass before the place is checked again or the start goes on.
      co_await NextFrame();
    } while (how == WindowEnd::SceneChange || how == WindowEnd::NeverShown);
    // The start has been held back until here. Success is right, as the routine only runs after a
    // successful fetch.
    FireEventAndRemoteManager::Instance->ContinueAfterFetchFunc(FetchStatus::Success);
  }
  static bool IsPlaceForPopup() {
    // The instance is checked first, because the routine uses it as soon as this is true.
    return WindowManager::Instance && !SceneManagement::IsSceneChanging() && !SceneManagement::IsCurrentSceneLevel() &&
           !SceneManagement::IsCurrentSceneMiniGame();
  }
  Running waiting;
};
DESCRIBE(UpdateAvailableManager)

static auto updateNow = Pressed(Buttons::Button_UpdateNow).Always([](Ref<Object>) {
  // Both values are stored before the store or browser opens, which may take the player out of the
  // game. The version is the one still running, not the new one.
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::gameIsUpdated, 1);
  PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::LastAppVersion, VersionChangeDetector::CurrentVersion());
  // The store's own update comes first, if InAppUpdateManager has found one; else the market page.
  // Without an address only the window closes.
  if (auto updates = InAppUpdateManager::Instance; updates && updates->updateAvailable) updates->OpenUpdate().Forget();
  else if (auto page = AppVariables::MarketUri(); !page.empty()) Browser::Instance->Open(page);
  auto& windows = *WindowManager::Instance;
  windows.CloseWindow(windows.updatePopup);
});
