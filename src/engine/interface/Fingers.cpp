/*
 * Works off the queued events once a frame and turns them into presses, drags and clicks on
 * whatever lies under each finger. Deliver ages the fingers of the last frame, hands each event
 * that needn't wait to Handle, and lets the wheel queue its own events for the next frame. Begin,
 * Continue and End follow one finger from touch to lift, and each way of letting go ends in LetGo.
 * Pointer reads the same list of fingers, so a lifted one stays in it until the next Deliver.
 */
#include "engine/interface/Fingers.h"

#include "engine/Wheel.h"
#include "engine/drawing/Device.h"
#include "engine/interface/TouchSearch.h"
#include "engine/world/World.h"

static constexpr float dragStart = 20;     // pixels that a finger may tremble before it drags
static constexpr float fingertip = 80;     // pixels from its middle
static constexpr double doubleTap = 0.42;  // seconds from the end of the first tap to the second

using Touch = Pointer::Touch;

// Without a device the window keeps the size it has in the class.
Fingers::Fingers() {
  if (auto* device = Device::Now()) window = device->Size();
}

// Skips a finger that has ended, so its number can be pressed again, while First still returns it
// for WasReleased.
Fingers::Finger* Fingers::Find(int number) {
  for (auto& f : fingers)
    if (f.number == number && !f.isGone && f.phase != Touch::Ended) return &f;
  return nullptr;
}
Fingers::Finger* Fingers::First() {
  for (auto& f : fingers)
    if (!f.isGone) return &f;
  return nullptr;
}

void Fingers::Deliver() {
  // Fingers are removed only here, so the loops and pointers used while events are handled never
  // lose one from under them.
  std::erase_if(fingers, [](Finger& f) { return f.isGone || f.phase == Touch::Ended; });
  for (auto& f : fingers) f.phase = Touch::Held, f.moved = {};
  isBackPressed = false;
  LetGoOfHidden();

  std::set<int> waiting;
  // The queue is emptied first: what handlers add while this runs lands in events and waits for
  // the next frame.
  std::vector<Event> now = std::exchange(events, {}), later;
  for (auto& event : now) {
    bool isTouch = event.kind <= Event::Release;
    // Once one event of a finger waits, its later ones must too, or they would overtake it. Press,
    // release, press in one frame: the first press is handled now, the release in the next frame,
    // the second press in the one after.
    if (isTouch && (waiting.count(event.finger) || MustWait(event))) {
      waiting.insert(event.finger);
      later.push_back(std::move(event));
    } else if (isEnabled) {
      Handle(event);
    }
  }
  // Those that waited are older than what has been queued meanwhile, so they go in front.
  events.insert(events.begin(), std::make_move_iterator(later.begin()), std::make_move_iterator(later.end()));
  FollowWheel();
}

// A quick tap can come and go between two frames. The game sees it come in one and go in the next.
bool Fingers::MustWait(const Event& event) {
  for (auto& f : fingers)
    if (f.number == event.finger && !f.isGone)
      return event.kind == Event::Release ? f.phase == Touch::Began : f.phase == Touch::Ended;
  return false;
}

// A second tap on the same spot, before the player can have seen what the first one has changed there.
bool Fingers::IsMeantForWhatWas(Vector2 screen) const {
  // A press 0.3 seconds later and 50 pixels away is dropped if the tap was answered or what it
  // clicked is no longer topmost there. After 0.42 seconds or beyond 80 pixels it counts as new.
  if (World::Now().real > tap.time + doubleTap || Distance(screen, tap.at) > fingertip) return false;
  bool hasGone = tap.hadClick && (!tap.clicked || TouchSearch::TopmostAt(tap.at) != tap.clicked);
  return tap.isAnswered || hasGone;
}

void Fingers::Handle(const Event& event) {
  if (event.kind == Event::Strike) {
    if (writing && event.key == Key::Erase) writing->Erase();
    else if (writing) writing->End();
    else isBackPressed |= event.key == Key::Back;
  } else if (event.kind == Event::Write) {
    if (writing) writing->Write(event.letters);
  } else if (event.kind == Event::Press) {
    // A press dropped here makes no finger, so the moves and release that follow it find none and
    // do nothing to the interface.
    if (Find(event.finger) || IsMeantForWhatWas(event.at)) return;
    auto& f = fingers.emplace_back();
    f.number = event.finger;
    f.start = f.position = event.at;
    Begin(f);
  } else if (auto* f = Find(event.finger)) {
    if (event.at != f->position) {
      f->moved += event.at - f->position;
      f->position = event.at;
      // A finger that began in this frame stays Began even if it moves, so that WasPressed sees
      // it.
      if (f->phase == Touch::Held) f->phase = Touch::Moved;
      Continue(*f);
    }
    // Continue can run code that disables input, and then the finger is already let go of and must
    // not click.
    if (event.kind == Event::Release && !f->isGone) {
      f->phase = Touch::Ended;
      End(*f);
    }
  }
  if (auto* first = First()) pointer = first->position;
  else if (event.kind == Event::Move) pointer = event.at;
}

// --- what a finger does to what it touches
void Fingers::Begin(Finger& f) {
  f.touched = TouchSearch::TopmostAt(f.position);
  f.isOverInterface = bool(f.touched);
  // Touching anything but the field being written in ends the writing.
  if (writing && f.touched != writing) writing->End();
  for (auto o = f.touched ? f.touched->object : Ref<Object>(); o; o = o->Parent())
    if (auto t = o->Get<Touchable>()) f.above.push_back(t);
  for (auto& t : f.above) t->OnHeld(true);
  // A second finger on a button that is already pressed doesn't press it again.
  if (f.touched && f.touched->Hears() && !f.touched->isPressed) f.touched->Press(f.position);
}

