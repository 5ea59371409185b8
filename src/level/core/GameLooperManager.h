// Runs a level by lists of steps: one list when it begins, the main one after each accepted tap, and one each when it
// is won or lost. Which steps there are, and in which order, the template of the level's loop type says.
#pragma once
#include "engine/Content.h"
#include "level/core/GameLoopType.h"
#include "level/core/LooperData.h"
#include "level/core/TickBase.h"

class GameLoopBuilder;

class GameLooperManager : public SceneSingleton<GameLooperManager> {
 public:
  // --- the lists
  void SetGameLoop(GameLoopType type);
  void BuildGameLoop();
  void ForceNewGivenLoopInitialization(GameLoopType type);
  void InitAllTicks();
  void DebugAllTickInfo() const;

  // --- running them. Nothing starts while the manager is inactive.
  void StartFirstTimeActions();
  void StartMainGameLoop();  // with the loop data that the tap has filled
  void StartWinActions();
  void StartLoseActions();  // once until play goes on
  bool IsAtRest() const;    // no pass runs, and nothing that one has set off
  bool GetIsManagerActive() const { return isManagerActive; }
  void SetIsManagerActive(bool isActive) { isManagerActive = isActive; }

  // --- of the running or next pass. It is the same record for the whole level.
  ::LooperData& GetCurrentLoopData() { return LooperData; }
  void SetCurrentLoopData(const ::LooperData& data) { LooperData = data; }
  void ResetLooperData() { LooperData.ResetData(); }
  ::LooperData LooperData, LastUsedLooperData;

  OrderedMap<GameLoopType, Template> GameLoopTemplates;

 private:
  using Steps = std::vector<Ref<ITick>>;
  void OnEnabled() override;
  void OnStart() override;
  void OnDisabled() override { isManagerActive = false; }
  void OnQuit() override { isManagerActive = false; }
  void GiveLifeBack();
  Routine RunSteps(Steps GameLooperManager::*list);
  Routine RunPass();

  Steps LoopList, FirstOneTimeActionsList, WinActionsList, LoseActionsList;
  Ref<GameLoopBuilder> CurrentGameLoopBuilder;
  bool isManagerActive = true;
  bool _duplicateCheck = false;  // the lose list has started in this phase of play
};
