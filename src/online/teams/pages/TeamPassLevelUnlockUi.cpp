// Says on the team page what the player still has to do to see teams.
#include "engine/Text.h"
#include "foundation/prefs/StaticGameVariables.h"

class TeamPassLevelUnlockUi : public Component {
  void OnEnabled() override {
    Get<Label>()->Text = Format(Texts::Get("teamsFromLevel"), StaticGameVariables::TeamOpeningLevel());
  }
};
DESCRIBE(TeamPassLevelUnlockUi)
