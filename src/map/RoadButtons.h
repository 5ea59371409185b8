// The buttons of features at the left of the road: content/map/home/RoadButtons.json has them in their order. Those
// that show stand close together.
#pragma once
#include "engine/Interface.h"

// On a button that doesn't always show. It is asked every frame, also before the button has first been there.
class IRoadFeature {
 public:
  virtual bool IsBesideRoad() const = 0;

 protected:
  ~IRoadFeature() = default;
};

class RoadButtons : public Component {
 public:
  float LowestPlace = 1380;  // pixels below the screen's upper edge that all buttons together can reach

 private:
  void OnLateUpdate() override;
  void FitAboveTabs();
  void ShowFeatures();
};
