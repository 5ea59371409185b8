// For scenes that begin with a chain of steps (SequenceManagerBase): starts it, and keeps a state that is Play from its
// end on. Levels have GameLooperManager and GameStateManager instead. Nothing uses it today.
#pragma once
#include "level/core/GameStateManager.h"

class SequenceManagerBase;

class InGameManager : public SceneSingleton<InGameManager> {
 public:
  void SetCurrentGameState(GameState state);
  void SetCurrentGameStateWithDelay(GameState state, float delay);  // seconds
  GameState GetCurrentGameState() const { return CurrentGameState; }
  bool IsCurrentGameStateThis(GameState state) const { return state == CurrentGameState; }
  static inline Event<void(GameState)> OnCurrentGameStateChange;

 private:
  void OnAwake() override;
  void OnStart() override;
  Routine StartChain();
  Routine SetLater(GameState state, float delay);
  void Set(GameState state);

  GameState CurrentGameState = GameState::Blank;
  Ref<SequenceManagerBase> SequenceManager;
};
