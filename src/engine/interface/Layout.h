// Finds the place of every frame, and has texts fitted into theirs.
#pragma once
#include "engine/Interface.h"

class Layout {
 public:
  void Fit();                // all of it, once a frame
  void Place(Frame& frame);  // this one, by way of those above it
  void Add(Frame& frame) { frames.push_back(&frame); }
  void Resize() { resized = pass; }  // the window has another size

  // While one lives nothing may change: all frames have their places, which are read without being found again.
  class Still {
   public:
    Still();
    ~Still();
  };

  static Frame* FrameOf(const Object& o);
  // What it asks for. A text wraps at `width`, if that is given.
  static Vector2 SizeOf(Object& o, float width = 0);
  static Vector2 Completed(Vector2 size, const Object& o);  // a width or height of 0 follows from its picture

 private:
  void PlaceAll();
  void PlaceOnce(Frame& frame);
  void PlaceCanvas(Canvas& canvas);
  void SetPlace(Frame& frame, Vector2 home, Vector2 size);
  void PlaceChildren(Frame& frame, Stack& stack);

  std::vector<Ref<Frame>> frames;
  int pass = 0, still = 0;
  int resized = 0;  // the last pass before the window got its size
};

// Whether it is a T, not of a class derived from that. Each class has one typeid: == would compare their names, too.
template <class T> bool IsExactly(const auto& thing) { return &typeid(thing) == &typeid(T); }

template <class T> T* Exactly(const Object& o) {  // the first such component
  for (auto* c : o.RawComponents())
    if (IsExactly<T>(*c)) return static_cast<T*>(c);
  return nullptr;
}
