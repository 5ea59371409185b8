/*
 * Follows the game state to decide whether taps count, and at a release hands the colliders under
 * the pointer to the listeners of OnClickedScreen. While input is closed and the popup of a lost
 * level is up, a tap that hits something on the field starts the out-of-moves routine instead.
 */
#include "level/core/GameInputManager.h"

#include "app/popups/WindowManager.h"
#include "engine/Input.h"
#include "engine/View.h"
#include "level/hud/GameUIManager.h"

DESCRIBE(GameInputManager, MainCamera, InputLayerMask, canAcceptInput, CanAcceptInput, SetCanAcceptInput)

void GameInputManager::OnEnabled() {
  GameStateManager::Instance->OnGameStateChange.Add(this, &GameInputManager::SetCanAcceptInput);
}

// The tap that closes a window is not one on the field.
void GameInputManager::SetCanAcceptInput(GameState state) {
  // Until the frame ends canAcceptInput keeps its old value, so the release that closed a window
  // still finds input shut.
  if (state == GameState::Resume) Run(AcceptInputAfterThisFrame());
  else canAcceptInput = state == GameState::Play;
}
Routine GameInputManager::AcceptInputAfterThisFrame() {
  co_await EndOfFrame();
  // The state is read again because it may have changed since: a Pause set in the same frame keeps
  // input closed.
  auto state = GameStateManager::Instance->CurrentGameState;
  canAcceptInput = state == GameState::Resume || state == GameState::Play;
}

Vector2 GameInputManager::ToField(Vector2 screen) const { return MainCamera->ToWorld(screen); }
std::vector<Hit> GameInputManager::UnderPointer() const {
  Vector2 point = ToField(Pointer::Position());
  return Physics::Ray(point, point, InputLayerMask);
}

static bool IsLostLevelShown() {
  auto windows = WindowManager::Instance;
  return windows && windows->activeWindow && windows->activeWindow == windows->levelLosePopup &&
         GameStateManager::Instance->CurrentGameState == GameState::Lose;
}

void GameInputManager::OnUpdate() {
  if (!Pointer::WasReleased()) return;
  if (canAcceptInput) {
    if (!Pointer::IsOverInterface()) OnClickedScreen.Raise(UnderPointer());
  } else if (IsLostLevelShown() && !UnderPointer().empty()) {
    GameUIManager::Instance->StartOutOfMovesCor();  // who still taps hears once more why nothing happens
  }
}
