// What the simulation knows of a Joint. It is there while both of its bodies are; once its partner has been destroyed
// or taken away, it holds nothing until it is switched off and on again.
#pragma once
#include <box2d/box2d.h>

#include "engine/Physics.h"
#include "engine/physics/Forms.h"

class PhysicsWorld;

class SimulatedJoint {
 public:
  SimulatedJoint(Joint& source, PhysicsWorld& world) : source(source), world(world) {}
  ~SimulatedJoint() { End(); }
  void Take();                       // what the game has changed since the last step
  void End();                        // until it is taken again
  void Ended() { joint = nullptr; }  // with one of its bodies

  // For the joints' own Build: fills in what all have in common, and makes it.
  template <class Def> void Make(Def def) {
    def.bodyA = other;
    def.bodyB = own;
    def.localAnchorA = other->GetLocalPoint(ToBox(ConnectedPoint()));
    def.localAnchorB = own->GetLocalPoint(ToBox(OwnPoint()));
    def.collideConnected = source.CollideConnected;
    def.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
    joint = own->GetWorld()->CreateJoint(&def);
  }
  float ReferenceAngle() const { return referenceAngle; }
  b2Joint* Get() const { return joint; }

 private:
  struct Making {  // compared by its bytes
    Vector2 anchor, connectedAnchor;
    int findsAnchor = 0, doCollide = 0;
    std::array<float, 5> measures{};
  };
  Making Wanted() const;
  bool FindBodies();
  void Begin();
  Vector2 OwnPoint() const { return source.object->ToWorld(source.Anchor); }
  Vector2 ConnectedPoint() const;

  Joint& source;
  PhysicsWorld& world;
  b2Joint* joint = nullptr;
  b2Body *own = nullptr, *other = nullptr;
  Ref<Body> partner;
  bool hasPartner = false, hasBegun = false;
  float referenceAngle = 0;
  Making made;
};
