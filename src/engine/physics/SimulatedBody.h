// What the simulation knows of a Body. Its object says where it is, and is moved by the simulation in turn.
#pragma once
#include <box2d/box2d.h>

#include "engine/Physics.h"
#include "engine/physics/Space.h"

class PhysicsWorld;

class SimulatedBody {
 public:
  SimulatedBody(Body& source, PhysicsWorld& world);
  ~SimulatedBody();

  void Take();                   // what the game has changed since the last step
  float Prepare(float seconds);  // before a step of that length; says how far it will go
  void Give();                   // moves the object to where the step has brought it
  void MassChanged() { isMassKnown = false; }

  bool IsPresent() const { return made.isSimulated; }
  bool HasMoved() const { return hasMoved; }  // in the last step
  int Depth() const { return depth; }         // in the tree

  Body& source;
  b2Body* box;
  Presence presence;  // of all its colliders

 private:
  struct Making {  // compared by its bytes
    int type = -1, isSimulated = 1, freezeX = 0, freezeY = 0, freezeRotation = 0;
    float mass = 1, drag = 0, spinDrag = 0, gravityScale = 1;
  };
  void Build(const Making& wanted);
  void Pin();
  void FindMass();
  void FollowObject();
  void Drive(float seconds);
  void Recover();
  float Checked(float value, float least, float otherwise, const char* name) const;

  Object& object = *source.object;
  b2Body* ground;
  b2Joint* pin = nullptr;  // holds it where x or y are frozen
  Making made;
  bool isMassKnown = false, hasMoved = false, isDriven = false;
  int depth = 0;
  std::uint32_t placeVersion = ~0u;
  Vector2 givenVelocity;
  float givenSpin = 0;
};
