/*
 * Gives each frame its area and position from its anchor and the frame above it, or from the stack
 * it lies in. Each run has a number, pass, and a frame that carries it is done, so parents can be
 * placed on demand before their children without doing work twice. A canvas starts the chain from
 * the camera and the screen. Fit places all of them and then has labels fitted while a Still keeps
 * the places fixed.
 */
#include "engine/interface/Layout.h"

#include "engine/Input.h"
#include "engine/interface/StackCells.h"
#include "engine/text/Labels.h"
#include "engine/world/World.h"

DESCRIBE(Anchor, min, max)
DESCRIBE(Frame, Anchor, Offset, Size, Pivot, Area, AreaOnScreen, Home)
DESCRIBE(Canvas, Camera, IsInSafeArea, LeastHeight)
DESCRIBE(Mask)

Anchor Anchor::FromText(std::string_view words) {
  // Each word sets one axis, Fill sets both, and a later word wins over an earlier one. "Wide Top"
  // gives min (0, 1) and max (1, 1). Two spaces in a row make an empty word, which throws.
  Anchor a;
  auto set = [&a](float Vector2::*axis, float min, float max) { a.min.*axis = min, a.max.*axis = max; };
  for (std::string_view rest = words; !rest.empty();) {
    auto end = std::min(rest.find(' '), rest.size());
    auto word = rest.substr(0, end);
    if (word == "Left") set(&Vector2::x, 0, 0);
    else if (word == "Right") set(&Vector2::x, 1, 1);
    else if (word == "Bottom") set(&Vector2::y, 0, 0);
    else if (word == "Top") set(&Vector2::y, 1, 1);
    else if (word == "Wide") set(&Vector2::x, 0, 1);
    else if (word == "High") set(&Vector2::y, 0, 1);
    else if (word == "Fill") a = {{0, 0}, {1, 1}};
    else if (word != "Center") throw std::runtime_error("no anchor: " + std::string(words));
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
  return a;
}

// --- what frames tell
void Frame::OnEnabled() {
  // Listed once however often it is enabled. PlaceAll clears isListed when it drops a frame that
  // isn't live, so enabling it again lists it again.
  if (!std::exchange(isListed, true)) World::Now().layout->Add(*this);
}
Area Frame::Area() const {
  World::Now().layout->Place(const_cast<Frame&>(*this));
  return area;
}
Vector2 Frame::Home() const {
  World::Now().layout->Place(const_cast<Frame&>(*this));
  return home;
}
Area Frame::AreaOnScreen() const {
  auto camera = Camera::Of(object);
  if (!camera) return {};
  return Area().Mapped([&](Vector2 place) { return camera->ToScreen(object->ToWorld(place)); });
}

// --- who is placed, and when
void Layout::Fit() {
  // Must outlive the call below, whose readings of frames would otherwise each start a new pass.
  Still allPlaced;
  Labels::Fit();
}

Layout::Still::Still() {
  auto& layout = *World::Now().layout;
  // Only the outermost Still places; those inside it share its result. The count goes up after
  // PlaceAll, once the places are found.
  if (!layout.still) layout.PlaceAll();
  ++layout.still;
}
Layout::Still::~Still() { --World::Now().layout->still; }

void Layout::PlaceAll() {
  std::erase_if(frames, [](Ref<Frame>& frame) {
    if (frame && frame->IsLive()) return false;
    if (frame) frame->isListed = false;
    return true;
  });
  ++pass;
  for (auto& frame : frames) PlaceOnce(*frame);
}

void Layout::Place(Frame& frame) {
  // Outside a Still anything may have moved since the last reading, so a new number makes this
  // frame and those above it be found again.
  if (!still) ++pass;
  PlaceOnce(frame);
}

// --- where it is
Frame* Layout::FrameOf(const Object& o) {
  for (auto* c : o.RawComponents())
    if (auto* frame = c->AsFrame()) return frame;
  return nullptr;
}

Vector2 Layout::Completed(Vector2 size, const Object& o) {
  auto* picture = size.x && size.y ? nullptr : Exactly<Picture>(o);
  if (!picture) return size;
  Vector2 own = picture->Sprite.Size();
  // With a plain picture of 400 by 100, a size of 200 by 0 becomes 200 by 50. Drawn another way it
  // becomes 200 by 100, as only the missing side is taken from the picture.
  bool keepsShape = picture->WayDrawn == Picture::Way::Plain && own.x > 0 && own.y > 0;
  if (size == Vector2()) return own;
  if (!size.x) return {keepsShape ? own.x * size.y / own.y : own.x, size.y};
  return {size.x, keepsShape ? own.y * size.x / own.x : own.y};
}

void Layout::PlaceOnce(Frame& frame) {
  if (frame.pass == pass) return;
  if (IsExactly<Canvas>(frame)) return PlaceCanvas(static_cast<Canvas&>(frame));
  auto above = frame.object->Parent();
  Frame* room = above ? FrameOf(*above) : nullptr;
  // The room must be known first. If it is a stack, placing it has already placed this frame, and
  // its anchor is not used.
  if (room) PlaceOnce(*room);
  if (frame.pass == pass) return;  // its stack has placed it

  Area in = room ? room->area : Area();
  auto [from, to] = frame.Anchor;
  // In a room from (-540, -960) to (540, 960), "Wide Top" with a height of 100 and a pivot of
  // (0.5, 1) has its corner at (-540, 960), a span of (1080, 0), a size of 1080 by 100 and its
  // home at (0, 960).
  Vector2 corner = in.min + in.Size() * from, span = in.Size() * (to - from);
  Vector2 size = Completed(span + frame.Size, *frame.object);
  if (auto* stack = Exactly<Stack>(*frame.object); stack && stack->FitsSize) {
    // A side that doesn't fill takes the size of the cells instead of the one worked out above.
    Vector2 fitting = StackCells(*stack, size).Size();
    size = {stack->FillsWidth ? size.x : fitting.x, stack->FillsHeight ? size.y : fitting.y};
  }
  SetPlace(frame, corner + span * frame.Pivot + frame.Offset, size);
}

void Layout::PlaceCanvas(Canvas& canvas) {
  Vector2 screen = Screen::Size(), middle;
  float pixel = 0.01f;
  Area safe = Screen::SafeArea(), view{{0, 0}, screen};
  if (auto camera = Camera::Of(canvas.object)) {
    view = {screen * camera->View.min, screen * camera->View.max};
    Area seen = camera->Seen();
    middle = seen.Center();
    pixel = seen.Size().x / std::max(view.Size().x, 1.0f);
  }
  Area shown = canvas.IsInSafeArea ? view.Within(safe) : view;
  // A view 810 pixels high with a LeastHeight of 1080 gets 4/3 units a pixel: the canvas is 1080
  // high inside, and its scale shrinks by the same factor so that it still covers the view.
  float units = std::max(1.0f, canvas.LeastHeight / std::max(view.Size().y, 1.0f));  // for each pixel
  canvas.object->SetPosition(middle);
  canvas.object->SetLocalScale({pixel / units, pixel / units});
  // Measured from the middle of the view, where the object stands, so a safe area that is cut at
  // one side only gives an area off centre.
  canvas.area = {(shown.min - view.Center()) * units, (shown.max - view.Center()) * units};
  canvas.pass = pass;
  if (auto* stack = Exactly<Stack>(*canvas.object)) PlaceChildren(canvas, *stack);
}

void Layout::SetPlace(Frame& frame, Vector2 home, Vector2 size) {
  int before = std::exchange(frame.pass, pass);
  frame.area = {size * frame.Pivot * -1, size * (Vector2{1, 1} - frame.Pivot)};
  // A frame last placed before the window was resized keeps its distance from home: with home
  // going from 100 to 160 and the object at 110, it lands at 170.
  Vector2 away = before && before <= resized ? frame.object->LocalPosition() - frame.home : Vector2();
  // While home stays the same the position is left alone, so whatever moves the object isn't
  // undone in each frame.
  if (!before || home != frame.home) frame.object->SetLocalPosition(home + away);
  frame.home = home;
  if (auto* stack = Exactly<Stack>(*frame.object)) PlaceChildren(frame, *stack);
}

// The lower left corner, seen from the object, of one without a frame.
static Vector2 CornerOf(const Object& o, Vector2 size) {
  auto* label = Exactly<Label>(o);
  if (!label) return size * -0.5f;
  Vector2 room{label->Width, label->RoomHeight};
  // An Align of 0 puts the text at the left of its room and 2 at the right; a VerticalAlign of 0
  // puts it at the top, as y points upwards.
  Vector2 part{float(label->Align) / 2, 1 - float(label->VerticalAlign) / 2};
  return room * -0.5f + (room - size) * part;
}

void Layout::PlaceChildren(Frame& frame, Stack& stack) {
  StackCells cells(stack, frame.area.Size());
  stack.placed.resize(cells.items.size());
  for (std::size_t i = 0; i < cells.items.size(); ++i) {
    auto& [child, size, at] = cells.items[i];
    Vector2 corner = frame.area.min + at;
    if (auto* own = FrameOf(*child)) {
      SetPlace(*own, corner + size * own->Pivot + own->Offset, size);
    } else if (Stack::Placed now{child->Id(), corner - CornerOf(*child, size)}; now != stack.placed[i]) {
      child->SetLocalPosition(now.at);
      stack.placed[i] = now;
    }
  }
}
