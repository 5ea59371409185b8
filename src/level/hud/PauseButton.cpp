// The button below the field: play stands still while the settings are open.
#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/SettingsPopup.h"
#include "app/popups/WindowManager.h"
#include "app/scenes/SceneManagement.h"
#include "level/core/GameStateManager.h"

static void ToggleSettings(Ref<Object>) {
  auto state = GameStateManager::Instance;
  auto windows = WindowManager::Instance;
  if (!state || !windows) return;
  // In other states, such as a tutorial, the press does nothing.
  if (state->CurrentGameState != GameState::Play && state->CurrentGameState != GameState::Resume) return;
  // Champion levels have a settings window of their own; all that follows works on the one chosen
  // here.
  auto settings = SceneManagement::IsInChampionLevel() ? windows->championsSettings : windows->gameSettings;
  if (settings->IsActiveInTree()) {
    state->SetGameState(GameState::Resume);
    windows->CloseWindow(settings);
    return;
  }
  // Written at each opening, so that it names the level being played now.
  if (auto popup = settings->Get<SettingsPopup>()) popup->levelText->Text = SceneManagement::PlayedLevelText();
  // Set before the window opens, so play already stands still when it comes.
  state->SetGameState(GameState::Pause);
  windows->OpenWindow(settings, WindowOpenOrders::TopPriority);
}
static auto pauseButton = Pressed(Buttons::Button_Game_Settings).Always(&ToggleSettings);
