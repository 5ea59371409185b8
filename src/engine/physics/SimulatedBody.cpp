/*
 * Carries one Body's settings, place and motion into Box2D and the result back to the object. Take
 * compares with what was built last and follows moves made by the game, Prepare hands over
 * velocities and collected forces just before the step, and Give writes the outcome back after it.
 * The given velocities and the place version remember what the simulation itself wrote, which is
 * how later calls recognise a change made by the game.
 */
#include "engine/physics/SimulatedBody.h"

#include "engine/physics/Forms.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/SimulatedCollider.h"
#include "engine/physics/SimulatedJoint.h"

DESCRIBE(Body, Type, IsSimulated, FreezeX, FreezeY, FreezeRotation, Mass, Drag, SpinDrag, GravityScale, Velocity, Spin,
         Push, Force, Twist)

static constexpr float farthestDrive = 1;  // metres a step: what jumps farther doesn't push what is between
// Near this size neighbouring floats are about a whole radian apart, so the angle no longer says
// anything.
static constexpr float mostTurned = 1e7f;  // radians

void Body::Push(Vector2 impulse) {
  // Changes only Velocity; Prepare notices the difference and hands it to Box2D. An impulse of 6
  // on a mass of 2 adds 3.
  if (Type == BodyType::Dynamic && Mass > 0) Velocity += impulse * (1 / Mass);
}
// Adds up over any number of calls until Prepare uses the sum and clears it.
void Body::Force(Vector2 newtons) { force += newtons; }
void Body::Twist(float impulse) { twist += impulse; }

SimulatedBody::SimulatedBody(Body& source, PhysicsWorld& world)
    : source(source), presence(world.space), ground(world.Ground()) {
  // The default definition is a static body at the origin. The type -1 in `made` makes the first
  // Take build the real one.
  b2BodyDef def;
  box = world.box.CreateBody(&def);
}
// Box2D destroys the fixtures and joints still attached, the pin among them, together with the
// body.
SimulatedBody::~SimulatedBody() { box->GetWorld()->DestroyBody(box); }

float SimulatedBody::Checked(float value, float least, float otherwise, const char* name) const {
  if (IsSound(value) && value >= least) return value;
  Log::Warning("{0}: Body.{1} can't be {2}", object.Name, name, value);
  return otherwise;
}

void SimulatedBody::Take() {
  Making wanted{int(source.Type), source.IsSimulated, source.FreezeX,  source.FreezeY,     source.FreezeRotation,
                source.Mass,      source.Drag,        source.SpinDrag, source.GravityScale};
  // Comparing bytes works because every member is four bytes wide, which leaves no padding. It
  // also lets a NaN equal itself, so a bad value is warned of once and not at every Take.
  if (std::memcmp(&wanted, &made, sizeof made)) Build(wanted);
  if (object.Place().version != placeVersion) FollowObject();
}

void SimulatedBody::Build(const Making& wanted) {
  made = wanted;
  bool isFrozen = made.freezeX && made.freezeY && made.freezeRotation;
  auto type = BodyType(made.type);
  // A dynamic body frozen in all three ways becomes static, which needs no pin.
  box->SetType(type == BodyType::Static || (type == BodyType::Dynamic && isFrozen) ? b2_staticBody
               : type == BodyType::Kinematic                                       ? b2_kinematicBody
                                                                                   : b2_dynamicBody);
  box->SetFixedRotation(made.freezeRotation);
  box->SetLinearDamping(Checked(made.drag, 0, 0, "Drag"));
  box->SetAngularDamping(Checked(made.spinDrag, 0, 0, "SpinDrag"));
  box->SetGravityScale(Checked(made.gravityScale, -farthest, 1, "GravityScale"));
  box->SetEnabled(made.isSimulated);
  // SetType and SetFixedRotation make Box2D work out the mass from the fixtures again, so Mass has
  // to be applied anew before the next step.
  isMassKnown = false;
  // SetType may have cleared the velocity. Remembering what the body really has lets Prepare see
  // that the game's Velocity differs and set it again.
  givenVelocity = FromBox(box->GetLinearVelocity());
  givenSpin = box->GetAngularVelocity() * degreesPerRadian;
  Pin();
}

