/*
 * Finds the highest lowest level a team can ask for, from the weakest member who has a level.
 */
#include "online/teams/NakamaTeamRecords.h"

#include "online/teams/NakamaTeamManager.h"

// Levels 0, 130 and 75 give 75, rounded down to 50; without any above 0 the player's own level
// counts.
int NakamaTeamRecords::HighestMinLevel() const {
  std::optional<int> lowest;
  for (auto& record : MemberRecords)
    if (int level = record.Level(); level > 0) lowest = std::min(level, lowest.value_or(level));
  return lowest ? NakamaTeamManager::DetermineHighestMinLevelFor(*lowest)
                : NakamaTeamManager::HighestMinLevelForPlayer();
}
