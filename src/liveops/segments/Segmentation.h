// The tables that put players into segments: at checkpoints by how they have played since the last one, or for all from
// some level on.
#pragma once
#include <vector>

struct Ranges {  // up to both quantiles
  int AVG_RM_QUAN = 0, WinR_QUAN = 0;
  int SegmentID = 0;
};
struct QuantileCalculation {
  std::vector<::Ranges> Ranges;  // the first that fits counts
  int CheckPointLevel = 0;
};
struct RangesWithPreSegment {
  int PreSegmentID = 0;  // for those who are in this segment
  std::vector<::Ranges> Ranges;
};
struct QuantileCalculationWithPreSegment {
  std::vector<::RangesWithPreSegment> RangesWithPreSegment;
  int CheckPointLevel = 0;
};
struct SegmentIDSetByLevelCheckpoint {
  int LevelID = 0;  // the first that it holds for
  int SegmentID = 0;
};
struct PurchaserDataController {
  bool purchaserCanApplicable = true;  // a purchase brings the player into the segment of buyers
};

struct Segmentation {
  std::vector<int> CheckPointLevels;
  std::vector<::QuantileCalculation> QuantileCalculation;
  std::vector<::QuantileCalculationWithPreSegment> QuantileCalculationWithPreSegment;
  std::vector<::SegmentIDSetByLevelCheckpoint> SegmentIDSetByLevelCheckpoint;
  ::PurchaserDataController PurchaserDataController;
  int VersionNumber = 0;

  // 0 if there is nothing for the level or the quantiles. Fails if there is nothing for the current segment.
  int GetSegmentIDByQuantileData(int remainingMoveQuantile, int winRateQuantile, int openLevel,
                                 int currentSegment) const;
  const ::SegmentIDSetByLevelCheckpoint* FindStatic(int level) const;  // none: the player's own play decides
  int GetPreviousCheckPointLevel(int level) const;                     // 0 if the level is none, or the first
};
