// What the level is doing now.
#pragma once
#include "engine/Component.h"

enum class GameState { Blank, Start, Play, Resume, Pause, Win, Lose, Tutorial, Booster };

class GameStateManager : public SceneSingleton<GameStateManager> {
 public:
  void SetGameState(GameState state);
  GameState GetGameState() const { return CurrentGameState; }
  Event<void(GameState)> OnGameStateChange;

  GameState CurrentGameState = GameState::Blank;

 private:
  void OnStart() override { SetGameState(GameState::Pause); }
};
