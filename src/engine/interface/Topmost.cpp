/*
 * Picks the touchable on top at a point by its place in the object tree. The list is first rid of
 * those that are gone or not live. Of the rest, each that has the point and isn't let through by a
 * group or mask is compared with the best so far.
 */
#include "engine/interface/Fingers.h"
#include "engine/interface/Layout.h"

static bool IsOver(const Object& a, const Object& b) {
  auto path = [](const Object& o) {
    std::vector<int> places;
    for (Ref<Object> at = const_cast<Object*>(&o); at; at = at->Parent()) places.insert(places.begin(), at->Index());
    return places;
  };
  // Paths compare from the root down: {0, 2} is over {0, 1, 5}, and that is over its own parent
  // {0, 1}.
  return path(a) > path(b);
}

static bool LetsThrough(const Object& object, Vector2 screen) {  // groups without touches, and masks
  for (Ref<Object> o = const_cast<Object*>(&object); o; o = o->Parent()) {
    auto* group = Exactly<Group>(*o);
    if (group && !group->TakesTouches) return true;
    auto* frame = Exactly<Mask>(*o) ? Layout::FrameOf(*o) : nullptr;
    if (frame && !frame->AreaOnScreen().Has(screen)) return true;
  }
  return false;
}

Ref<Touchable> Fingers::TopmostAt(Vector2 screen) {
  Layout::Still still;
  std::erase_if(touchables, [](Ref<Touchable>& t) {
    if (t && t->IsLive()) return false;
    if (t) t->isListed = false;
    return true;
  });
  Touchable* top = nullptr;
  for (auto& t : touchables)
    if (t->Has(screen) && !LetsThrough(*t->object, screen) && (!top || IsOver(*t->object, *top->object))) top = t.Get();
  return top;
}
