// Movements over time. They begin in this frame, beside each other unless a Sequence takes them, and end quietly with
// their object.
//
//   co_await Tween::Move(icon, target, 0.4f).Ease(Ease::OutBack);
#pragma once
#include "engine/Component.h"

enum class Ease {
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InBack,
  OutBack,
  InOutBack,
  InBounce,
  OutBounce,
  InElastic,
  OutElastic,
};
float EaseAt(Ease ease, float part);

class Tween {
 public:
  static Tween Move(Ref<Object> object, Vector2 to, float seconds);
  static Tween MoveLocal(Ref<Object> object, Vector2 to, float seconds);
  static Tween Jump(Ref<Object> object, Vector2 to, float height, float seconds);  // in one arc
  static Tween Scale(Ref<Object> object, Vector2 to, float seconds);
  static Tween Turn(Ref<Object> object, float degrees, float seconds);  // local, may go round several times
  static Tween Fade(Ref<Object> object, float alpha, float seconds);    // with all below it
  static Tween Tint(Ref<Object> object, Color to, float seconds);
  static Tween Value(Ref<Object> owner, float from, float to, float seconds, Function<void(float)> set);

  Tween& Ease(::Ease ease);
  Tween& Along(Curve curve);  // in place of an ease; its times and values run from 0 to 1
  Tween& After(float seconds);
  Tween& Loop(int times, bool thereAndBack = false);  // below zero: for ever
  Tween& Then(Function<void()> done);                 // several run in this order
  Tween& InRealTime();                                // whatever the scale of game time
  float Duration() const;                             // with delay and loops
  bool IsPlaying() const;
  void Restart();
  void SetPaused(bool paused);
  void Stop(bool atItsEnd = false);

  static void StopAll(Ref<Object> object);

 protected:
  explicit Tween(int id) : id(id) {}
  int id;
};

class Sequence : public Tween {
 public:
  Sequence();
  explicit Sequence(Ref<Object> owner);  // ends with it
  Sequence& Append(Tween next);          // after all before it
  Sequence& Join(Tween beside);          // together with the last appended
  Sequence& Insert(float at, Tween tween);
  Sequence& Wait(float seconds);
  Sequence& Call(Function<void()> step);
};
