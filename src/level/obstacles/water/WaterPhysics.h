// What lies in water floats: the deeper it is, the more it is lifted, in full from a metre below the surface. A slow
// current sways it, and the water slows it down.
#pragma once
#include "engine/Physics.h"

class WaterPhysics : public Component {
 public:
  float ForceAmount = 0;      // times the weight
  Vector2 ForceVector{0, 1};  // the way it lifts
  Vector2 SurfaceLevel;       // from where the object is
  Vector2 SwayVector;         // the current, in newtons

 private:
  void OnFixedStep() override;
  void OnUpdate() override;
  void OnOverlapBegin(Ref<Collider> other) override;
  void Lift(Body& body) const;
  float Surface() const { return object->Position().y + SurfaceLevel.y; }

  // Newtons, and newtons a second.
  float SwayMinX = -1, SwayMaxX = 1, SwayVectorChangeSpeedX = 1;
  float SwayMinY = -1, SwayMaxY = 1, SwayVectorChangeSpeedY = 1;
  bool isIncreasingX = false, isIncreasingY = false;
  float DampeningAmount = 0.05f;  // the part of its speed that a body loses in each step

  Ref<BoxCollider> WaterAreaCollider;
  Template SplashTemplate;
  float SplashSpeed = 3;  // metres a second: whatever falls in faster splashes
};
