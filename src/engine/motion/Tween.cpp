/*
 * Makes movements and starts them. Each factory bundles a target with a way to read and write it
 * into a Change, or a function of the elapsed part into a Count, and the constructor hands the
 * result to the world's motion at once. The chained calls that follow adjust this same shared
 * movement while it is already registered. A Sequence is a Tween whose movement is a Steps;
 * inserting a tween hands its movement over to that Steps.
 */
#include "engine/Tween.h"

#include "engine/Interface.h"
#include "engine/motion/Motion.h"
#include "engine/motion/Movement.h"
#include "engine/world/World.h"

// The body must use the member: m has been moved from by then.
Tween::Tween(std::shared_ptr<Movement> m) : movement(std::move(m)) { World::Now().motion->Play(movement); }

// --- what they move
static Ref<Object> Itself(Object& object) { return &object; }
static Ref<Object> InItsPlace(Object& object) {  // a window's part that was made just now isn't there yet
  if (auto frame = object.Get<Frame>()) frame->Home();
  return &object;
}
// Alpha lives in a Group, so an object without one gets it here and can be faded too.
static Ref<Group> GroupOf(Object& object) {
  auto group = object.Get<Group>();
  return group ? group : object.Add<Group>();
}
static Ref<Drawn> DrawnOn(Object& object) { return object.Get<Drawn>(); }

template <class Target, class T>
static std::shared_ptr<Movement> To(Ref<Object> object, T to, float seconds, typename Change<Target, T>::Way way) {
  return std::make_shared<Change<Target, T>>(object, to, seconds, way);
}

Tween Tween::Move(Ref<Object> object, Vector2 to, float seconds) {
  return Tween(To<Object, Vector2>(
      object, to, seconds,
      {InItsPlace, [](const Object& o) { return o.Position(); }, [](Object& o, Vector2 at) { o.SetPosition(at); }}));
}
// Zero for an object without a frame, which makes MoveLocal work in plain local coordinates there.
static Vector2 HomeOf(const Object& object) {
  auto frame = object.Get<Frame>();
  return frame ? frame->Home() : Vector2();
}
Tween Tween::MoveLocal(Ref<Object> object, Vector2 to, float seconds) {  // seen from home, which may move meanwhile
  // Target, reading and writing are all relative to home. With home at (100, 0), a goal of (120,
  // 50) is kept as (20, 50); should home move to (200, 0), the object ends at (220, 50). A null
  // object has no home to subtract, so the goal is passed on as it is.
  return Tween(To<Object, Vector2>(object, object ? to - HomeOf(*object) : to, seconds,
                                   {InItsPlace, [](const Object& o) { return o.LocalPosition() - HomeOf(o); },
                                    [](Object& o, Vector2 at) { o.SetLocalPosition(HomeOf(o) + at); }}));
}
Tween Tween::Scale(Ref<Object> object, Vector2 to, float seconds) {
  return Tween(To<Object, Vector2>(object, to, seconds,
                                   {Itself, [](const Object& o) { return o.LocalScale(); },
                                    [](Object& o, Vector2 size) { o.SetLocalScale(size); }}));
}
Tween Tween::Turn(Ref<Object> object, float degrees, float seconds) {
  return Tween(To<Object, float>(object, degrees, seconds,
                                 {Itself, [](const Object& o) { return o.LocalRotation(); },
                                  [](Object& o, float turn) { o.SetLocalRotation(turn); }}));
}
Tween Tween::Fade(Ref<Object> object, float alpha, float seconds) {
  return Tween(
      To<Group, float>(object, alpha, seconds,
                       {GroupOf, [](const Group& g) { return g.Alpha; }, [](Group& g, float a) { g.Alpha = a; }}));
}
Tween Tween::Tint(Ref<Object> object, Color to, float seconds) {
  return Tween(
      To<Drawn, Color>(object, to, seconds,
                       {DrawnOn, [](const Drawn& d) { return d.Color; }, [](Drawn& d, ::Color c) { d.Color = c; }}));
}
Tween Tween::Jump(Ref<Object> object, Vector2 to, float height, float seconds) {
  // The start is read at the first call, not when the tween is made, so after a delay the jump
  // begins where the object is by then. The flag stays set, and later calls keep that start.
  auto jump = [object, to, height, from = Vector2(), hasStart = false](float part) mutable {
    if (!std::exchange(hasStart, true)) from = InItsPlace(*object)->Position();
    // The added height is zero at both ends and greatest halfway: for a height of 2 it is 1.5 at a
    // quarter of the way and 2 at the half.
    object->SetPosition(Mix(from, to, part) + Vector2{0, 4 * height * part * (1 - part)});
  };
  return Tween(std::make_shared<Count>(object, seconds, jump));
}
Tween Tween::Value(Ref<Object> owner, float from, float to, float seconds, Function<void(float)> set) {
  auto count = [from, to, set = std::move(set)](float part) { set(Mix(from, to, part)); };
  return Tween(std::make_shared<Count>(owner, seconds, std::move(count)));
}

