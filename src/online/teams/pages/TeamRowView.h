// A team in a list. A tap opens its window, its button joins it.
#pragma once
#include "online/teams/pages/JoinOrLeaveTeamButton.h"
#include "online/teams/pages/TeamInfoUi.h"

class TeamRowView : public Component {
 public:
  void SetData(NakamaTeamManager::Team team, Ref<Object> loading);  // which shows while a server works on the row

 private:
  Ref<Picture> teamIconImage;
  Ref<Label> teamNameText, teamMemberCountText;
  Ref<JoinOrLeaveTeamButton> joinOrLeaveTeamButton;
};
