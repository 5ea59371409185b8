// What the game knows of one sub type of balls, such as the pictures of a colour. Each kind has its own, in the
// catalogue of ball types.
#pragma once
#include "engine/Component.h"

class BaseBallInfoAsset : public Component {
 public:
  Sprite MissionIcon;  // among the level's goals

 protected:
  BaseBallInfoAsset() = default;
};