// --- how
Tween& Tween::Ease(::Ease ease) {
  // A tween may be empty, for instance once it has been moved from; this and the calls below then
  // do nothing.
  if (movement) movement->ease = ease;
  return *this;
}
Tween& Tween::Along(Curve curve) {
  if (movement) movement->path = std::move(curve);
  return *this;
}
Tween& Tween::After(float seconds) {
  if (movement) movement->delay = seconds;
  return *this;
}
Tween& Tween::Loop(int times, bool thereAndBack) {
  if (!movement) return *this;
  movement->loops = times;
  movement->returns = thereAndBack;
  return *this;
}
Tween& Tween::Then(Function<void()> done) {
  // Added to a list, so a second call doesn't replace the first.
  if (movement) movement->thens.push_back(std::move(done));
  return *this;
}

// --- while it plays
float Tween::Duration() const { return movement ? float(movement->Duration()) : 0; }
bool Tween::IsPlaying() const { return movement && movement->IsPlaying(); }
void Tween::Restart() {
  if (!movement || movement->IsGone()) return;
  movement->Restart();
  // A movement inside a sequence isn't given to motion again, which would play it on its own
  // beside the sequence.
  if (!movement->sequence) World::Now().motion->Play(movement);
}
void Tween::SetPaused(bool paused) {
  if (movement) movement->isPaused = paused;
}
void Tween::Stop(bool atItsEnd) {
  if (movement) movement->Stop(atItsEnd);
}
void Tween::StopAll(Ref<Object> object) {
  if (object) World::Now().motion->StopAll(object.Get());
}

// --- sequences
Sequence::Sequence() : Tween(std::make_shared<Steps>(nullptr, false)) {}
// The flag is true even if the owner is null, which keeps that case apart from a sequence made
// without an owner.
Sequence::Sequence(Ref<Object> owner) : Tween(std::make_shared<Steps>(owner, true)) {}
// The cast holds because both constructors put a Steps there. It needs a movement that hasn't been
// moved away.
Steps& Sequence::All() { return static_cast<Steps&>(*movement); }

Sequence& Sequence::Append(Tween next) { return Insert(float(All().end), std::move(next)); }
// Starts together with the tween inserted last. If that one was appended at 2 seconds, lastBegin
// is 2 and this one begins at 2 as well, however long the other takes.
Sequence& Sequence::Join(Tween beside) { return Insert(float(All().lastBegin), std::move(beside)); }
Sequence& Sequence::Insert(float at, Tween tween) {
  All().lastBegin = at;
  // Leaves out an empty tween, the sequence itself, and a movement that already belongs to a
  // sequence.
  if (tween.movement && tween.movement != movement && !tween.movement->sequence)
    All().Add(at, std::move(tween.movement));
  return *this;
}
Sequence& Sequence::Wait(float seconds) {
  // Moves the end but not lastBegin, so a Join after a Wait still lines up with the tween before
  // the pause. Negative times count as none.
  All().end += std::max(seconds, 0.0f);
  return *this;
}
Sequence& Sequence::Call(Function<void()> step) {
  All().Add(All().end, std::move(step));
  return *this;
}
