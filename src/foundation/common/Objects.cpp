/*
 * Helpers that change an object's children or wait on game time and clips. The waits are routines
 * that give control back to the frame until their time has come.
 */
#include "foundation/common/Objects.h"

void SetLayerRecursively(Ref<Object> object, Layer layer) {
  if (!object) return;
  object->Layer = layer;
  for (auto& child : object->Children()) SetLayerRecursively(child, layer);
}
void DestroyChildren(Ref<Object> parent) {
  for (auto& child : parent->Children()) child->Destroy();
}
void DisableChildren(Ref<Object> parent) {
  for (auto& child : parent->Children()) child->SetActive(false);
}

std::vector<Ref<Object>> FillRow(Ref<Object> row, Template child, std::size_t count) {
  auto children = row->Children();
  while (children.size() < count) children.push_back(child.Create({}, row));
  // With five children and a count of three, the last two are hidden but stay in the row for a
  // later call; the resize below shortens only the returned list.
  for (std::size_t i = 0; i < children.size(); ++i) children[i]->SetActive(i < count);
  children.resize(count);
  return children;
}

static Routine CallAfter(float seconds, Function<void()> callback) {
  // The time is tested before the first wait, so zero seconds call back without a frame between.
  for (const double due = Time::Now() + seconds; Time::Now() < due;) co_await NextFrame();
  callback();
}
Running RunDelayed(Component& on, float seconds, Function<void()> callback) {
  return on.Run(CallAfter(seconds, std::move(callback)));
}

float GetCurrentClipLength(const Animator& animator, float ifNone) {
  float length = animator.ClipLength();
  return length > 0 ? length : ifNone;
}
Routine PlayClip(Ref<Animator> animator, std::string trigger) {
  if (!animator) co_return;
  animator->Trigger(std::move(trigger));
  // The length is read only after this frame's end, which leaves the animator time to act on the
  // trigger. Without a clip length the wait is one second.
  co_await EndOfFrame();
  co_await Seconds(GetCurrentClipLength(*animator));
}
