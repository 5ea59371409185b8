#include "online/teams/pages/TeamForm.h"

DESCRIBE(TeamForm, emblem, teamDescriptionInput, teamIsOpenInput, teamMinLevelInput)

void TeamForm::OfferLevels(int own) {
  std::vector<std::string> levels;
  int highest = NakamaTeamManager::HighestMinLevelForPlayer();
  for (int level = 0; level <= highest; level += NakamaTeam::TeamMinLevelIncrement)
    levels.push_back(Format("{0}", level));
  if (own > highest) levels.push_back(Format("{0}", own));
  if (levels.size() <= teamMinLevelInput->Values().size()) return;
  auto chosen = teamMinLevelInput->Value();
  teamMinLevelInput->SetValues(std::move(levels));
  teamMinLevelInput->Select(chosen);
}

void TeamForm::Show(const NakamaTeam& team) {
  emblem->Choose(team.IconIndex);
  teamDescriptionInput->Set(team.Description);
  teamIsOpenInput->Select(teamIsOpenInput->Values().at(team.IsOpen ? 0 : 1));
  OfferLevels(team.MinLevel);
  teamMinLevelInput->Select(Format("{0}", team.MinLevel));
}
