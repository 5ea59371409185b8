// The season pass' button beside the road: acorns for the next stage, and a mark and sparks while there is something to
// claim.
#pragma once
#include "engine/Component.h"
#include "map/RoadBar.h"
#include "map/RoadButtons.h"

class BattlePassMapButton : public SceneSingleton<BattlePassMapButton>, public IRoadFeature {
 public:
  bool IsBesideRoad() const override;
  static Running FlyKeys(int keys);  // from the player's figure, if both can be seen
  Ref<Object> mapButtonExclamationMark, mapButtonBackgroundParticle;
  Ref<Picture> mapButtonFillBar;
  float progressAnimationDuration = 1;  // seconds

 private:
  void OnEnabled() override;
  void UpdateUI();
  RoadBar bar;
};
