// The hourglass on a level's button: with the level before it a crop field ripens.
#pragma once
#include "engine/View.h"

class HarvestTimeIcon : public Component {
 public:
  void Open();  // that level is won
  Sprite OpenSprite;
};
