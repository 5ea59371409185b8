// The buttons that sign the player in and out, and delete his account.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/NoInternetOptions.h"
#include "app/popups/WindowManager.h"
#include "online/save/PlayerDataManager.h"
#include "platform/connectivity/Connectivity.h"

// Looked up at each press, so the listeners below hold no manager of their own.
static Ref<PlayerDataManager> Manager() { return PlayerDataManager::Instance; }

static void SayOffline() {  // over the settings, which come back after it
  auto& windows = *WindowManager::Instance;
  windows.OpenWindowOption(windows.purchaseNoInternet, NoInternetOptions::Failed, WindowOpenOrders::Front);
}

static auto facebook = Pressed(Buttons::Button_Facebook).Always([](Ref<Object>) {
  // The connection is needed for both directions here, so logging out of Facebook offline only
  // shows the message.
  if (!Connectivity::Instance->IsReachable()) return SayOffline();
  (PlayerDataManager::FacebookLoggedIn() ? Manager()->FacebookLogOut() : Manager()->FacebookLogin()).Forget();
});
static auto apple = Pressed(Buttons::Button_Apple_Login).Always([](Ref<Object>) {
  // Signing out comes before the connection check, unlike with Facebook, so it works offline too.
  if (PlayerDataManager::AppleLoggedIn()) return Manager()->SignOutWithApple();
  if (!Connectivity::Instance->IsReachable()) return SayOffline();
  Manager()->SignInWithApple().Forget();
});

static auto deletion =
    Pressed(Buttons::Button_Apple_Delete).Always([](Ref<Object>) { Manager()->DeleteAppleAccount(); });
// Deletion takes two buttons: the one above calls DeleteAppleAccount, and only this one starts
// ConfirmDelete.
static auto confirmation =
    Pressed(Buttons::Button_Confirm_Delete).Always([](Ref<Object>) { Manager()->ConfirmDelete().Forget(); });
