// The ways to the coin store: over a level it is a window, beside the map a page of the home screen.
#include "app/buttons/ButtonListenerManager.h"
#include "app/buttons/LevelSlots.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"

static auto showStore = Pressed(Buttons::Button_Inapp_Show).Always([](Ref<Object>) {
  auto& windows = *WindowManager::Instance;
  if (SceneManagement::IsCurrentSceneLevel()) windows.OpenWindow(windows.inAppPopup, WindowOpenOrders::TopPriority);
  else if (SceneManagement::IsCurrentSceneMap() && !LevelSlots::IsTutorialHandShown.Raise())
    LevelSlots::LerpToPage.Raise(StorePage);
});
