/*
 * Keeps the open windows on a stack and shows the top one. Opening and closing change the stack at
 * once, but the showing follows 0.3 seconds later through ShowTop, so that quick changes in a row
 * end in a single showing. IsOpen asks the stack and not the screen, and the routine after a win
 * waits on that. The question about leaving also pauses the game, and its close button resumes it.
 */
#include "map/minigames/MiniGamePopupManager.h"

#include "app/audio/AudioManager.h"
#include "app/popups/DeviceButtonManager.h"
#include "app/popups/WindowManager.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "foundation/common/TweenSequence.h"
#include "level/core/GameStateManager.h"
#include "level/minigames/MiniGameInGameDataHandler.h"

DESCRIBE(MiniGamePopupManager, minigamePopupQuit, minigameTryAgain, window, backGround, bars, ClosePopup,
         CloseAllPopups, ExitMiniGame)

// --- the stack
bool MiniGamePopupManager::IsOpen(Template popup) const {
  return std::ranges::find(popupStack, popup, &Popup::kind) != popupStack.end();
}

void MiniGamePopupManager::OpenPopup(Template popup) {
  if (!popup || IsOpen(popup)) return;
  for (auto& below : popupStack)
    if (below.copy) below.copy->SetActive(false);
  // On the stack without a copy yet: ShowSoon makes it. Until then IsOpen already says yes, so
  // that a second call adds nothing.
  popupStack.push_back({popup, {}});
  ShowTop();
}

// It goes as it has come, and is deaf meanwhile.
static Routine Leave(Ref<Object> copy) {
  Pointer::TapIsAnswered();
  if (auto group = copy->Get<Group>()) group->IsDeaf = true;
  // The copy is off the stack by now, and this routine alone takes it away, after as many seconds
  // as the movement gives.
  if (auto movement = copy->Get<TweenSequence>()) co_await Seconds(movement->StartSequence(1));
  copy->Destroy();
}

void MiniGamePopupManager::ClosePopup() {
  if (popupStack.empty()) return;
  // There is no copy if the window is closed before its first showing, and then nothing has to
  // leave.
  if (auto copy = popupStack.back().copy) Run(Leave(copy));
  popupStack.pop_back();
  changedAt = Time::Real();
  backGround->SetActive(false);
  ShowTop();
}

void MiniGamePopupManager::CloseAllPopups() {
  while (!popupStack.empty()) ClosePopup();
}

void MiniGamePopupManager::ShowTop() {
  // A showing still under way must end here: after its wait it reads the top of the stack, which
  // may be empty by then.
  showing.Stop();
  if (!popupStack.empty()) showing = Run(ShowSoon());
}
Routine MiniGamePopupManager::ShowSoon() {
  co_await Seconds(0.3f);
  // The reference holds because nothing waits after this line, so that the stack can't change
  // under it.
  auto& top = popupStack.back();
  if (top.copy) top.copy->SetActive(true);
  else top.copy = top.kind.Create(window->Position(), window);
  backGround->SetActive(true);
  changedAt = Time::Real();
  Pointer::TapIsAnswered();
}

// --- leaving the game
static bool IsPlayed() {
  auto state = GameStateManager::Instance->CurrentGameState;
  return state == GameState::Play || state == GameState::Resume;
}

void MiniGamePopupManager::ExitMiniGame() {
  // Asked in Play or Resume alone, so that a game that has ended is not set back to Pause.
  if (!IsPlayed()) return;
  GameStateManager::Instance->SetGameState(GameState::Pause);
  OpenPopup(minigamePopupQuit);
}

void MiniGamePopupManager::MiniGameCloseButton() {
  if (!IsOpen(minigamePopupQuit)) return;
  ClosePopup();
  auto state = GameStateManager::Instance;
  // Any other state stays as it is, so that the close button can't bring an ended game back to
  // life.
  if (state->CurrentGameState == GameState::Pause) state->SetGameState(GameState::Resume);
}

// The back key does what the window's cross does, once the player has seen the window.
void MiniGamePopupManager::OnUpdate() {
  if (!Pointer::WasBackPressed() || WindowManager::Instance->activeWindow) return;
  // Too soon after a change the key is ignored, so that a double press does not also hit the
  // window that has just come.
  if (Time::Real() < changedAt + DeviceButtonManager::DoublePress) return;
  if (popupStack.empty()) return ExitMiniGame();
  auto copy = popupStack.back().copy;
  // A window not made yet, or one without this button, leaves the key without effect.
  auto cross = copy ? copy->Child("Button_Close") : nullptr;
  if (cross) cross->Get<Button>()->Click();
}

// --- after a win
Routine MiniGamePopupManager::StartPreWinPopupAnimations() {
  auto& looks = MiniGameInGameDataHandler::Instance->GetMiniGameConceptInGameReferences();
  auto preWin = looks.MiniGameConceptPreWinAnimationPlaceHolderTemplate;
  auto completed = looks.MiniGameConceptLevelCompleteAnimationTemplate;
  // It is on the stack when this returns, so that the loop below does not end before the window
  // has even appeared.
  OpenPopup(preWin);
  while (IsOpen(preWin)) co_await NextFrame();
  OpenPopup(completed);
  AudioManager::Instance->PlaySound(MiniGamesAudioNames::GameWin);
  while (IsOpen(completed)) co_await NextFrame();
}
