// The mouse's wheel. Lists follow it by themselves; this is for what else can be scrolled.
#pragma once

class Wheel {
 public:
  static float Turned();  // in this frame, away from lists: pixels that the view goes up
};
