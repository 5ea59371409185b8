// What a camera shows, wherever it goes from now on.
#pragma once
#include "engine/Drawing.h"

struct CameraBounds {
  CameraBounds(float x1, float x2, float y1, float y2, Ref<Object> camera)
      : X1(x1), X2(x2), Y1(y1), Y2(y2), MainCamera(camera) {}
  explicit CameraBounds(const Camera& camera, float margin = 0);

  bool IsInBounds(float x, float y) const;
  bool IsAbove(float y) const;  // its upper edge, or on it

  float X1, X2, Y1, Y2;  // left, right, lower and upper edge, seen from the camera
  Ref<Object> MainCamera;
};
