// Bodies and colliders of all scenes in one Box2D world.
#pragma once
class PhysicsWorld {
 public:
  void Step(float seconds);  // moves objects, then tells their components who touches whom
};
