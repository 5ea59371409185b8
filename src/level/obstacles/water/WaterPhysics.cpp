/*
 * Pushes each body in the water's area once every physics step: up by its depth, and sideways or
 * up and down by a current. OnUpdate changes the current in SwayVector from frame to frame, and
 * Lift reads whatever it has reached. Separately, a body that enters fast enough makes a splash at
 * the surface.
 */
#include "level/obstacles/water/WaterPhysics.h"

#include "level/balls/ShowBriefly.h"

DESCRIBE(WaterPhysics, ForceAmount, ForceVector, SurfaceLevel, SwayVector, SwayMinX, SwayMaxX, SwayVectorChangeSpeedX,
         SwayMinY, SwayMaxY, SwayVectorChangeSpeedY, DampeningAmount, WaterAreaCollider, SplashTemplate, SplashSpeed)

// Each body once, whatever it has in the water.
void WaterPhysics::OnFixedStep() {
  std::vector<Body*> lifted;
  for (auto& other : WaterAreaCollider->Overlaps()) {
    auto* body = other->GetBody().Get();
    if (!body || other->IsArea || std::ranges::count(lifted, body) > 0) continue;
    lifted.push_back(body);
    Lift(*body);
  }
}

void WaterPhysics::Lift(Body& body) const {
  float depth = std::clamp(Surface() - body.object->Position().y, 0.0f, 1.0f);
  // Only the direction of ForceVector counts; its length is taken out, so it must not be zero.
  Vector2 up = ForceVector * (1 / ForceVector.Length());
  // A body floats where ForceAmount times depth is 1: at a ForceAmount of 2, half a metre below
  // the surface, if the current is left out.
  body.Force(SwayVector - up * Physics::Gravity() * (body.Mass * ForceAmount * depth));
  body.Velocity = body.Velocity * (1 - DampeningAmount);
}

// --- the current goes to and fro
static void Sway(float& force, bool& isIncreasing, float least, float most, float change) {
  static constexpr float near = 0.2f;
  float goal = isIncreasing ? most : least, way = goal - force;
  force += std::clamp(way, -change, change);
  // Turns back a little early: between -1 and 1 it heads down again from 0.8.
  if (std::abs(goal - force) <= near) isIncreasing = !isIncreasing;
}
void WaterPhysics::OnUpdate() {
  float seconds = Time::Delta();
  Sway(SwayVector.x, isIncreasingX, SwayMinX, SwayMaxX, SwayVectorChangeSpeedX * seconds);
  Sway(SwayVector.y, isIncreasingY, SwayMinY, SwayMaxY, SwayVectorChangeSpeedY * seconds);
}

void WaterPhysics::OnOverlapBegin(Ref<Collider> other) {
  auto body = other->GetBody();
  bool isFast = body && body->Velocity.y < -SplashSpeed;
  if (isFast && WaterAreaCollider->DistanceTo(other) <= 0)  // it may have come only to the line above
    ShowBriefly(SplashTemplate, {body->object->Position().x, Surface()});
}
