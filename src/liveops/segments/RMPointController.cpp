/*
 * Keeps the points of won levels in one stored string, and averages those above the previous
 * checkpoint.
 */
#include "liveops/segments/RMPointController.h"

#include "engine/ReadNumber.h"
#include "engine/Storage.h"
#include "foundation/prefs/Pairs.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "liveops/segments/SegmentationController.h"

static const Stored<std::string> points{"StoredLevelAndRM_Point"};  // "12,40-13,55"

void RMPointController::ControlAndSaveRMPointPref(int level, int point) {
  auto before = points.Get();
  points = Format("{0}{1}{2},{3}", before, before.empty() ? "" : "-", level, point);
}

float RMPointController::GetAverageRM_Point() {
  static constexpr int fewest = 5;
  // Away from a checkpoint this is 0, so no level is too old to count.
  int previous = SegmentationController::GetPreviousCheckPointLevel(StaticPlayerPref::LastOpenedLevel());
  int sum = 0, count = 0;
  for (auto& [level, point] : Pairs::Read(points.Get())) {
    // A level that can't be read becomes 0 and is skipped, as previous is at least 0.
    if (point < 1 || ReadNumber<int>(level).value_or(0) <= previous) continue;
    sum += point;
    ++count;
  }
  // Four levels give 0.
  return count < fewest ? 0 : float(sum) / float(count);
}