void SimulatedBody::Pin() {
  // A pin holds the place where it was made, so it must be made anew after every jump of the body.
  if (pin) box->GetWorld()->DestroyJoint(std::exchange(pin, nullptr));
  if (box->GetType() != b2_dynamicBody || (!made.freezeX && !made.freezeY)) return;
  if (made.freezeX && made.freezeY) {
    b2RevoluteJointDef def;
    def.Initialize(ground, box, box->GetPosition());
    // Jointed bodies don't collide by default, and the ground carries the colliders that have no
    // body: without this a pinned body would fall through them.
    def.collideConnected = true;
    pin = box->GetWorld()->CreateJoint(&def);
  } else {
    b2WheelJointDef def;  // without a spring: slides along one axis and turns
    def.Initialize(ground, box, box->GetPosition(), made.freezeX ? b2Vec2(0, 1) : b2Vec2(1, 0));
    def.collideConnected = true;
    pin = box->GetWorld()->CreateJoint(&def);
  }
}

// The game has moved the object, or something above it.
void SimulatedBody::FollowObject() {
  // A body that has never been placed must jump to its object, not travel there from the origin.
  bool isFirst = placeVersion == ~0u;
  auto place = object.Place();
  if (!IsSound(place.position) || !std::isfinite(place.rotation)) {
    Log::Warning("{0}: a body can't be at {1} {2}, turned by {3}", object.Name, place.position.x, place.position.y,
                 place.rotation);
    // Puts the object back where the body still is, so that the unsound place doesn't reach Box2D.
    object.SetPlace(FromBox(box->GetPosition()), box->GetAngle() * degreesPerRadian);
    place = object.Place();
  }
  placeVersion = place.version;
  depth = 0;
  for (auto above = object.Parent(); above; above = above->Parent()) ++depth;

  b2Vec2 target = ToBox(place.position);
  // A kinematic body moved by 0.4 is left where it is and travels there during the step; one moved
  // by 3 is set down at once.
  if (box->GetType() == b2_kinematicBody && !isFirst && b2Distance(target, box->GetPosition()) < farthestDrive) {
    isDriven = true;
  } else {
    isDriven = false;
    box->SetTransform(target, place.rotation / degreesPerRadian);
    // The old pin would drag the body back to where it was.
    if (pin) Pin();
    if (!presence.IsStale()) presence.Move(box->GetTransform());
  }
}

void SimulatedBody::FindMass() {
  isMassKnown = true;
  if (box->GetType() != b2_dynamicBody) return;
  float mass = Checked(made.mass, 1e-4f, 1, "Mass");
  box->ResetMassData();  // as if all were of one density, which tells where the middle is
  b2MassData data;
  box->GetMassData(&data);
  // Box2D gives the inertia about the body's origin, so the middle's share is taken out to get the
  // spread and put back below. A unit square centred at (1, 0) has mass 1, inertia 1.167 and
  // spread 0.167; with Mass 3 the inertia becomes 3.5.
  float center = data.center.LengthSquared();
  float spread = data.mass > 0 ? data.I / data.mass - center : 0;
  if (!(spread > 1e-5f)) spread = 0.125f;  // nothing solid on it: turns like a ball of half a metre
  data.mass = mass;
  data.I = mass * (spread + center);
  box->SetMassData(&data);
}

// Kinematic ones travel to where the game has put their objects, so that they push what is in their way.
void SimulatedBody::Drive(float seconds) {
  if (!isDriven) {
    box->SetLinearVelocity(IsSound(source.Velocity) ? ToBox(source.Velocity) : b2Vec2(0, 0));
    box->SetAngularVelocity(IsSound(source.Spin) ? source.Spin / degreesPerRadian : 0);
    return;
  }
  auto& place = object.Place();
  // Takes the short way round: from 350 to 10 degrees is a turn of 20, not -340.
  float turn = std::remainder(place.rotation / degreesPerRadian - box->GetAngle(), 2 * b2_pi);
  box->SetLinearVelocity(1 / seconds * (ToBox(place.position) - box->GetPosition()));
  box->SetAngularVelocity(turn / seconds);
}

