/*
 * Fills the form from a team and builds the choice of minimum levels. Show() stores the team's
 * level in `own` before OfferLevels(), so that the list is sure to hold it when it is selected.
 */
#include "online/teams/pages/TeamForm.h"

#include <set>

DESCRIBE(TeamForm, emblem, teamDescriptionInput, teamIsOpenInput, teamMinLevelInput)

void TeamForm::OfferLevels() {
  // The set sorts and drops duplicates: with own 25, a step of 10 and a highest level of 30 it
  // gives 0, 10, 20, 25, 30.
  std::set<int> levels{own};
  for (int level = 0; level <= NakamaTeamManager::HighestMinLevelForPlayer();
       level += NakamaTeam::TeamMinLevelIncrement)
    levels.insert(level);
  std::vector<std::string> texts;
  for (int level : levels) texts.push_back(Format("{0}", level));
  if (texts == teamMinLevelInput->Values()) return;
  // The choice is put back by its text, since its place in the new list may differ.
  auto chosen = teamMinLevelInput->Value();
  teamMinLevelInput->SetValues(std::move(texts));
  teamMinLevelInput->Select(chosen);
}

void TeamForm::Show(const NakamaTeam& team) {
  emblem->Choose(team.IconIndex);
  teamDescriptionInput->Set(team.Description);
  teamIsOpenInput->Select(teamIsOpenInput->Values().at(team.IsOpen ? 0 : 1));
  own = team.MinLevel;
  OfferLevels();
  teamMinLevelInput->Select(Format("{0}", own));
}
