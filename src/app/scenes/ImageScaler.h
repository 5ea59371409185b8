// Lets the loading image grow in the middle of the screen, and shrink away again.
#pragma once
#include "engine/Component.h"

class ImageScaler : public Component {
 public:
  Ref<Object> image;
  Curve curve;  // of its size, from 0 to 1

  Running Scale(float seconds, float delay);  // in place of a scaling that is going on
  Running ScaleReverse(float seconds, float delay);
  Running ScaleReverseIfVisible(float seconds, float delay);
  void ResetScale();  // to nothing, if it is nearly that
  Running WaitForScaling() const { return scaling; }

 private:
  Routine ScaleAlong(float seconds, float delay, bool isReverse);
  Running scaling;
};
