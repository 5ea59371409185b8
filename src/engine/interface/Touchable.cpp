#include "engine/Interface.h"
#include "engine/Text.h"
#include "engine/interface/Fingers.h"
#include "engine/interface/Layout.h"
#include "engine/world/World.h"

DESCRIBE(Touchable, IsUsable, MoreRoom, Pressed, Released, Clicked, DragBegan, Dragged, DragEnded, Click, IsPressed)

// --- where it is
Vector2 Touchable::ToLocal(Vector2 screen) const {
  auto camera = Camera::Of(object);
  return camera ? object->ToLocal(camera->ToWorld(screen)) : Vector2();
}

static Area AreaOf(Object& o) {
  if (auto* frame = Layout::FrameOf(o)) return frame->Area();
  Vector2 size = Layout::SizeOf(o);
  return {size * -0.5f, size * 0.5f};
}

bool Touchable::Has(Vector2 local) const {
  auto [min, max] = AreaOf(*object);
  return Area{min - MoreRoom, max + MoreRoom}.Has(local * sunk);
}

// --- what happens to it. Handlers may destroy it: they are called last.
void Touchable::Click() {
  if (!IsUsable || !IsLive() || !Pointer::IsEnabled()) return;
  OnClicked();
  Clicked.Raise();
}
void Touchable::Press(Vector2 screen) {
  isPressed = true;
  OnPressed(screen);
  Pressed.Raise();
}
void Touchable::Release() {
  if (std::exchange(isPressed, false)) Released.Raise();
}

bool Touchable::CanDrag(Vector2) const { return !DragBegan.IsEmpty() || !Dragged.IsEmpty() || !DragEnded.IsEmpty(); }
void Touchable::BeginDrag(Vector2 screen) {
  OnDragBegan(screen);
  DragBegan.Raise(screen);
}
void Touchable::Drag(Vector2 screen) {
  OnDragged(screen);
  Dragged.Raise(screen);
}
void Touchable::EndDrag(Vector2 screen) {
  OnDragEnded();
  DragEnded.Raise(screen);
}
