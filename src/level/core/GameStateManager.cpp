/*
 * Holds the state of the level, tells listeners when it changes, and answers the slots through
 * which it is read and set from outside.
 */
#include "level/core/GameStateManager.h"

DESCRIBE(GameStateManager, CurrentGameState, IsToolAtWork, SetGameState, GetGameState)

void GameStateManager::SetGameState(GameState state) {
  // Replaced before the comparison, so Play requested during Booster raises nothing and doesn't
  // set HasBegun.
  if (IsToolAtWork && (state == GameState::Play || state == GameState::Resume)) state = GameState::Booster;
  if (state == CurrentGameState) return;
  HasBegun |= state == GameState::Play;
  CurrentGameState = state;
  OnGameStateChange.Raise(state);
}

// Popups and the back key reach the level this way.
static auto current = LevelSlots::CurrentGameState.Always([]() -> std::optional<GameState> {
  if (auto manager = GameStateManager::Instance) return manager->CurrentGameState;
  return {};
});
static auto set = LevelSlots::SetGameState.Always([](GameState state) {
  auto manager = GameStateManager::Instance;
  bool goesOn = state == GameState::Play || state == GameState::Resume;
  // Before the first Play this lets through states such as Pause, but not Play or Resume.
  if (manager && (manager->HasBegun || !goesOn)) manager->SetGameState(state);
});
