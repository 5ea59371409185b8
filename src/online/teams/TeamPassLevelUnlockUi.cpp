// Says on the team page what the player still has to do to see teams.
#include "engine/Text.h"
#include "foundation/prefs/StaticGameVariables.h"
#include "foundation/prefs/StaticPlayerPref.h"

class TeamPassLevelUnlockUi : public Component {
  void OnEnabled() override {
    int opening = StaticGameVariables::TeamOpeningLevel();
    bool isPassed = StaticPlayerPref::LastOpenedLevel() >= opening;
    Get<Label>()->Text = isPassed ? Texts::Get("teamsLater") : Format(Texts::Get("teamsFromLevel"), opening);
  }
};
DESCRIBE(TeamPassLevelUnlockUi)
