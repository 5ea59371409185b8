/*
 * Moves the first child behind a view, by finger, by its own momentum or towards a page. Places
 * gives the range its object may have, and Position expresses that as 0 to 1 on each axis, with
 * (0, 1) at the left and top. Dragging sets the position directly while OnLateUpdate measures the
 * speed; once let go, Glide carries on from that speed and pulls back what ran over an end.
 */
#include "engine/Interface.h"
#include "engine/interface/Layout.h"
#include "engine/world/World.h"

DESCRIBE(ScrollView, IsHorizontal, IsVertical, IsElastic, IsPaged, Friction, Position, SetPosition, Moved)

static constexpr Vector2 start{0, 1};
static constexpr float pull = 12;     // towards an end or a page: parts of the way a second
static constexpr float braking = 25;  // of what runs over an end
static constexpr float slowest = 15;  // pixels a second; below it rests
static constexpr float flick = 300;   // turns the page

Ref<Frame> ScrollView::Content() const {
  auto first = object->Child(0);
  return first ? first->Get<Frame>() : nullptr;
}

// Where the content's object can be: at min its right and top edges meet those of the view, at max its left and bottom.
Area ScrollView::Places() const {
  auto content = Content();
  auto* frame = Layout::FrameOf(*object);
  if (!content || !frame) return {};
  Area view = frame->Area(), inner = content->Area();
  // With a view from -250 to 250 and content from -1090 to 0 below its pivot, y goes from 250,
  // where the tops meet, to 840, where the bottoms do.
  Area places{view.max - inner.max, view.min - inner.min};
  // What is smaller than the view stays at its left and top.
  places.min.x = std::min(places.min.x, places.max.x);
  places.max.y = std::max(places.min.y, places.max.y);
  return places;
}

Vector2 ScrollView::Position() const {
  if (!Content()) return start;
  Area places = Places();
  Vector2 at = Content()->object->LocalPosition(), size = places.Size();
  // An axis with nothing hidden has no range to divide by, and reports its start.
  return {size.x > 0 ? (places.max.x - at.x) / size.x : start.x, size.y > 0 ? (places.max.y - at.y) / size.y : start.y};
}

void ScrollView::SetPosition(Vector2 position) {
  // Keeps OnLateUpdate from putting it back to the start if this comes before its first update.
  isBegun = true;
  speed = {};
  // Otherwise a paged view would glide back to the page it had before.
  page = position;
  if (!Content()) return;
  Area places = Places();
  Vector2 to = places.max - places.Size() * position, at = Content()->object->LocalPosition();
  Content()->object->SetLocalPosition({IsHorizontal ? to.x : at.x, IsVertical ? to.y : at.y});
}

// --- fingers
bool ScrollView::CanDrag(Vector2 way) const {  // what fits leaves the finger to whatever it lies in
  Vector2 hidden = Places().Size();
  return std::abs(way.x) > std::abs(way.y) ? IsHorizontal && hidden.x > 0 : IsVertical && hidden.y > 0;
}
void ScrollView::OnHeld(bool isHeld) {
  this->isHeld = isHeld;
  // A finger laid on a gliding list stops it.
  if (isHeld) speed = {};
}
void ScrollView::OnDragBegan(Vector2 screen) {
  isDragged = true;
  // The distance from finger to content is kept, so the content doesn't jump to the finger.
  if (Content()) grip = Content()->object->LocalPosition() - ToLocal(screen);
}
void ScrollView::OnDragged(Vector2 screen) {
  auto content = Content();
  if (!content) return;
  Area places = Places();
  Vector2 wanted = ToLocal(screen) + grip, at = content->object->LocalPosition();
  auto follow = [&](float Vector2::*axis) {
    float end = std::clamp(wanted.*axis, places.min.*axis, places.max.*axis);
    // Beyond an end an elastic view follows at half the way: with the end at 840 and the finger
    // asking for 900, it goes to 870.
    at.*axis = IsElastic ? Mix(end, wanted.*axis, 0.5f) : end;
  };
  if (IsHorizontal) follow(&Vector2::x);
  if (IsVertical) follow(&Vector2::y);
  content->object->SetLocalPosition(at);
}
void ScrollView::OnDragEnded() {
  isDragged = false;
  if (!IsPaged || !Content()) return;
  Vector2 size = Places().Size(), at = Position(), view = Layout::FrameOf(*object)->Area().Size();
  auto turn = [&](float Vector2::*axis) {
    // Content three views wide has 2 pages to turn. At 0.3, now is 0.6: a flick to the left goes
    // to page 1, a position of 0.5, and one to the right goes to page 0.
    float pages = size.*axis / std::max(view.*axis, 1.0f), now = at.*axis * pages;  // the content moves against these
    float next = speed.*axis < -flick  ? std::floor(now) + 1
                 : speed.*axis > flick ? std::ceil(now) - 1
                                       : std::round(now);
    page.*axis = pages > 0 ? std::clamp(next / pages, 0.0f, 1.0f) : start.*axis;
  };
  turn(&Vector2::x);
  turn(&Vector2::y);
}

// --- what it does by itself
void ScrollView::OnLateUpdate() {
  auto content = Content();
  if (!content) return;
  if (!isBegun) SetPosition(start);
  float seconds = World::Now().realDelta;
  // Half of the old speed is kept, which evens out single jerky frames. Without time passed there
  // is no speed to tell.
  if (isDragged && seconds > 0) speed = Mix(speed, (content->object->LocalPosition() - before) * (1 / seconds), 0.5f);
  if (!isHeld && !isDragged) {
    if (IsHorizontal) Glide(&Vector2::x, seconds);
    if (IsVertical) Glide(&Vector2::y, seconds);
  }
  // Stored after gliding, so that the next drag measures only its own movement.
  before = content->object->LocalPosition();
  Vector2 now = Position();
  // Compared with what was last told, so it is raised whichever way the content moved, and not
  // while it rests.
  if (std::exchange(told, now) != now) Moved.Raise(now);
}

void ScrollView::Glide(float Vector2::*axis, float seconds) {
  Area places = Places();
  auto& content = *Content()->object;
  Vector2 at = content.LocalPosition();
  float &place = at.*axis, &pace = speed.*axis;
  if (IsPaged) pace = 0;
  place += pace * seconds;
  // Friction is the part of the speed left after one second, and the power makes that independent
  // of the frame rate.
  pace *= std::pow(Friction, seconds);
  float end = IsPaged ? Mix(places.max.*axis, places.min.*axis, page.*axis)
                      : std::clamp(place, places.min.*axis, places.max.*axis);
  if (place != end) {
    pace *= std::exp(-braking * seconds);
    // At 60 frames a second about 82% of the way to the end is left after each frame. A view that
    // is neither elastic nor paged goes there at once.
    place = Mix(end, place, IsElastic || IsPaged ? std::exp(-pull * seconds) : 0.0f);
    // The pull alone only comes closer and closer, so the last half pixel is jumped.
    if (std::abs(place - end) < 0.5f && std::abs(pace) < slowest) place = end;
  }
  if (std::abs(pace) < slowest) pace = 0;
  content.SetLocalPosition(at);
}
