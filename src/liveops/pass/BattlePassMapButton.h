// The season pass' button beside the road: acorns for the next stage, and a mark while there is something to
// claim.
#pragma once
#include "foundation/common/SlowBehaviour.h"
#include "map/RoadBar.h"
#include "map/RoadButtons.h"

class BattlePassMapButton : public SceneSingleton<BattlePassMapButton, SlowBehaviour>, public IRoadFeature {
 public:
  bool IsBesideRoad() const override;
  Ref<Object> mapButtonExclamationMark;
  Ref<Picture> mapButtonFillBar;
  float progressAnimationDuration = 1;  // seconds

 private:
  void OnEnabled() override;
  void SlowUpdate() override;
  void UpdateUI();
  RoadBar bar;
};
