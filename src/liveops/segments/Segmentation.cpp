/*
 * Looks up which segment the tables give a player. GetSegmentIDByQuantileData judges by play at a
 * checkpoint, with tables that may depend on the present segment; FindStatic finds a segment fixed
 * by level. The lookups change nothing, and the pointers they return lead into the tables.
 */
#include "liveops/segments/Segmentation.h"

#include "foundation/remote/VersionedData.h"

DESCRIBE(Ranges, AVG_RM_QUAN, WinR_QUAN, SegmentID)
DESCRIBE(QuantileCalculation, Ranges, CheckPointLevel)
DESCRIBE(RangesWithPreSegment, PreSegmentID, Ranges)
DESCRIBE(QuantileCalculationWithPreSegment, RangesWithPreSegment, CheckPointLevel)
DESCRIBE(SegmentIDSetByLevelCheckpoint, LevelID, SegmentID)
DESCRIBE(PurchaserDataController, purchaserCanApplicable)
DESCRIBE(Segmentation, CheckPointLevels, QuantileCalculation, QuantileCalculationWithPreSegment,
         SegmentIDSetByLevelCheckpoint, PurchaserDataController, VersionNumber)
DESCRIBE(VersionedData<Segmentation>, data, version)

template <class Row, class Key> static const Row* FirstWith(const std::vector<Row>& rows, Key Row::*key, int wanted) {
  auto found = std::ranges::find(rows, wanted, key);
  return found == rows.end() ? nullptr : &*found;
}

int Segmentation::GetSegmentIDByQuantileData(int remainingMoveQuantile, int winRateQuantile, int openLevel,
                                             int currentSegment) const {
  const std::vector<::Ranges>* ranges = nullptr;
  // A plain table for the level goes before one that depends on the present segment.
  if (auto* plain = FirstWith(QuantileCalculation, &::QuantileCalculation::CheckPointLevel, openLevel)) {
    ranges = &plain->Ranges;
  } else if (auto* byLast = FirstWith(QuantileCalculationWithPreSegment,
                                      &::QuantileCalculationWithPreSegment::CheckPointLevel, openLevel)) {
    auto* own = FirstWith(byLast->RangesWithPreSegment, &::RangesWithPreSegment::PreSegmentID, currentSegment);
    // Thrown rather than answered with 0, because 0 would be set as the player's new segment. The
    // controller catches this and leaves the segment as it is.
    if (!own) throw std::runtime_error(Format("level {0} has nothing for segment {1}", openLevel, currentSegment));
    ranges = &own->Ranges;
  }
  if (!ranges) return 0;
  // Both limits are inclusive and the order of rows matters. With rows up to 30/50 and then
  // 100/100, the quantiles 40 and 20 fail the first on 30 and take the second.
  for (auto& range : *ranges)
    if (range.AVG_RM_QUAN >= remainingMoveQuantile && range.WinR_QUAN >= winRateQuantile) return range.SegmentID;
  return 0;
}

const SegmentIDSetByLevelCheckpoint* Segmentation::FindStatic(int level) const {
  const ::SegmentIDSetByLevelCheckpoint* latest = nullptr;
  // Entries needn't be sorted: with 20 and 60, level 45 gets the one of 20.
  for (auto& entry : SegmentIDSetByLevelCheckpoint)
    if (entry.LevelID <= level && (!latest || entry.LevelID > latest->LevelID)) latest = &entry;
  return latest;
}

int Segmentation::GetPreviousCheckPointLevel(int level) const {
  // With checkpoints 20, 40 and 60, level 60 gives 40, while 50 gives 0, not 40, since it is no
  // checkpoint itself.
  if (std::ranges::count(CheckPointLevels, level) == 0) return 0;
  int previous = 0;
  for (int checkpoint : CheckPointLevels)
    if (checkpoint < level) previous = std::max(previous, checkpoint);
  return previous;
}
