// A place in a team tournament: of a team with the prize of its place, or of a member of the player's team. The
// LeaderboardRowView beside it shows the rest.
#pragma once
#include "online/ranking/LeaderboardRowView.h"

class TeamTournamentRowView : public Component {
 public:
  void SetData(TumbixLeaderboardRecord record, LeaderboardType type);

 private:
  Ref<Object> level;     // players have none here
  Ref<Object> teamIcon;  // only the player's own team has one
  Ref<Object> reward;    // none without a star
  Ref<Picture> rewardIcon;
  Ref<Label> rewardText;
};
