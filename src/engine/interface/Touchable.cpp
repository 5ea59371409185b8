/*
 * Tells whether a point lies on a touchable, and passes on what is done to it. Clicks, presses and
 * drags go to the object's own hook first and to the listeners after it, but only if the object
 * has survived the hook. A release has no hook and goes straight to the listeners.
 */
#include "engine/Interface.h"
#include "engine/interface/Fingers.h"
#include "engine/interface/Layout.h"
#include "engine/world/World.h"

DESCRIBE(Touchable, IsUsable, MoreRoom, Pressed, Released, Clicked, DragBegan, Dragged, DragEnded, Click, IsPressed)

// --- where it is
Vector2 Touchable::ToLocal(Vector2 screen) const {
  auto camera = Camera::Of(object);
  return camera ? object->ToLocal(camera->ToWorld(screen)) : Vector2();
}

static Area AreaOf(const Object& o) {
  if (auto* frame = Layout::FrameOf(o)) return frame->Area();
  auto* picture = Exactly<Picture>(o);
  return picture ? picture->Area() : Area();
}

bool Touchable::Has(Vector2 local) const {
  auto [min, max] = AreaOf(*object);
  // The point is scaled rather than the area: with sunk at 0.95, a point at 100 is tested as 95.
  return Area{min - MoreRoom, max + MoreRoom}.Has(local * sunk);
}

static bool IsDeaf(const Object& o) {
  auto group = o.Get<Group>();
  return group && group->IsDeaf;
}
// A single deaf group, on the object or anywhere above it, is enough to silence it.
bool Touchable::Hears() const {
  if (!IsUsable) return false;
  for (auto o = object; o; o = o->Parent())
    if (IsDeaf(*o)) return false;
  return true;
}

// --- what happens to it. Whoever is told may destroy it.
template <class Hook> static bool Survives(Touchable* self, const char* name, Hook hook) {
  // Watches the object through the call, after which the bare pointer may lead nowhere.
  Ref<Touchable> alive = self;
  World::Guard(self, name, hook);
  return bool(alive);
}

void Touchable::Click() {
  if (!Hears() || !IsLive() || !Pointer::IsEnabled()) return;
  if (Survives(this, "OnClicked", [this] { OnClicked(); })) Clicked.Raise();
}
void Touchable::Press(Vector2 screen) {
  isPressed = true;
  if (Survives(this, "OnPressed", [&] { OnPressed(screen); })) Pressed.Raise();
}
void Touchable::Release() {
  // The flag is cleared before anyone is told, so a listener that releases again raises nothing
  // more.
  if (std::exchange(isPressed, false)) Released.Raise();
}

bool Touchable::CanDrag(Vector2) const { return !DragBegan.IsEmpty() || !Dragged.IsEmpty() || !DragEnded.IsEmpty(); }
void Touchable::BeginDrag(Vector2 screen) {
  if (Survives(this, "OnDragBegan", [&] { OnDragBegan(screen); })) DragBegan.Raise(screen);
}
void Touchable::Drag(Vector2 screen) {
  if (Survives(this, "OnDragged", [&] { OnDragged(screen); })) Dragged.Raise(screen);
}
void Touchable::EndDrag(Vector2 screen) {
  if (Survives(this, "OnDragEnded", [&] { OnDragEnded(); })) DragEnded.Raise(screen);
}
