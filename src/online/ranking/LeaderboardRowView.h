// A row of a board: a player, a friend, a team, or a member of the player's team. Rows are used again for others, so
// each time all of it is set.
#pragma once
#include "engine/Interface.h"
#include "engine/Text.h"
#include "online/ranking/LeaderboardUi.h"

class LeaderboardRowView : public Component {
 public:
  void Show(const TumbixLeaderboardRecord& record, int index, LeaderboardType type);  // `index` counts from 0

 private:
  void SetStyle(const LeaderboardRowStyle& style);
  void SetPicture(Sprite sprite);
  void SetSecondLine(const std::string& text, Sprite badge = {});

  Ref<Object> backgroundDefault, backgroundOwner;
  Ref<Picture> topThreeBadgeImage;
  Ref<Label> rankText, usernameText;
  Ref<Picture> teamIconImage;  // an emblem or a friend's picture
  Ref<Object> teamParent;      // the second line: a team's name, or what a member is in his team
  Ref<Picture> teamUserRoleBadgeImage;
  Ref<Label> teamText;
  Ref<Object> levelParent;
  Ref<Label> levelLabel, levelText;
  Ref<Object> starsParent;
  Ref<Picture> starsBackground;
  Ref<Label> starsText;
  Ref<Object> popoverParent, popoverButton;  // for what the player may do with a member
};
