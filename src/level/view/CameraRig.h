// How the camera's rig glides from one place to another.
#pragma once
#include "engine/Object.h"
#include "engine/Time.h"

// One frame's way towards the target. True when it is there, or as good as there: then it stands exactly on it.
inline bool MoveTowards(Object& rig, Vector2 target, float metresASecond) {
  static constexpr float near = 0.1f;
  Vector2 way = target - rig.Position();
  float step = metresASecond * Time::Delta();
  bool isThere = way.Length() <= std::max(near, step);
  rig.SetPosition(isThere ? target : rig.Position() + way * (step / way.Length()));
  return isThere;
}
