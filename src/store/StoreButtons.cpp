// The ways to the coin store: over a level it is a window, beside the map a page of the home screen.
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/flyins/RewardSlots.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "store/claim/Claims.h"

static bool IsAtStore() {
  auto& windows = *WindowManager::Instance;
  auto isThere = [&](Ref<Object> window) { return window && (windows.IsOpen(window) || window->IsActive()); };
  return isThere(windows.inAppPopup) || isThere(windows.purchaseCompletedCampaign) || !Claims::Waiting().empty();
}

// Who came for lives goes back to their shop, unless what was bought brings some.
static Routine ReturnToLives(Opening store) {
  WindowEnd how = co_await store;
  while (IsAtStore()) co_await NextFrame();
  auto& windows = *WindowManager::Instance;
  bool isStillThere = how != WindowEnd::SceneChange && SceneManagement::IsCurrentSceneLevel();
  if (isStillThere && RewardSlots::CanOpenLifeShop.Ask())
    windows.OpenWindow(windows.LifeShop, WindowOpenOrders::TopPriority);
}

static void OpenOverLevel() {
  if (LevelSlots::CurrentGameState.Ask() == GameState::Win) return;  // its own windows are due
  auto& windows = *WindowManager::Instance;
  bool comesFromLives = windows.IsOpen(windows.LifeShop);
  if (comesFromLives) windows.CloseWindow(windows.LifeShop);
  auto store = windows.OpenWindow(windows.inAppPopup, WindowOpenOrders::TopPriority);
  if (comesFromLives) windows.Run(ReturnToLives(store));
}

static auto showStore = Pressed(Buttons::Button_Inapp_Show).Always([](Ref<Object>) {
  if (SceneManagement::IsCurrentSceneLevel()) OpenOverLevel();
  else if (SceneManagement::IsCurrentSceneMap() && !LevelSlots::IsTutorialHandShown.Ask())
    LevelSlots::LerpToPage.Raise(StorePage);
});
