// Box2D alone with copies of the bodies that a game has now: what its physics would cost without anything else.
#pragma once
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/SimulatedCollider.h"

// Makes a second Box2D world from the bodies that the game's world holds at the moment of
// construction, and steps it on its own. Each body is copied with its motion, then its fixtures,
// then its mass; the game's world is only read. The copies aren't kept in step afterwards, so
// whoever wants them to match a changed game has to build a new one.
class PlainPhysics {
 public:
  explicit PlainPhysics(PhysicsWorld& game) : world(game.box.GetGravity()) {
    // Else balls at rest would fall asleep and cost next to nothing.
    world.SetAllowSleeping(false);
    for (auto* body = game.box.GetBodyList(); body; body = body->GetNext()) Copy(*body, game);
  }
  void Step(float seconds) { world.Step(seconds, 8, 12); }

 private:
  void Copy(b2Body& body, const PhysicsWorld& game) {
    b2BodyDef def;
    def.type = body.GetType();
    def.position = body.GetPosition();
    def.angle = body.GetAngle();
    def.linearVelocity = body.GetLinearVelocity();
    def.angularVelocity = body.GetAngularVelocity();
    def.linearDamping = body.GetLinearDamping();
    def.angularDamping = body.GetAngularDamping();
    def.fixedRotation = body.IsFixedRotation();
    def.enabled = body.IsEnabled();
    def.gravityScale = body.GetGravityScale();
    auto* copy = world.CreateBody(&def);
    for (auto* fixture = body.GetFixtureList(); fixture; fixture = fixture->GetNext()) Copy(*fixture, *copy, game);
    // Comes after the fixtures, because creating one works out the body's mass anew from the
    // densities.
    b2MassData mass;
    body.GetMassData(&mass);
    copy->SetMassData(&mass);
  }
  static void Copy(b2Fixture& fixture, b2Body& to, const PhysicsWorld& game) {
    int layer = reinterpret_cast<SimulatedCollider*>(fixture.GetUserData().pointer)->Layer();
    b2FixtureDef def;
    // Box2D clones the shape in CreateFixture, so the game keeps its own.
    def.shape = fixture.GetShape();
    def.density = fixture.GetDensity();
    def.friction = fixture.GetFriction();
    def.restitution = fixture.GetRestitution();
    // One bit for each of 16 layers: layer 3 has the bit 8, and if it collides with layers 0 and 3
    // its mask is 9.
    def.filter.categoryBits = std::uint16_t(1 << layer);
    def.filter.maskBits = 0;
    for (int other = 0; other < 16; ++other)
      if (game.DoCollide(layer, other)) def.filter.maskBits |= std::uint16_t(1 << other);
    to.CreateFixture(&def);
  }

  b2World world;
};
