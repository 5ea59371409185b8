// What the moves left in each won level are worth, as the segmentation service has judged.
#pragma once

class RMPointController {
 public:
  static void ControlAndSaveRMPointPref(int level, int point);
  static float GetAverageRM_Point();  // since the checkpoint before this one; 0 with less than five levels
};
