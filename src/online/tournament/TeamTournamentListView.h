// The standings of a team tournament: of the teams, or of the members of the player's own. Beside its ScrollList, whose
// rows have a TeamTournamentRowView.
#pragma once
#include "online/ranking/PinnedOwnRow.h"
#include "online/tournament/TeamTournamentRowView.h"

class TeamTournamentListView : public Component {
 public:
  LeaderboardType type = LeaderboardType::Teams;  // or TeamPlayers
  void UpdateList();                              // if other standings have come
  Ref<TeamTournamentRowView> rowUp, rowDown;      // the player's own row, while that is out of sight
  Ref<Object> emptyText;

 private:
  void OnEnabled() override;
  void InitData();
  LeaderboardRecords data;
  int _version = -1;  // of the standings shown last; none yet
};
