#include "engine/interface/Aim.h"

#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/interface/Layout.h"

static bool IsHit(Ref<Object> object, Ref<Object> hit) {
  if (hit && hit->IsBelow(object)) return true;
  auto meant = hit ? hit->Get<Touchable>()->InPlaceOf : Ref<Object>();
  if (meant && (meant->IsBelow(object) || object->IsBelow(meant))) return true;
  if (object->Get<Touchable>()) return false;  // it takes touches itself, but not there
  return !hit || object->IsBelow(hit);
}

Aim AimAt(Ref<Object> object) {
  Aim aim;
  auto camera = object && object->IsActiveInTree() ? Camera::Of(object) : nullptr;
  if (!camera) return aim;
  Vector2 half = Layout::SizeOf(*object) * 0.5f, middle;
  if (auto* frame = Layout::FrameOf(*object)) {
    half = frame->Area().Size() * 0.5f;
    middle = frame->Area().Center();
  }
  // The middle is best. Where something lies over it, another part may still be free.
  constexpr Vector2 parts[]{{0, 0},        {-0.6f, 0},   {0.6f, 0},      {0, 0.6f},    {0, -0.6f},
                            {-0.6f, 0.6f}, {0.6f, 0.6f}, {-0.6f, -0.6f}, {0.6f, -0.6f}};
  for (Vector2 part : parts) {
    Vector2 at = camera->ToScreen(object->ToWorld(middle + half * part));
    if (!Area{{0, 0}, Screen::Size()}.Has(at)) continue;
    auto hit = Pointer::At(at);
    if (IsHit(object, hit)) return {at, true, {}};
    if (hit && !aim.isSeen) aim = {at, true, hit};  // without one a mask hides it there
  }
  return aim;
}
