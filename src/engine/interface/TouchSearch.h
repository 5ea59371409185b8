// Finds what a finger touches: the topmost thing that takes touches, in the order in which things are drawn.
#pragma once
#include "engine/Interface.h"
#include "engine/drawing/InOrder.h"

class TouchSearch {
 public:
  static Ref<Touchable> TopmostAt(Vector2 screen);

 private:
  struct Hit : Ordered {
    Touchable* touchable = nullptr;
  };
  TouchSearch(const Camera& camera, Vector2 screen) : camera(camera), at(camera.ToWorld(screen)) {}
  Touchable* Topmost();
  void LookAt(const Object& object, int group);
  static const Drawn* FirstDrawn(const Object& object);
  bool Enter(const Object& object, int& group);  // false: nothing there can be touched
  void Add(Touchable& touchable, int group);

  const Camera& camera;
  Vector2 at;  // in the world that the camera shows
  std::vector<Hit> hits;
  int groups = 0;
};
