// Explains what is new in the level, and waits until the player has seen it. Windows that are open come first: the
// level doesn't begin below them.
#include "app/popups/WindowManager.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/TickBase.h"
#include "level/hud/TutorialManager.h"

static Routine WindowsClosed() {
  while (WindowManager::Instance && WindowManager::Instance->GetNextWindow()) co_await NextFrame();
}

class TickWaitForWindows : public TickBase {
  Routine Tick() override { return WindowsClosed(); }
};
DESCRIBE(TickWaitForWindows)

class TickShowTutorial : public TickBase {
  Routine Tick() override {
    co_await Run(WindowsClosed());
    auto tutorials = TutorialManager::Instance;
    if (!tutorials) co_return;
    Running tutorial = tutorials->CheckAndStartTutorial(GameRelevantDatas::Instance->LevelNumber);
    if (!tutorial.IsRunning()) co_return;
    auto state = GameStateManager::Instance;
    auto before = state->GetGameState();
    state->SetGameState(GameState::Tutorial);
    co_await tutorial;
    state->SetGameState(before);
  }
};
DESCRIBE(TickShowTutorial)
