#include "level/core/GameStateManager.h"

DESCRIBE(GameStateManager, CurrentGameState, SetGameState, GetGameState)

void GameStateManager::SetGameState(GameState state) {
  if (state == CurrentGameState) return;
  CurrentGameState = state;
  OnGameStateChange.Raise(state);
}

// Popups and the back key reach the level this way.
static auto current = LevelSlots::CurrentGameState.Always([]() -> std::optional<GameState> {
  if (auto manager = GameStateManager::Instance) return manager->CurrentGameState;
  return {};
});
static auto set = LevelSlots::SetGameState.Always([](GameState state) {
  if (auto manager = GameStateManager::Instance) manager->SetGameState(state);
});
