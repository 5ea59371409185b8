// Steps that set the level's state, wait for its effects, and see whether play goes on.
#include "level/core/GameLooperManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/InteractionManager.h"

class TickSetGameState : public TickBase {
  Routine Tick() override {
    GameStateManager::Instance->SetGameState(StateToSet);
    co_return;
  }

 public:
  GameState StateToSet = GameState::Blank;
};
DESCRIBE(TickSetGameState, StateToSet)

class TickWaitForInteractions : public TickBase {
  Routine Tick() override {
    while (InteractionManager::IsAnyInteractionRunning("Game")) co_await EndOfFrame();
  }
};
DESCRIBE(TickWaitForInteractions)
class TickWaitForLockInOuts : public TickWaitForInteractions {};  // the name that it has where locks open
DESCRIBE(TickWaitForLockInOuts)

// The last move may still meet the last goal. The pass that spends it waits for the effects of all groups, not only for
// those of "Game".
class TickLetLastMoveEnd : public TickBase {
  Routine Tick() override {
    static constexpr int quietFrames = 3;  // what one effect leaves to the next begins within them
    for (int quiet = 0; IsLastMove() && quiet < quietFrames; co_await EndOfFrame())
      quiet = InteractionManager::IsAnyInteractionRunning() ? 0 : quiet + 1;
  }
  static bool IsLastMove() {
    return GameRelevantDatas::Instance->MoveAmount == 0 && !GameStateManager::Instance->IsOver();
  }
};
DESCRIBE(TickLetLastMoveEnd)

// The goals declare a win; here a level is lost, when its moves are over.
class TickCheckWinOrLose : public TickBase {
  Routine Tick() override {
    auto state = GameStateManager::Instance;
    // Under an open window the level stands still until the window closes.
    while (state->CurrentGameState == GameState::Pause) co_await EndOfFrame();
    MoveAmount = GameRelevantDatas::Instance->MoveAmount;
    if (state->IsOver()) co_return;
    if (MoveAmount > 0) {
      state->SetGameState(GameState::Play);
    } else {
      GameLooperManager::Instance->StartLoseActions();
      state->SetGameState(StateToSet);
    }
  }

 public:
  GameState StateToSet = GameState::Lose;
  int MoveAmount = 0;
};
DESCRIBE(TickCheckWinOrLose, StateToSet, MoveAmount)
