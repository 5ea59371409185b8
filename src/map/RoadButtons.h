// The buttons of features at the left of the road: content/map/home/RoadButtons.json has them in their order. Those
// that show stand close together, and are smaller where the road, the next level or the player's figure needs the room.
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
  float LeastDistance = 1;   // between a button and what lies beside it

  struct Round {  // on the map
    Vector2 middle;
    float radius = 0;
  };

 private:
  void OnLateUpdate() override;
  void FitAboveTabs();
  void ShowFeatures();
  void MakeWay(Object& button, Ref<Camera> view, const std::vector<Round>& things);
};
