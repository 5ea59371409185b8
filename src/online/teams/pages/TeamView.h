// The team page of the home screen. One of four panels shows: teams or, in their place, why there are none to be seen.
// Who is in a team has its chat and its members, all others can find or found one.
#pragma once
#include "app/buttons/ButtonListeners.h"
#include "engine/Complete.h"
#include "foundation/common/ParentTransform.h"
#include "foundation/common/SlowBehaviour.h"
#include "online/teams/NakamaTeamManager.h"
#include "online/teams/pages/TabHeadStyleChanger.h"

enum class TeamViewMode { Teams, Create, Search, Chat, MyTeam };

class TeamView : public SceneSingleton<TeamView, SlowBehaviour> {
 public:
  void UpdatePanel();
  void ChangeTab(TeamViewMode mode);
  void UpdateTeamFeatureText(TextKey key);  // what teams are for

  struct TabElements {
    Ref<Object> tab, head;
  };
  TextKey teamFeatureFreePlayKey;  // for who has come to ask for lives

 private:
  void OnStart() override;
  void SlowUpdate() override;
  void OnTeamChanged();
  void ShowTeam();

  Ref<ParentTransform> panelsParent;
  Ref<Object> passLevelRequirementPanel, connectToInternetPanel, maintenancePanel, mainPanel;
  Ref<Object> loading;  // until it is known whether there is a game server
  Ref<ParentTransform> TabParent;
  Complete<OrderedMap<TeamViewMode, TabElements>, Each<TeamViewMode>> tabs;
  std::vector<TeamViewMode> TabHeadsWithTeam, TabHeadsWithoutTeam;
  Ref<TabHeadStyleChanger> tabHeadStyleChanger;
  std::vector<Ref<Object>> ownTeam, noTeam;  // above the tabs
  Ref<Label> teamNameText, teamMemberCountText;
  Ref<Picture> teamEmblemImage;
  Ref<Label> teamFeatureText;
  TeamViewMode tab = TeamViewMode::Teams;
};

class TeamSelectTabButton : public ButtonListeners {
 public:
  TeamViewMode tab = TeamViewMode::Teams;
};
