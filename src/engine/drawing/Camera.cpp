/*
 * Converts places between world and screen with a Projection made anew for each call, so it
 * follows the camera and screen as they are. Enabled cameras enter a shared list, from which
 * Camera::Of picks the one that shows an object.
 */
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/drawing/Projection.h"
#include "engine/interface/Layout.h"

DESCRIBE(Camera, Height, Shows, Order, View, Clears, Background)

Projection::Projection(const Camera& camera, Vector2 screen)
    : view{camera.View.min * screen, camera.View.max * screen},
      position(camera.object->Position()),
      rotation(camera.object->Rotation()),
      scale(std::max(view.Size().y, 1.0f) / std::max(camera.Height, 0.001f)) {}

Area Projection::Seen() const {
  return view.Mapped([this](Vector2 place) { return ToWorld(place); });
}

Vector2 Camera::ToScreen(Vector2 world) const { return Projection(*this, Screen::Size()).ToScreen(world); }
Vector2 Camera::ToWorld(Vector2 screen) const { return Projection(*this, Screen::Size()).ToWorld(screen); }
Area Camera::Seen() const { return Projection(*this, Screen::Size()).Seen(); }
// Gives the place that the other camera shows at the same point of the screen.
Vector2 Camera::Convert(Vector2 world, Ref<Camera> other) const {
  return other ? other->ToWorld(ToScreen(world)) : world;
}

// --- those that show something now, in the order of their pictures
static std::vector<Camera*>& LiveCameras() {
  static std::vector<Camera*> all;
  return all;
}
void Camera::OnEnabled() { LiveCameras().push_back(this); }
void Camera::OnDisabled() { std::erase(LiveCameras(), this); }

std::span<Camera* const> Camera::All() {
  auto& all = LiveCameras();
  auto isBefore = [](auto* a, auto* b) { return a->Order < b->Order; };
  // Order may change at any time, so it is checked at each use. The stable sort leaves cameras of
  // equal order as they were enabled. The span is good only until a camera is enabled or disabled.
  if (!std::is_sorted(all.begin(), all.end(), isBefore)) std::stable_sort(all.begin(), all.end(), isBefore);
  return all;
}
// The nearest canvas with a live camera wins; one without is passed over.
static Ref<Camera> CameraOfCanvas(Ref<Object> object) {
  for (; object; object = object->Parent())
    if (auto* canvas = Exactly<Canvas>(*object))
      if (auto& camera = canvas->Camera; camera && camera->IsLive()) return camera;
  return {};
}
Ref<Camera> Camera::Of(Ref<Object> object) {
  // A canvas goes before layers. Otherwise it is the first camera in order that shows the object's
  // layer.
  if (auto camera = CameraOfCanvas(object)) return camera;
  for (auto* camera : All())
    if (object && camera->Shows.HasNumber(object->Layer.Number())) return camera;
  return {};
}
