/*
 * Sets the camera off in a random direction each frame, while the intensity falls evenly until the
 * deadzone ends the shake.
 */
#include "level/view/CameraShake2d.h"

#include "engine/Time.h"

DESCRIBE(CameraShake2d, intensity, multiplier, duration, deadzone, intensityCurve, isScreenChanging, DoShake, AddShake,
         SetIsScreenChanging)

void CameraShake2d::OnLateUpdate() {
  if (isScreenChanging) return;
  if (intensity <= deadzone) {
    intensity = 0;
    object->SetLocalPosition({});
    return;
  }
  Vector2 way{Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f)};
  float length = way.Length();
  // Divided by its length, the way gives only the direction.
  if (length > 0) object->SetLocalPosition(way * (intensityCurve.At(intensity) * multiplier / length));
  intensity -= Time::Delta() / duration;
}
