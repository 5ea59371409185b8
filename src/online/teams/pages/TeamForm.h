// What the leaders of a team decide on, when they found it and later.
#pragma once
#include "online/teams/NakamaTeamManager.h"
#include "online/teams/pages/TeamAvatarSelectView.h"
#include "online/teams/pages/ValueNavigatorUi.h"

class TeamForm : public Component {
 public:
  Ref<EmblemChoice> emblem;
  Ref<TextField> teamDescriptionInput;

  void Show(const NakamaTeam& team);
  std::string Description() const { return teamDescriptionInput->Text; }
  bool IsOpen() const { return teamIsOpenInput->Index == 0; }
  int MinLevel() const { return std::stoi(teamMinLevelInput->Value()); }

 private:
  void OnEnabled() override { OfferLevels(); }
  void OfferLevels();  // up to the player's own; and what the team has already

  Ref<ValueNavigatorUi> teamIsOpenInput;    // open or closed
  Ref<ValueNavigatorUi> teamMinLevelInput;  // the lowest level that may join
  int own = 0;                              // the team's
};
