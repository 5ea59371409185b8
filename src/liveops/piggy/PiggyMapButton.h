// The piggy bank's button beside the road: how full it is, and a mark once it is.
#pragma once
#include "map/RoadBar.h"
#include "map/RoadButtons.h"

class PiggyMapButton : public SceneSingleton<PiggyMapButton>, public IRoadFeature {
 public:
  bool IsBesideRoad() const override;
  Ref<Picture> icon, progressBar;
  Sprite freeBank, paidBank;
  Ref<Object> claimReadyMark;

 private:
  void OnEnabled() override;
  void UpdateProgress();
  RoadBar bar;
};
