/*
 * Shows a bubble at a given point, fades it in and, if an idle time is set, out again. A press or
 * the back key hides it at once. While it shows, its side and its sideways shift are worked out
 * anew each frame from where the object now stands.
 */
#include "app/popups/Popover.h"

#include "engine/Input.h"

DESCRIBE(Popover, bubble, tail, distance, margin, fadeInDuration, idleDuration, fadeOutDuration)

void Popover::ShowAt(Vector2 position) {
  object->SetPosition(position);
  bubble->SetActive(true);
  bubble->Get<Group>()->Alpha = 0;
  // The sequence of an earlier showing would otherwise run on and hide the bubble in the middle of
  // this one.
  sequence.Stop();
  sequence = Sequence(bubble);
  sequence.Append(Tween::Fade(bubble, 1, fadeInDuration));
  if (idleDuration > 0)
    sequence.Wait(idleDuration).Append(Tween::Fade(bubble, 0, fadeOutDuration)).Call([this] { Hide(); });
}

void Popover::Hide() { bubble->SetActive(false); }

void Popover::OnUpdate() {
  if (IsShown() && Pointer::WasPressed()) Hide();
}

// On the side of the screen with more room, and no wider than its window.
void Popover::OnLateUpdate() {
  if (Pointer::WasBackPressed()) Hide();  // once its window knows that the key was for it
  if (!IsShown()) return;
  auto canvas = object->GetInParents<Canvas>();
  bool isHigh = canvas->object->ToLocal(object->Position()).y > canvas->Area().Center().y;
  Area window = object->Parent()->Get<Frame>()->Area();
  Vector2 half = bubble->Get<Frame>()->Area().Size() * 0.5f;
  static constexpr float tailHeight = 22;
  float at = object->LocalPosition().x, left = window.min.x + half.x + margin, right = window.max.x - half.x - margin;
  // With at = 300 and right = 200, aside is -100: the bubble moves 100 to the left, and the tail
  // gets +100 to stay at the place. If the bubble is wider than its window, left exceeds right;
  // the inner max keeps the bounds in order for clamp, and left wins.
  float aside = std::clamp(at, left, std::max(left, right)) - at, side = isHigh ? -1.0f : 1.0f;
  bubble->Get<Frame>()->Offset = {aside, side * (distance + half.y)};
  tail->Get<Frame>()->Offset = {-aside, -side * (half.y + tailHeight)};
  tail->Get<Picture>()->FlipY = side < 0;
}
