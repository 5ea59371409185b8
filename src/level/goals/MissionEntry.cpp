/*
 * Keeps the numbers of one goal: how many were collected, and how many are in play. Collecting
 * goes through CanIncreaseMissionCurrentAmount, which also lets listeners accept other kinds,
 * whereas what is in play has to match by type. Amounts in play are booked by key, so that a ball
 * can't take back what another has added.
 */
#include "level/goals/MissionEntry.h"

#include "engine/Describe.h"

DESCRIBE(MissionEntry, MainType, SubType, CurrentAmount, MaxAmount, CurrentlyInGame, IsMissionCompleted)
DESCRIBE(MissionEntriesList, Entries)

bool MissionEntry::CheckTypeSimilarity(const std::string& mainType, const std::string& subType) const {
  return MainType == mainType && (SubType.empty() || SubType == subType);
}
bool MissionEntry::CanIncreaseMissionCurrentAmount(const std::string& mainType, const std::string& subType) const {
  // A goal that is met takes no more, so the amount doesn't run past its maximum. AlsoCounts is
  // asked only when the types don't match.
  return !IsMissionCompleted() && (CheckTypeSimilarity(mainType, subType) || AlsoCounts.Ask(*this, mainType, subType));
}
bool MissionEntry::CheckMissionAndIncreaseIfMatch(const std::string& mainType, const std::string& subType) {
  if (!CanIncreaseMissionCurrentAmount(mainType, subType)) return false;
  ++CurrentAmount;
  return true;
}

bool MissionEntry::TryIncreaseCurrentlyInGame(const std::string& mainType, const std::string& subType, int objectKey) {
  if (!CheckTypeSimilarity(mainType, subType)) return false;
  ++ObjectsToManipulateCurrentlyInGame[objectKey];
  ++CurrentlyInGame;
  return true;
}
bool MissionEntry::TryDecreaseCurrentlyInGame(const std::string& mainType, const std::string& subType, int objectKey) {
  if (!CheckTypeSimilarity(mainType, subType)) return false;
  int* added = ObjectsToManipulateCurrentlyInGame.Find(objectKey);
  // A key that is unknown or has nothing left is refused, so a repeated decrease does no harm to
  // the total.
  if (!added || *added == 0) return false;
  --*added;
  CurrentlyInGame = std::max(0, CurrentlyInGame - 1);
  return true;
}
