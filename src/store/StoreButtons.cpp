// The ways to the coin store: over a level it is a window, beside the map a page of the home screen.
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"

static void OpenOverLevel() {
  if (LevelSlots::CurrentGameState.Raise() == GameState::Win) return;  // its own windows are due
  auto& windows = *WindowManager::Instance;
  auto lives = windows.LifeShop;
  bool comesFromLives = windows.IsOpen(lives);
  if (comesFromLives) windows.CloseWindow(lives);
  windows.OpenWindow(windows.inAppPopup, WindowOpenOrders::TopPriority);
  if (comesFromLives) windows.OpenWindow(lives, WindowOpenOrders::TopPriority);  // once more, after the store
}

static auto showStore = Pressed(Buttons::Button_Inapp_Show).Always([](Ref<Object>) {
  if (SceneManagement::IsCurrentSceneLevel()) OpenOverLevel();
  else if (SceneManagement::IsCurrentSceneMap() && !LevelSlots::IsTutorialHandShown.Raise())
    LevelSlots::LerpToPage.Raise(StorePage);
});
