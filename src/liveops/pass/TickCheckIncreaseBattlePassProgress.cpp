// The first win of a level brings an acorn. It stands before the step that opens the next level.
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/TickBase.h"
#include "liveops/pass/BattlePassManager.h"

class TickCheckIncreaseBattlePassProgress : public TickBase {
  Routine Tick() override {
    bool isFirstWin = StaticPlayerPref::CurrentLevel() > StaticPlayerPref::LastOpenedLevel();
    if (isFirstWin || SceneManagement::IsInChampionLevel()) BattlePassManager::Instance->IncreaseProgress(1);
    co_return;
  }
};
DESCRIBE(TickCheckIncreaseBattlePassProgress)
