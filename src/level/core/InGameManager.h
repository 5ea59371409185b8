// Runs the chain of steps on its object when the scene has begun, and keeps a state of its own for it.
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
