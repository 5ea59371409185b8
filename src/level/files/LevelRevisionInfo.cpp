/*
 * Keeps a list of level records that is searched by level number. GetRevisionInfoFor searches by
 * halves and so needs the list in order, from adding in order or from Sort. Both updates scan from
 * the front instead and work on an unsorted list. The timestamp changes only through
 * UpdateTimestamp, so call it after a change that should win in SelectMostUpToDate.
 */
#include "level/files/LevelRevisionInfo.h"

#include "engine/DateTime.h"
#include "engine/Describe.h"

DESCRIBE(LevelRevisionInfo, levelNumber, revisionNumber, bundleId, isHardLevel)
DESCRIBE(LevelRevisionInfoCollection, levelRevisions, timestamp)

void LevelRevisionInfoCollection::Sort() {
  // Stable, so among records with the same number the one added first stays first, and that is the
  // one look-ups find.
  std::ranges::stable_sort(levelRevisions, {}, &LevelRevisionInfo::levelNumber);
}

const LevelRevisionInfo* LevelRevisionInfoCollection::GetRevisionInfoFor(int levelNumber) const {
  auto found = std::ranges::lower_bound(levelRevisions, levelNumber, {}, &LevelRevisionInfo::levelNumber);
  // The search stops at the first number that isn't lower: with levels 3, 5 and 9, asking for 6
  // lands on 9, hence the second comparison. The pointer goes into the vector, so adding or
  // sorting can spoil it.
  return found != levelRevisions.end() && found->levelNumber == levelNumber ? &*found : nullptr;
}

void LevelRevisionInfoCollection::UpdateLevelRevision(int levelNumber, int revisionNumber) {
  auto found = std::ranges::find(levelRevisions, levelNumber, &LevelRevisionInfo::levelNumber);
  if (found != levelRevisions.end()) found->revisionNumber = revisionNumber;
}

void LevelRevisionInfoCollection::UpdateRevisionInfo(LevelRevisionInfo info) {
  auto found = std::ranges::find(levelRevisions, info.levelNumber, &LevelRevisionInfo::levelNumber);
  if (found == levelRevisions.end()) return Add(std::move(info));
  if (info.bundleId.empty()) info.bundleId = found->bundleId;
  *found = std::move(info);
}

void LevelRevisionInfoCollection::RemoveAfter(int countToKeep) {
  // A negative count empties the list, and a count above the size changes nothing.
  if (Count() > countToKeep) levelRevisions.resize(std::size_t(std::max(0, countToKeep)));
}

void LevelRevisionInfoCollection::UpdateTimestamp() { timestamp = DeviceClock::UtcNow().UnixSeconds(); }
const LevelRevisionInfoCollection& LevelRevisionInfoCollection::SelectMostUpToDate(
    const LevelRevisionInfoCollection& a, const LevelRevisionInfoCollection& b) {
  // On equal timestamps the first one wins. The result refers to an argument, so that must outlive
  // it.
  return b.timestamp > a.timestamp ? b : a;
}
