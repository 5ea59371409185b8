/*
 * Finds the touchable under a point by walking the object tree for one camera after another, the
 * last first, until one yields something. On the way down, Enter notes the camera and sorted group
 * that hold for what lies below, and cuts off branches that can't be touched. Add collects the
 * hits with the layer and order of their pictures, and Topmost takes the last after sorting.
 */
#include "engine/interface/TouchSearch.h"

#include "engine/Input.h"
#include "engine/interface/Layout.h"
#include "engine/world/World.h"

Ref<Touchable> TouchSearch::TopmostAt(Vector2 screen) {
  Layout::Still still;
  auto cameras = Camera::All();
  for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
    // The view is in parts of the screen: from 0.5 to 1 on a width of 1920 it spans 960 to 1920.
    Area view{(*camera)->View.min * Screen::Size(), (*camera)->View.max * Screen::Size()};
    if (!view.Has(screen)) continue;
    if (auto* found = TouchSearch(**camera, screen).Topmost()) return found;
  }
  return {};
}

Touchable* TouchSearch::Topmost() {
  LookAt(*World::Now().root, {});
  std::vector<const Hit*> sorted;
  // Only now, for the sorted pointers lead into hits, whose entries may move while it grows.
  PutInOrder(hits, sorted);
  return sorted.empty() ? nullptr : sorted.back()->touchable;
}

// The state from above is a copy, so what Enter changes reaches the children but not the siblings.
void TouchSearch::LookAt(const Object& object, Above above) {
  if (!Enter(object, above)) return;
  for (auto* component : object.RawComponents())
    if (auto* touchable = component->AsTouchable(); touchable && touchable->IsLive()) Add(*touchable, above);
  for (auto* child : object.RawChildren())
    if (child->IsActiveInTree()) LookAt(*child, above);
}

bool TouchSearch::Enter(const Object& object, Above& above) {
  for (auto* component : object.RawComponents()) {
    if (!component->IsLive()) continue;
    if (IsExactly<Canvas>(*component)) {
      // A canvas without a camera of its own leaves the one from above in force.
      if (auto& shownBy = static_cast<const Canvas&>(*component).Camera) above.camera = shownBy.Get();
    } else if (IsExactly<Mask>(*component)) {
      auto* frame = Layout::FrameOf(object);
      if (frame && !frame->Area().Has(object.ToLocal(at))) return false;
    } else if (IsExactly<Group>(*component)) {
      auto& own = static_cast<const Group&>(*component);
      if (!own.TakesTouches) return false;
      if (!own.IsSorted) continue;
      // The group itself is an entry in the group around it. Numbers start at 1, since 0 means no
      // group.
      hits.push_back({{above.group, own.Layer.Number(), own.Order, int(hits.size()), ++groups}});
      above.group = groups;
    }
  }
  return true;
}

const Drawn* TouchSearch::FirstDrawn(const Object& object) {
  for (auto* component : object.RawComponents())
    if (auto* drawn = component->AsDrawn()) return drawn;
  for (auto* child : object.RawChildren())
    if (auto* drawn = FirstDrawn(*child)) return drawn;
  return nullptr;
}

// It lies where its picture does, or the first one below it.
void TouchSearch::Add(Touchable& touchable, const Above& above) {
  auto& object = *touchable.object;
  // A camera named by a canvas decides alone; otherwise the layers that this camera shows do.
  bool isShown = above.camera ? above.camera == &camera : camera.Shows.HasNumber(object.Layer.Number());
  Vector2 scale = object.Scale();  // what hasn't grown yet is nowhere
  if (!isShown || scale.x == 0 || scale.y == 0 || !touchable.Has(object.ToLocal(at))) return;
  auto* drawn = FirstDrawn(object);
  Hit hit{{above.group, SortingLayer().Number(), 0, int(hits.size())}, &touchable};
  if (drawn) hit.layer = drawn->Layer.Number(), hit.order = drawn->Order;
  hits.push_back(hit);
}
