// Bodies and colliders of all scenes in one Box2D world: takes up what the game has changed, steps, moves the objects,
// then tells their components who touches whom.
#pragma once
#include <box2d/box2d.h>

#include "engine/Physics.h"
#include "engine/physics/Meetings.h"
#include "engine/physics/Space.h"

class PhysicsWorld : b2ContactFilter, b2ContactListener, b2DestructionListener {
 public:
  PhysicsWorld();
  ~PhysicsWorld() override;

  void Step(float seconds);
  void TakeMoves();  // before a question: what the game has moved since the last one

  void Add(Body& body);
  void Add(Collider& collider);
  void Add(Joint& joint);
  void Add(Wind& wind) { winds.push_back(&wind); }
  void Remove(Body& body);
  void Remove(Collider& collider);
  void Remove(Joint& joint);
  void Remove(Wind& wind) { std::erase(winds, &wind); }

  b2Body* Ground() const { return ground; }
  bool DoCollide(int layer, int other) const { return matrix[layer & 31] >> (other & 31) & 1; }
  void SetCollide(int layer, int other, bool doCollide);

  b2World box;
  Space space;
  bool isPaused = false;

 private:
  void ReadLayers();
  void TakeChanges();
  void SettleSpace();
  void GiveChanges();
  void TellStays();

  struct News {  // safe to keep while handlers destroy things
    News(const Meeting& meeting, bool hasBegun);
    bool hasBegun, isSolid;
    Contact toFirst, toSecond;
  };
  static void Tell(const News& news);
  static void Tell(Ref<Component> component, const News& news, const Contact& contact);

  // Box2D calls these during the step.
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
  void BeginContact(b2Contact* contact) override;
  void EndContact(b2Contact* contact) override;
  void SayGoodbye(b2Joint* joint) override;
  void SayGoodbye(b2Fixture*) override {}

  b2Body* ground;  // never moves, carries what has no body
  std::array<std::uint32_t, 32> matrix;
  Meetings meetings;
  std::vector<std::unique_ptr<SimulatedBody>> bodies;
  std::vector<std::unique_ptr<SimulatedCollider>> colliders;
  std::vector<std::unique_ptr<SimulatedCollider>> gone;  // `space` knows them until it has looked
  std::vector<std::unique_ptr<SimulatedJoint>> joints;
  std::vector<Wind*> winds;
  bool hasNews = false;  // something has come or gone since changes were taken
  std::uint32_t movesTaken = 0;
};
