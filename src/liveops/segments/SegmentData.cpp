/*
 * Lists the fields of the segment tables and finds what a segment changes at a level. Find first
 * picks a band by level, then the segment within it.
 */
#include "liveops/segments/SegmentData.h"

#include "foundation/remote/VersionedData.h"

DESCRIBE(GamePlayData, PlayOnRewardedCount, EndOfLevelXPointsRewarded, GamePlayFirstWindowButton, MapRewardedCount,
         LuckyWheel2X, FreeLevelAtMenuPlay, Harvest2X, PlayOnMovesCount, PlayOnLotteryIsActive)
DESCRIBE(SegmentData, GamePlayData)
DESCRIBE(DataBySegmentID, SegmentID, SegmentData)
DESCRIBE(SegmentDataByLevel, MinimumLevel, DataBySegmentID)
DESCRIBE(PurchaserData, SegmentID, SegmentData)
DESCRIBE(SegmentDataSetByLevelAndID, SegmentDataByLevel, PurchaserData, VersionNumber)
DESCRIBE(VersionedData<SegmentDataSetByLevelAndID>, data, version)

const SegmentData* SegmentDataSetByLevelAndID::Find(int segment, int lastOpenedLevel) const {
  const ::SegmentDataByLevel* band = nullptr;
  // The bands may stand in any order. With minimums 1, 50 and 100, level 70 picks 50.
  for (auto& one : SegmentDataByLevel)
    if (one.MinimumLevel <= lastOpenedLevel && (!band || one.MinimumLevel > band->MinimumLevel)) band = &one;
  if (!band) return nullptr;
  auto found = std::ranges::find(band->DataBySegmentID, segment, &::DataBySegmentID::SegmentID);
  // A segment that this band lacks isn't looked for in lower ones. The pointer leads into the
  // table and lasts no longer than it.
  return found == band->DataBySegmentID.end() ? nullptr : &found->SegmentData;
}
