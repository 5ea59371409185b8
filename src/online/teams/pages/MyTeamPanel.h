// The members of the player's team, by how far they have come.
#pragma once
#include "engine/Component.h"
#include "engine/Task.h"

class LeaderboardView;

class MyTeamPanel : public Component {
 public:
  void UpdateMyTeamThrottled();
  Task<> UpdateMyTeamAsync();

 private:
  void OnEnabled() override { UpdateMyTeamThrottled(); }
  void OnStart() override;

  Ref<LeaderboardView> teamPlayersLeaderboard;
  Ref<Object> loading;      // until there are some
  Ref<Object> unread;       // if they can't be read
  int updateThrottle = 10;  // seconds between two updates, unless the team has changed
  static constexpr double never = -1e30;
  double _lastUpdate = never;
  std::string listed;  // the team's id. It may change before the player first looks here
  int updates = 0;
};
