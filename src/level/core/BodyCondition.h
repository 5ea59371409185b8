// How free a body is to move: can be read, changed and put back.
#pragma once
#include <algorithm>

#include "engine/Physics.h"

struct BodyCondition {
  static BodyCondition Of(const Body& body) { return {body.Type, body.FreezeX, body.FreezeY, body.FreezeRotation}; }
  static BodyCondition Frozen(BodyType type) { return {type, true, true, true}; }
  BodyCondition With(const BodyCondition& other) const {  // only as free as both
    return {std::max(Type, other.Type), FreezeX || other.FreezeX, FreezeY || other.FreezeY,
            FreezeRotation || other.FreezeRotation};
  }
  void ApplyTo(Body& body) const {
    body.Type = Type;
    body.FreezeX = FreezeX, body.FreezeY = FreezeY, body.FreezeRotation = FreezeRotation;
  }

  BodyType Type = BodyType::Dynamic;
  bool FreezeX = false, FreezeY = false, FreezeRotation = false;
};
