/*
 * Starts the scene's chain one frame after OnStart and turns the state to Play when all its
 * elements have finished. Without a SequenceManagerBase on the object, only the setters change the
 * state.
 */
#include "level/core/InGameManager.h"

#include "foundation/common/SequenceManagerBase.h"

DESCRIBE(InGameManager, CurrentGameState, SetCurrentGameState, SetCurrentGameStateWithDelay, GetCurrentGameState,
         IsCurrentGameStateThis)

void InGameManager::OnAwake() {
  SequenceManager = Get<SequenceManagerBase>();
  if (SequenceManager)
    SequenceManager->OnAllElementsFinished.Add(this, [this] { SetCurrentGameState(GameState::Play); });
  else Log::Error("InGameManager finds no SequenceManagerBase! Check object : {0}", object->Name);
}
void InGameManager::OnStart() {
  if (SequenceManager) Run(StartChain());
}
Routine InGameManager::StartChain() {
  co_await NextFrame();
  SequenceManager->StartEventChain();
}

void InGameManager::SetCurrentGameState(GameState state) {
  Log::Info("SetCurrentGameState : {0}", state);
  Set(state);
}
void InGameManager::SetCurrentGameStateWithDelay(GameState state, float delay) {
  Log::Info("SetCurrentGameState : {0} Delay : {1}", state, delay);
  Run(SetLater(state, delay));
}
// A later change doesn't cancel this one: when the delay is over, its state replaces whatever was
// set meanwhile.
Routine InGameManager::SetLater(GameState state, float delay) {
  co_await Seconds(delay);
  Set(state);
}
void InGameManager::Set(GameState state) {
  // Stored before the event, so that listeners who ask for the state get the new one.
  CurrentGameState = state;
  OnCurrentGameStateChange.Raise(state);
}
