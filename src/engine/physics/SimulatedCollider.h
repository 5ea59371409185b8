// What the simulation knows of a Collider: its shapes on the body it belongs to, and what they were made from.
#pragma once
#include "engine/Physics.h"
#include "engine/physics/Forms.h"
#include "engine/physics/Meetings.h"
#include "engine/physics/Space.h"

class PhysicsWorld;
class SimulatedBody;

class SimulatedCollider {
 public:
  SimulatedCollider(Collider& source, PhysicsWorld& world);

  void Take();        // what the game has changed since the last step
  void Leave();       // the simulation; its meetings stay until they are told of
  void ForgetBody();  // a body above it has come or gone
  void FollowBody();  // the simulation has moved it
  void JoinSpace();   // again, if anything of its body has changed there

  int Number() const { return -source.Id(); }  // later ones have higher ones
  bool IsArea() const { return made.isArea; }
  bool BelongsWith(const SimulatedCollider& other) const {  // parts of one thing don't meet each other
    return body ? body == other.body : &object == &other.object;
  }
  bool Meets(const SimulatedCollider& other) const;  // as far as their layers go
  const b2Transform& Transform() const { return box->GetTransform(); }
  Presence& InSpace();
  int Layer() const { return made.layer; }

  Collider& source;
  Object& object = *source.object;
  SimulatedBody* body = nullptr;  // none: it stands in the world
  Forms::Shapes shapes;
  std::vector<std::shared_ptr<Meeting>> meetings;

 private:
  struct Making {  // compared by its bytes
    Placement placement;
    Vector2 offset;
    float friction = 0, bounce = 0;
    int layer = 0, isArea = 0, kind = 0, isPresent = 0;
  };
  void FindBody();
  void Build();
  void AddFixture(const b2Shape& shape);

  PhysicsWorld& world;
  Presence presence;          // used without a body
  b2Body* box = nullptr;      // the body's, or the one that never moves; none: not known yet
  b2Body* builtOn = nullptr;  // the one that has the fixtures
  bool isPresent = false;     // false: its body is switched off
  Placement placement;
  std::uint32_t placeVersion = 0;
  Making made;
  std::vector<std::byte> measures;
  std::vector<b2Fixture*> fixtures;
};
