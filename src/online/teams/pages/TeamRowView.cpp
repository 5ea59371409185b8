/*
 * Shows a team in a row and hands it to the row's two buttons.
 */
#include "online/teams/pages/TeamRowView.h"

DESCRIBE(TeamRowView, teamIconImage, teamNameText, teamMemberCountText, joinOrLeaveTeamButton)

void TeamRowView::SetData(NakamaTeamManager::Team team, Ref<Object> loading) {
  teamIconImage->Sprite = team->Icon;
  teamNameText->Text = team->Name;
  teamMemberCountText->Text = MemberCountText(*team);
  Get<ShowTeamInfoButton>()->Team = team;
  // `team` is moved away here, so this has to stay last.
  joinOrLeaveTeamButton->SetTeam(std::move(team), loading);
}
