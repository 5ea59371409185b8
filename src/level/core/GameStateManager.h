// What the level is doing now. Taps on balls count in Play and Resume.
#pragma once
#include "app/buttons/LevelSlots.h"
#include "engine/Component.h"

class GameStateManager : public SceneSingleton<GameStateManager> {
 public:
  void SetGameState(GameState state);
  GameState GetGameState() const { return CurrentGameState; }
  static bool IsWon() { return Instance && Instance->CurrentGameState == GameState::Win; }
  bool IsOver() const { return CurrentGameState == GameState::Win || CurrentGameState == GameState::Lose; }
  void SetIsToolAtWork(bool isAtWork) { IsToolAtWork = isAtWork; }
  Event<void(GameState)> OnGameStateChange;  // the new one, which is set already

  GameState CurrentGameState = GameState::Blank;
  bool HasBegun = false;      // it has been in Play: before, closing a window lets nothing go on
  bool IsToolAtWork = false;  // until it is done, whoever lets play go on gives back Booster

 private:
  void OnStart() override { SetGameState(GameState::Pause); }
};
