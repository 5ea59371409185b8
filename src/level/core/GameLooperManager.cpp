/*
 * Turns the template of a loop type into four lists of steps and runs them as routines.
 * SetGameLoop creates the builder object, BuildGameLoop fills the lists from it and InitAllTicks
 * prepares steps in them, so they are needed in that order before a list is started. The steps of
 * a main pass share LooperData, which is kept as LastUsedLooperData and reset when the pass ends.
 * isManagerActive is checked when a list is started, not between its steps.
 */
#include "level/core/GameLooperManager.h"

#include "app/flyins/RewardSlots.h"
#include "app/scenes/SceneManagement.h"
#include "level/balls/BallBase.h"
#include "level/core/GameLoopBuilder.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/GameStateManager.h"
#include "level/core/InteractionManager.h"

DESCRIBE(LooperData, LastClickedBall, LastClickedBallType, LastClickedBallSubType, LastClickedPosition,
         BallsToBeExplodedCount, BallsToBeExploded, isAnyInfectedExploded)
DESCRIBE(GameLooperManager, GameLoopTemplates, LooperData, LastUsedLooperData, isManagerActive, _duplicateCheck,
         ForceNewGivenLoopInitialization, StartFirstTimeActions, StartMainGameLoop, StartWinActions, StartLoseActions,
         SetIsManagerActive, DebugAllTickInfo, SetGameLoop, BuildGameLoop, InitAllTicks, GetIsManagerActive,
         ResetLooperData, LoopList, FirstOneTimeActionsList, WinActionsList, LoseActionsList)

// --- the lists
void GameLooperManager::SetGameLoop(GameLoopType type) {
  auto* steps = GameLoopTemplates.Find(type);
  if (!steps) {
    Log::Error("GameLoopType : {0} has no template in GameLoopTemplates!", type);
    return;
  }
  // The old builder goes only once a template is found, so an unknown type leaves the current one
  // in place.
  if (CurrentGameLoopBuilder) CurrentGameLoopBuilder->object->Destroy();
  CurrentGameLoopBuilder = steps->Create<GameLoopBuilder>(object->Position(), object);
  if (!CurrentGameLoopBuilder) Log::Error("The template of GameLoopType : {0} has no GameLoopBuilder!", type);
}

void GameLooperManager::BuildGameLoop() {
  if (!CurrentGameLoopBuilder) {
    Log::Error("CurrentGameLoopBuilder is null! Cannot build GameLoop!");
    return;
  }
  auto& builder = *CurrentGameLoopBuilder;
  if (!builder.IsComplete()) {
    Log::Error("On GameLoop : {0}, InternalParents are not set correctly! Please check...", builder.object->Name);
    return;
  }
  // The builder appends, so a second build without this would hold every step twice. The checks
  // above return before it and leave the old lists intact.
  for (auto* list : {&LoopList, &FirstOneTimeActionsList, &WinActionsList, &LoseActionsList}) list->clear();
  builder.BuildLooper(LoopList);
  builder.BuildFirstTimeActions(FirstOneTimeActionsList);
  builder.BuildWinActions(WinActionsList);
  builder.BuildLoseActions(LoseActionsList);
}

void GameLooperManager::ForceNewGivenLoopInitialization(GameLoopType type) {
  SetGameLoop(type);
  BuildGameLoop();
}

void GameLooperManager::InitAllTicks() {
  // Win and lose steps are not prepared here. The try is inside the loop, so a step that throws
  // doesn't keep the next one from its InitTick.
  for (auto* list : {&LoopList, &FirstOneTimeActionsList})
    for (auto& step : *list) try {
        step->InitTick();
      } catch (const std::exception& e) {
        Log::Error("{0} can't be prepared: {1}", step->DebugInfo(), e.what());
      }
}

void GameLooperManager::DebugAllTickInfo() const {
  for (auto& step : LoopList) Log::Info(step->DebugInfo());
}

// --- running them
void GameLooperManager::OnEnabled() {
  isManagerActive = true;
  SceneManagement::SceneLoaded.Add(this, [this](SceneType) { _duplicateCheck = false; });
}
void GameLooperManager::OnStart() {
  GameStateManager::Instance->OnGameStateChange.Add(this, [this](GameState state) {
    // Going on after a loss opens the lose list again, so that a second loss in the same level can
    // run it.
    if (state == GameState::Play || state == GameState::Resume) _duplicateCheck = false;
  });
}

// A step that fails is over: the next one follows.
Routine GameLooperManager::RunSteps(Steps GameLooperManager::*list) {
  // The list is reached through the member at each turn, not by an iterator, so a rebuild during a
  // wait can't leave the loop with a dangling one.
  for (std::size_t i = 0; i < (this->*list).size(); ++i) {
    auto step = (this->*list)[i];
    Routine work = step->Tick();
    // Asked before the routine is handed to Run. A step that doesn't wait runs alongside those
    // that follow it.
    bool isAwaited = step->willWait();
    Running running = Run(std::move(work));
    if (isAwaited) co_await running;
  }
}

Routine GameLooperManager::RunPass() {
  co_await RunSteps(&GameLooperManager::LoopList);
  // The copy has to come before the reset. Steps that were not awaited may still be at work here
  // and then find the data already reset.
  LastUsedLooperData = LooperData;
  LooperData.ResetData();
}

void GameLooperManager::StartFirstTimeActions() {
  if (isManagerActive) Run(RunSteps(&GameLooperManager::FirstOneTimeActionsList));
}
void GameLooperManager::StartMainGameLoop() {
  if (isManagerActive) Run(RunPass());
}
void GameLooperManager::StartWinActions() {
  if (!isManagerActive) return;
  Log::Info("Starting Win Actions...");
  GiveLifeBack();
  Run(RunSteps(&GameLooperManager::WinActionsList));
}
void GameLooperManager::StartLoseActions() {
  if (!isManagerActive || _duplicateCheck) return;
  _duplicateCheck = true;
  Run(RunSteps(&GameLooperManager::LoseActionsList));
}

bool GameLooperManager::IsAtRest() const {
  return LooperData.BallsToBeExplodedCount == 0 && !InteractionManager::IsAnyInteractionRunning("Game");
}

void GameLooperManager::GiveLifeBack() {
  auto play = GameRelevantDatas::Instance;
  if (!play || !play->FirstInput) return;
  // FirstInput stands for a paid life, so clearing it keeps a second call from giving another one
  // back.
  play->SetFirstInput(false);
  // PayForFirstInput sets the flag in mini games too but takes no life there, so none is returned.
  if (!SceneManagement::IsCurrentSceneMiniGameCommon()) RewardSlots::AddLife.Raise(1);
}
