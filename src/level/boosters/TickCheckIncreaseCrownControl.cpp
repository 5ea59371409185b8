// A won level gives back the crowns that its first tap has cost, and one more if it is won for the first time.
#include "app/scenes/SceneManagement.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/GameRelevantDatas.h"
#include "level/core/TickBase.h"

class TickCheckIncreaseCrownControl : public TickBase {
  Routine Tick() override {
    auto scenes = SceneManagement::Instance;
    int level = StaticPlayerPref::CurrentLevel();
    bool isStage = SceneManagement::IsInChampionLevel();
    if (!scenes || (level < StaticGameVariables::CrownOpeningLevel() && !isStage)) co_return;
    bool isNew = isStage || StaticPlayerPref::LastOpenedLevel() < level;
    scenes->SetCrowns(std::min(GameRelevantDatas::Instance->PreviousCrown + isNew, SceneManagement::mostCrowns));
  }
};
DESCRIBE(TickCheckIncreaseCrownControl)
