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
  struct Above {  // what the objects above say of those below
    int group = 0;
    const Camera* camera = nullptr;  // the only one that shows them, if there is one
  };
  void LookAt(const Object& object, Above above);
  static const Drawn* FirstDrawn(const Object& object);
  bool Enter(const Object& object, Above& above);  // false: nothing there can be touched
  void Add(Touchable& touchable, const Above& above);

  const Camera& camera;
  Vector2 at;  // in the world that the camera shows
  std::vector<Hit> hits;
  int groups = 0;
};
