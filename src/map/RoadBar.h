// The bar below a button beside the road. It begins as full as it is, and from then on fills up before one's eyes.
#pragma once
#include "engine/Drawing.h"
#include "engine/Tween.h"

class RoadBar {
 public:
  void BeginAnew() { filled = -1; }
  void Show(Ref<Picture> bar, float fill, float seconds);

 private:
  Tween filling;
  float filled = -1;  // what the bar is on its way to
};
