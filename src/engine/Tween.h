// Movements over time. They begin in this frame, beside each other unless a Sequence takes them, and end quietly with
// their object.
//
//   co_await Tween::Move(icon, target, 0.4f).Ease(Ease::OutBack);
#pragma once
#include <memory>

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

// A handle: copies mean the same movement. It can be kept and started again for as long as its object lives.
class Tween {
 public:
  Tween() = default;  // none: every call is harmless

  // To a place, size, angle or colour, from what is there when the movement begins.
  static Tween Move(Ref<Object> object, Vector2 to, float seconds);
  static Tween MoveLocal(Ref<Object> object, Vector2 to, float seconds);
  static Tween Jump(Ref<Object> object, Vector2 to, float height, float seconds);  // in one arc
  static Tween Scale(Ref<Object> object, Vector2 to, float seconds);
  static Tween Turn(Ref<Object> object, float degrees, float seconds);  // local, may go round several times
  static Tween Fade(Ref<Object> object, float alpha, float seconds);    // with all below it
  static Tween Tint(Ref<Object> object, Color to, float seconds);       // what is drawn on the object itself
  static Tween Value(Ref<Object> owner, float from, float to, float seconds, Function<void(float)> set);

  Tween& Ease(::Ease ease);
  Tween& Along(Curve curve);  // in place of an ease; its times and values run from 0 to 1
  Tween& After(float seconds);
  Tween& Loop(int times, bool thereAndBack = false);  // so often in all; below zero: for ever
  Tween& Then(Function<void()> done);                 // several run in this order
  float Duration() const;                             // with delay and loops; infinite if it goes on for ever
  bool IsPlaying() const;                             // or paused
  void Restart();                                     // from where it first began
  void SetPaused(bool paused);
  void Stop(bool atItsEnd = false);  // at its end: everything is as if it had run to there

  static void StopAll(Ref<Object> object);

 protected:
  friend class Motion;
  friend class Sequence;
  explicit Tween(std::shared_ptr<class Movement> movement);
  std::shared_ptr<Movement> movement;
};

// Movements and calls in a row. What is added to one follows its time and no longer runs by itself.
class Sequence : public Tween {
 public:
  Sequence();                            // ends when all that it moves is gone
  explicit Sequence(Ref<Object> owner);  // ends with it
  Sequence& Append(Tween next);          // after all before it
  Sequence& Join(Tween beside);          // together with the last one that was added
  Sequence& Insert(float at, Tween tween);
  Sequence& Wait(float seconds);
  Sequence& Call(Function<void()> step);

 private:
  class Steps& All();
};
