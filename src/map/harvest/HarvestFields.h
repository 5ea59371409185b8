// All crop fields, in the order of their levels, whatever page of the map they lie on. A field ripens when its last
// level is won.
#pragma once
#include "engine/Content.h"

struct HarvestFieldInfo {
  int FieldIndex = 0;
  int LevelBoundary = 0;              // its last level
  int BoundLevelCount = 0;            // so many levels are its own
  int CropCount = 0;                  // plants in its bed
  Sprite CropImage;                   // a single fruit
  Sprite Seeds, Plant, Crop;          // the looks of a plant
  int LevelOfCrop(int place) const {  // whose win sows it
    return LevelBoundary - BoundLevelCount + 1 + place * (BoundLevelCount - 1) / (CropCount - 1);
  }
};

class HarvestFields {
 public:
  static const std::vector<HarvestFieldInfo>& All();
  static const HarvestFieldInfo* Of(int level);            // none beyond the last page
  static const HarvestFieldInfo* EndingWith(int level);    // none if it is no field's last
  static int CountUpTo(int lastOpenedLevel);               // that have been won
  static int GetClosestHarvestLevel(int lastOpenedLevel);  // the next to be won for a harvest; -1: there is none
};