void Fingers::Continue(Finger& f) {
  // Tried again with each move beyond 20 pixels until something takes the drag.
  if (!f.dragged && Distance(f.start, f.position) > dragStart) TryToDrag(f);
  if (f.dragged) f.dragged->Drag(f.position);
  else if (f.touched && !f.touched->Has(f.touched->ToLocal(f.position))) f.touched->Release();
}

void Fingers::TryToDrag(Finger& f) {
  auto isFree = [this](Touchable& t) {
    return std::none_of(fingers.begin(), fingers.end(), [&](Finger& other) { return other.dragged.Get() == &t; });
  };
  // From the inside outwards: a slider in a list gets the first chance, and the list takes the
  // ways that the slider refuses. A thing that another finger drags is passed over.
  for (auto& t : f.above) {
    if (!t || !t->IsLive() || !t->Hears() || !t->CanDrag(f.position - f.start) || !isFree(*t)) continue;
    f.dragged = t;
    // Once a list drags, the button under the finger is released and can't be clicked any more.
    if (f.touched && f.touched != t) f.touched->Release();
    if (f.dragged) f.dragged->BeginDrag(f.position);
    return;
  }
}

void Fingers::End(Finger& f) {
  // Worked out before LetGo, which empties touched. A click needs the finger to come up over the
  // thing it came down on, without a drag.
  bool isClick = f.touched && f.touched->isPressed && !f.dragged && TouchSearch::TopmostAt(f.position) == f.touched;
  auto touched = f.touched;
  if (!f.dragged && Distance(f.start, f.position) <= dragStart)
    tap = {f.position, World::Now().real, touched, isClick, false};
  LetGo(f);
  if (isClick && touched) touched->Click();
}

void Fingers::LetGo(Finger& f) {
  // The fields are emptied before any call, so if one of them leads back here for the same finger,
  // nothing is let go of twice.
  auto touched = std::exchange(f.touched, {}), dragged = std::exchange(f.dragged, {});
  for (auto& t : std::exchange(f.above, {}))
    if (t) t->OnHeld(false);
  if (dragged) dragged->EndDrag(f.position);
  if (touched) touched->Release();
}

void Fingers::LetGoOfAll() {
  for (auto& f : fingers) {
    f.isGone = true;
    LetGo(f);
  }
}
void Fingers::LetGoOfHidden() {
  for (auto& f : fingers) {
    // Only the ties to the hidden thing are cut; the finger itself stays down for the game to see.
    auto& last = f.dragged ? f.dragged : f.touched;
    if (last && !last->IsLive()) LetGo(f);
  }
}

// --- the mouse's wheel
bool Fingers::ScrollsAt(Vector2 screen) {
  auto found = TouchSearch::TopmostAt(screen);
  for (auto o = found ? found->object : Ref<Object>(); o; o = o->Parent())
    if (auto t = o->Get<Touchable>(); t && t->IsUsable && t->CanDrag({0, 1})) return true;
  return false;
}

// It drags a list with a finger of its own, which slows down towards the end.
void Fingers::FollowWheel() {
  static constexpr int own = -1;
  static constexpr float part = 0.25f, shortest = 2;  // of what is left, in each frame
  wheelLeft = 0;
  if (!isEnabled) wheelWay = 0;
  if (auto* f = Find(own)) {
    // A turn of 200 moves the finger by 50, then 37.5, then about 28, until 2 or less is left and
    // goes in one step with the release.
    float way = std::abs(wheelWay) > shortest ? wheelWay * part : wheelWay;
    wheelWay -= way;
    // Turning upwards drags the finger down, which brings the upper part of a list into view.
    Vector2 to = f->position - Vector2{0, way};
    if (wheelWay == 0) Release(own, to);
    else Move(own, to);
  } else if (wheelWay != 0 && fingers.empty() && ScrollsAt(pointer)) {
    Press(own, pointer);
  } else {
    // With no list under the pointer, or another finger down, the turn is offered through
    // Wheel::Turned for this frame and then forgotten.
    wheelLeft = std::exchange(wheelWay, 0.0f);
  }
}
float Wheel::Turned() { return World::Now().fingers->wheelLeft; }

// --- the game's view of it
static Fingers& Now() { return *World::Now().fingers; }

Vector2 Pointer::Position() { return Now().pointer; }
bool Pointer::IsDown() {
  auto* f = Now().First();
  return f && f->phase != Touch::Ended;
}
bool Pointer::WasPressed() {
  auto* f = Now().First();
  return f && f->phase == Touch::Began;
}
bool Pointer::WasReleased() {
  auto* f = Now().First();
  return f && f->phase == Touch::Ended;
}
bool Pointer::IsOverInterface() {
  auto* f = Now().First();
  // What the finger came down on counts for as long as it is down, even if it slides off.
  return (f && f->isOverInterface) || At(Position());
}
Ref<Object> Pointer::At(Vector2 point) {
  auto found = TouchSearch::TopmostAt(point);
  return found ? found->object : Ref<Object>();
}
void Pointer::TapIsAnswered() { Now().tap.isAnswered = true; }
bool Pointer::WasBackPressed() { return Now().isBackPressed; }
bool Pointer::IsEnabled() { return Now().isEnabled; }
void Pointer::SetEnabled(bool on) {
  Now().isEnabled = on;
  if (!on) Now().LetGoOfAll();
}
std::vector<Touch> Pointer::Touches() {
  std::vector<Touch> touches;
  for (auto& f : Now().fingers)
    if (!f.isGone) touches.push_back({f.phase, f.number, f.position, f.moved});
  return touches;
}
