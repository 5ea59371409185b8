// The looks and the projectile of disco balls of one colour. Their picture is the icon.
#pragma once
#include "engine/Drawing.h"
#include "level/balls/BaseBallInfoAsset.h"

class DiscoBallInfoSO : public BaseBallInfoAsset {
 public:
  Template DiscoAnimation;
  Template DiscoFlyParticleTemplate;
};

class DiscoLooks : public Component {  // on what DiscoAnimation creates
 public:
  Ref<Picture> Ball;
};
