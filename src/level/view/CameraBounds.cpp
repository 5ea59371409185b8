/*
 * Keeps the edges relative to the camera's position, so that they move along with it. A later
 * change of what it sees isn't noticed.
 */
#include "level/view/CameraBounds.h"

CameraBounds::CameraBounds(const Camera& camera, float margin) : MainCamera(camera.object) {
  auto [min, max] = camera.Seen();
  Vector2 center = camera.object->Position();
  X1 = min.x - center.x - margin;
  X2 = max.x - center.x + margin;
  Y1 = min.y - center.y - margin;
  Y2 = max.y - center.y + margin;
}
bool CameraBounds::IsInBounds(float x, float y) const {
  return Area{{X1, Y1}, {X2, Y2}}.Has(Vector2{x, y} - MainCamera->Position());
}
bool CameraBounds::IsAbove(float y) const { return y >= Y2 + MainCamera->Position().y; }