float SimulatedBody::Prepare(float seconds) {
  if (!isMassKnown) FindMass();
  if (box->GetType() == b2_kinematicBody) Drive(seconds);
  b2Vec2 gain(0, 0);
  if (box->GetType() == b2_dynamicBody) {
    // Equal values are those Give wrote, and the body has them already. Only a change by the game
    // is handed over.
    if (source.Velocity != givenVelocity)
      box->SetLinearVelocity(IsSound(source.Velocity) ? ToBox(source.Velocity) : b2Vec2(0, 0));
    if (source.Spin != givenSpin) box->SetAngularVelocity(IsSound(source.Spin) ? source.Spin / degreesPerRadian : 0);
    if (source.force != Vector2() && IsSound(source.force)) {
      box->ApplyForceToCenter(ToBox(source.force), true);
      // The step adds the force to the velocity later, so its share is reckoned here for the
      // returned distance: a force of 10 on a mass of 2 for 0.02 seconds gains 0.1.
      gain = seconds / box->GetMass() * ToBox(source.force);
    }
    if (source.twist && IsSound(source.twist)) box->ApplyAngularImpulse(source.twist, true);
  }
  // Cleared for every type, so that pushes on a static or kinematic body don't pile up until it
  // becomes dynamic.
  source.force = {};
  source.twist = 0;
  return seconds * (box->GetLinearVelocity() + gain).Length();
}

// Joints that are pulled far apart can make the simulation lose all measure.
void SimulatedBody::Recover() {
  Log::Warning("{0}: its joints pulled too hard; it stands still", object.Name);
  // The pin must go before the loop: it carries no SimulatedJoint in its user data. The loop ends
  // because each End takes its joint off the body's list.
  if (pin) box->GetWorld()->DestroyJoint(std::exchange(pin, nullptr));
  while (auto* edge = box->GetJointList())
    reinterpret_cast<SimulatedJoint*>(edge->joint->GetUserData().pointer)->End();  // made anew in the next step
  box->SetEnabled(false);                                                          // forgets what it touched
  // The object hasn't been moved by this step yet, so it still has the last sound place.
  box->SetTransform(ToBox(object.Position()), object.Rotation() / degreesPerRadian);
  box->SetLinearVelocity({0, 0});
  box->SetAngularVelocity(0);
  box->SetEnabled(true);
  Pin();
}

void SimulatedBody::Give() {
  bool isSound = IsSound(FromBox(box->GetPosition())) && IsSound(FromBox(box->GetLinearVelocity())) &&
                 std::abs(box->GetAngle()) < mostTurned && IsSound(box->GetAngularVelocity());
  if (!isSound) Recover();
  hasMoved = box->GetType() != b2_staticBody && box->IsEnabled();
  if (!hasMoved) {
    // A kinematic body that is switched off keeps the velocity the game gave it; for others that
    // don't move it is cleared.
    if (made.type != int(BodyType::Kinematic)) source.Velocity = givenVelocity = {}, source.Spin = givenSpin = 0;
    return;
  }
  if (box->GetType() == b2_dynamicBody) {
    source.Velocity = givenVelocity = FromBox(box->GetLinearVelocity());
    source.Spin = givenSpin = box->GetAngularVelocity() * degreesPerRadian;
  }
  // A driven body was following its object, which is already at the goal. Ending the drive here
  // makes the body go by Velocity again unless the game moves it anew.
  if (!std::exchange(isDriven, false)) object.SetPlace(FromBox(box->GetPosition()), box->GetAngle() * degreesPerRadian);
  // Read after SetPlace, or the next Take would mistake the simulation's own move for one by the
  // game.
  placeVersion = object.Place().version;
  presence.Move(box->GetTransform());
}
