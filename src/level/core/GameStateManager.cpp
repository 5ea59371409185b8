#include "level/core/GameStateManager.h"

DESCRIBE(GameStateManager, CurrentGameState, SetGameState)

void GameStateManager::SetGameState(GameState state) {
  if (state == CurrentGameState) return;
  CurrentGameState = state;
  OnGameStateChange.Raise(state);
}
