/*
 * Connects bodies, colliders, joints and winds with a Box2D world. Components enter and leave as
 * they are enabled and disabled. A step takes over what has changed outside, simulates, gives the
 * results back to the objects and looks for overlaps in areas. Box2D's contact reports are merely
 * collected in the meetings during the simulation; components hear of them afterwards, when their
 * handlers may change the world.
 */
#include "engine/physics/PhysicsWorld.h"

#include "engine/physics/SimulatedBody.h"
#include "engine/physics/SimulatedCollider.h"
#include "engine/physics/SimulatedJoint.h"
#include "engine/world/World.h"

// So many rounds keep a heap of hundreds of balls quiet.
static constexpr int velocityRounds = 8, positionRounds = 12;
// Metres a step. What is slower passes through nothing, so nobody needs to look for that: a third of the work at rest.
static constexpr float leastWayThrough = 0.02f;
static const b2Vec2 normalGravity(0, -9.81f);

PhysicsWorld::PhysicsWorld() : box(normalGravity) {
  b2BodyDef def;
  ground = box.CreateBody(&def);
  box.SetContactFilter(this);
  box.SetContactListener(this);
  box.SetDestructionListener(this);
  box.SetAllowSleeping(false);  // a heap takes so long to fall asleep that it gains nothing
  // At first all layers meet. This has to precede ReadLayers, which clears bits.
  matrix.fill(~0u);
  ReadLayers();
}
PhysicsWorld::~PhysicsWorld() = default;

// --- layers
static const Table<std::vector<Layers>> layersApart{"settings.json", "layersApart"};

// Each entry, such as "Ball Water", names layers that don't meet each other.
void PhysicsWorld::ReadLayers() {
  // With b below a each pair comes up once and no layer is paired with itself, so an entry doesn't
  // keep things of the same layer apart.
  for (auto& apart : *layersApart)
    for (int a = 0; a < 32; ++a)
      for (int b = 0; b < a; ++b)
        if (apart.HasNumber(a) && apart.HasNumber(b)) SetCollide(a, b, false);
}

void PhysicsWorld::SetCollide(int a, int b, bool doCollide) {
  // Both rows are changed to keep the matrix symmetric: parting 3 and 5 clears bit 5 in row 3 and
  // bit 3 in row 5. The mask keeps the shift within 32 bits.
  for (auto [one, other] : {std::pair(a & 31, b & 31), std::pair(b & 31, a & 31)})
    matrix[one] = doCollide ? matrix[one] | 1u << other : matrix[one] & ~(1u << other);
  // Box2D doesn't ask again about contacts it already has unless their fixtures are refiltered.
  for (auto* body = box.GetBodyList(); body; body = body->GetNext())
    for (auto* fixture = body->GetFixtureList(); fixture; fixture = fixture->GetNext()) fixture->Refilter();
}

// --- who takes part
void PhysicsWorld::Add(Body& body) {
  bodies.push_back(std::make_unique<SimulatedBody>(body, *this));
  body.simulated = bodies.back().get();
  hasNews = true;
  // A collider below the new body may have belonged to one further up, or to none, so what it knew
  // no longer counts.
  for (auto& collider : colliders)
    if (collider->object.IsBelow(body.object.Get())) collider->ForgetBody();
}
void PhysicsWorld::Remove(Body& body) {
  hasNews = true;
  auto* leaving = std::exchange(body.simulated, nullptr);
  // Before the erasing, which destroys the simulated body these colliders point to.
  for (auto& collider : colliders)
    if (collider->body == leaving) collider->ForgetBody();
  std::erase_if(bodies, [&](auto& b) { return b.get() == leaving; });
}

void PhysicsWorld::Add(Collider& collider) {
  hasNews = true;
  colliders.push_back(std::make_unique<SimulatedCollider>(collider, *this));
  collider.simulated = colliders.back().get();
}
void PhysicsWorld::Remove(Collider& collider) {
  hasNews = true;
  auto* leaving = std::exchange(collider.simulated, nullptr);
  auto at = std::find_if(colliders.begin(), colliders.end(), [&](auto& c) { return c.get() == leaving; });
  // Moved aside, not destroyed: meetings and loops further up the call stack may still point to
  // it. Step lets it go later.
  gone.push_back(std::move(*at));
  colliders.erase(at);
  leaving->Leave();
  std::vector<News> ends;  // all taken first: a handler may destroy the collider while it is being switched off
  // Meetings that were never told are taken out as well, but end in silence, since no component
  // heard them begin.
  while (auto meeting = Meetings::TakeFrom(*leaving))
    if (meeting->isTold) ends.push_back(News(*meeting, false));
  for (auto& end : ends) Tell(end);
}

void PhysicsWorld::Add(Joint& joint) {
  joints.push_back(std::make_unique<SimulatedJoint>(joint, *this));
  joint.simulated = joints.back().get();
}
void PhysicsWorld::Remove(Joint& joint) {
  // The pointer is what finds the entry, so it is cleared afterwards.
  std::erase_if(joints, [&](auto& j) { return j.get() == joint.simulated; });
  joint.simulated = nullptr;
}

void Body::OnEnabled() { World::Now().physics->Add(*this); }
void Body::OnDisabled() {
  World::Now().physics->Remove(*this);
  // Once out of the simulation the body forgets its motion, so enabling it again starts it from
  // rest.
  Velocity = {};
  Spin = 0;
}
void Collider::OnEnabled() { World::Now().physics->Add(*this); }
void Collider::OnDisabled() { World::Now().physics->Remove(*this); }
void Joint::OnEnabled() { World::Now().physics->Add(*this); }
void Joint::OnDisabled() { World::Now().physics->Remove(*this); }
void Wind::OnEnabled() { World::Now().physics->Add(*this); }
void Wind::OnDisabled() { World::Now().physics->Remove(*this); }

// --- a step
void PhysicsWorld::Step(float seconds) {
  if (isPaused) return;
  // What scripts have changed since the last step must be in the simulation before joints and wind
  // work with it.
  TakeChanges();
  for (auto& joint : joints) joint->Take();
  for (auto* wind : winds) wind->Blow();
  bool isAnyFast = false;
  // The operator doesn't stop at the first fast body, so Prepare runs for them all. One body that
  // covers 0.06 metres in this step is enough to switch continuous physics on for the whole world.
  for (auto& body : bodies) isAnyFast |= body->Prepare(seconds) > leastWayThrough;
  box.SetContinuousPhysics(isAnyFast);
  box.Step(seconds, velocityRounds, positionRounds);
  GiveChanges();
  // After GiveChanges, so that areas are compared with where things have arrived.
  space.FindOverlaps(meetings);
  // Lets go of colliders removed up to now. Those that handlers remove further down stay in memory
  // until the next step.
  gone.clear();
  // Before the news, so a meeting that starts in this step gets its beginning now and its first
  // stay in the next one.
  TellStays();
  for (auto& meeting : meetings.TakeNews()) {
    if (meeting->isOver) continue;  // a handler has removed one of the two meanwhile
    // Flipped before telling: if a handler removes one of the colliders, Remove sees the right
    // state. It then sends an end after a beginning, and no second end after an end.
    meeting->isTold = !meeting->isTold;
    Tell(News(*meeting, meeting->isTold));
  }
}

void PhysicsWorld::TakeMoves() {
  // Cheap when nothing has happened: the count of moves is compared with the one noted last, and
  // hasNews covers what came or went.
  if (hasNews || movesTaken != Object::moves) TakeChanges();
}

void PhysicsWorld::TakeChanges() {
  for (auto& body : bodies) body->Take();
  for (auto& collider : colliders) collider->Take();
  if (space.IsStale()) SettleSpace();
  hasNews = false;
  movesTaken = Object::moves;
}

void PhysicsWorld::SettleSpace() {
  // All have joined before the first one is moved, and the space counts as settled only after both
  // rounds.
  for (auto& collider : colliders) collider->JoinSpace();
  for (auto& collider : colliders)
    if (auto& presence = collider->InSpace(); presence.IsStale()) presence.Move(collider->Transform());
  space.Settled();
}

// Bodies above others go first: whatever is below them moves along, until it is put where the simulation has it.
void PhysicsWorld::GiveChanges() {
  auto isAbove = [](auto& a, auto& b) { return a->Depth() < b->Depth(); };
  // The order rarely needs changing, so it is checked first; a stable sort keeps bodies of equal
  // depth as they were.
  if (!std::is_sorted(bodies.begin(), bodies.end(), isAbove)) std::stable_sort(bodies.begin(), bodies.end(), isAbove);
  for (auto& body : bodies) body->Give();
  for (auto& collider : colliders)
    if (collider->body && collider->body->HasMoved()) collider->FollowBody();
  // Giving back moves objects too. Noting the count here keeps TakeMoves from taking these moves
  // for changes made from outside.
  movesTaken = Object::moves;
}

// --- Box2D's questions and reports
static SimulatedCollider& ColliderOf(b2Fixture* fixture) {
  return *reinterpret_cast<SimulatedCollider*>(fixture->GetUserData().pointer);
}
bool PhysicsWorld::ShouldCollide(b2Fixture* a, b2Fixture* b) { return ColliderOf(a).Meets(ColliderOf(b)); }

void PhysicsWorld::BeginContact(b2Contact* contact) {
  auto *fixture = contact->GetFixtureA(), *other = contact->GetFixtureB();
  auto& meeting = meetings.Touch(ColliderOf(fixture), ColliderOf(other), true);
  // The place and speed come from the first part that touches. Further parts, or a collider built
  // anew during a meeting already told, leave them as they are.
  if (meeting.isTold || meeting.touchingParts > 1) return;
  b2WorldManifold where;
  contact->GetWorldManifold(&where);
  b2Vec2 point = where.points[0];
  // Velocity of A relative to B. Box2D's normal points from A to B, so the product below is
  // positive while they close in: A falling at 3 onto a resting B gives 3. Moving apart counts as
  // 0.
  b2Vec2 approach = fixture->GetBody()->GetLinearVelocityFromWorldPoint(point) -
                    other->GetBody()->GetLinearVelocityFromWorldPoint(point);
  bool isInOrder = meeting.first == &ColliderOf(fixture);
  meeting.point = FromBox(point);
  // A and B come in Box2D's order, first and second by age, so the normal may have to be turned
  // round.
  meeting.normal = FromBox(isInOrder ? where.normal : -where.normal);
  meeting.speed = std::max(b2Dot(approach, where.normal), 0.0f);
}
void PhysicsWorld::EndContact(b2Contact* contact) {
  meetings.Part(ColliderOf(contact->GetFixtureA()), ColliderOf(contact->GetFixtureB()), true);
}
// Box2D calls this for joints it destroys along with one of their bodies. The pointer is null for
// a joint that has no SimulatedJoint.
void PhysicsWorld::SayGoodbye(b2Joint* joint) {
  if (auto* known = reinterpret_cast<SimulatedJoint*>(joint->GetUserData().pointer)) known->Ended();
}

// --- telling components
PhysicsWorld::News::News(const Meeting& meeting, bool hasBegun)
    : hasBegun(hasBegun),
      isSolid(meeting.isSolid),
      toFirst{&meeting.second->source, meeting.point, meeting.normal * -1, meeting.speed},
      toSecond{&meeting.first->source, meeting.point, meeting.normal, meeting.speed} {}

// On the collider's object and on its body's, each once.
template <class F> static void ForEachComponent(const Collider& collider, const SimulatedBody* body, F visit) {
  for (auto* c : collider.object->RawComponents()) visit(*c);
  // TellStays passes the body it knows; with null the collider is asked.
  auto* owner = body ? &body->source : collider.GetBody().Get();
  // With the body on the collider's own object a second round would tell the same components
  // twice.
  if (!owner || owner->object == collider.object) return;
  for (auto* c : owner->object->RawComponents()) visit(*c);
}

void PhysicsWorld::Tell(const News& news) {
  // Crossed over on purpose: the contact meant for the second names the first as its other, and
  // the reverse.
  auto &first = news.toSecond.other, &second = news.toFirst.other;
  if (!first || !second) return;
  if (first->object->IsLeaving() && second->object->IsLeaving()) return;  // a whole scene goes: nobody needs to know
  // Collected before anyone is told, since a handler may add or remove components and upset the
  // lists being walked.
  std::vector<Ref<Component>> ofFirst, ofSecond;
  ForEachComponent(*first, nullptr, [&](Component& c) { ofFirst.push_back(&c); });
  ForEachComponent(*second, nullptr, [&](Component& c) { ofSecond.push_back(&c); });
  for (auto& component : ofFirst) Tell(component, news, news.toFirst);
  for (auto& component : ofSecond) Tell(component, news, news.toSecond);
}

void PhysicsWorld::Tell(Ref<Component> component, const News& news, const Contact& contact) {
  auto &one = news.toFirst.other, &other = news.toSecond.other;
  // Checked anew for each component, because the handler before it may have destroyed any of the
  // three.
  if (!component || !one || !other) return;
  auto& c = *component;
  if (news.hasBegun) {
    // A beginning needs all three live. An end can't ask for that: Remove sends it while the
    // collider is being switched off.
    if (!c.isLive || !one->IsLive() || !other->IsLive()) return;
    if (news.isSolid) World::Guard(&c, "OnContactBegin", [&] { c.OnContactBegin(contact); });
    else World::Guard(&c, "OnOverlapBegin", [&] { c.OnOverlapBegin(contact.other); });
  } else if (c.isAwake && c.isEnabled) {  // also those that are leaving with their object
    if (news.isSolid) World::Guard(&c, "OnContactEnd", [&] { c.OnContactEnd(contact); });
    else World::Guard(&c, "OnOverlapEnd", [&] { c.OnOverlapEnd(contact.other); });
  }
}

void PhysicsWorld::TellStays() {
  struct Stay {
    Ref<Component> component;
    Ref<Collider> collider, other;
  };
  // Gathered first and told afterwards, because handlers may change the colliders and meetings
  // that are walked here.
  std::vector<Stay> stays;
  auto isOverlap = [](auto& meeting) { return !meeting->isSolid; };
  for (auto& collider : colliders) {
    if (std::ranges::none_of(collider->meetings, isOverlap)) continue;
    ForEachComponent(collider->source, collider->body, [&](Component& c) {
      // Only components that ask for stays get them, which spares the rest a call in each step.
      if (!(c.wants & Component::OverlapStay) || !c.isLive) return;
      for (auto& meeting : collider->meetings)
        if (!meeting->isSolid && meeting->isTold && meeting->touchingParts > 0)
          stays.push_back({&c, &collider->source, &meeting->Other(collider.get())->source});
    });
  }
  for (auto& [component, collider, other] : stays) {
    // Things may have changed since the gathering, through the handlers that ran before this one.
    bool areThere = component && collider && other && component->isLive && collider->IsLive() && other->IsLive();
    if (areThere && (component->wants & Component::OverlapStay))
      World::Guard(component.Get(), "OnOverlapStay", [&] { component->OnOverlapStay(other); });
  }
}

// --- wind
DESCRIBE(Wind, Force, Pushes, Drag, IsLocal)

void Wind::Blow() const {
  Vector2 push = IsLocal ? Force.Turned(object->Rotation()) : Force;
  // A NaN or a huge number would reach the bodies' forces, so such a wind doesn't blow at all.
  if (!IsSound(push) || !IsSound(Drag)) return;
  std::vector<Body*> pushed;  // each once, whatever it has in the area
  for (auto& area : object->GetAll<Collider>())
    for (auto& other : area->IsArea ? area->Overlaps() : std::vector<Ref<Collider>>()) {
      auto* body = other->GetBody().Get();
      // The layer is that of the collider's object, not the body's: a body is pushed if one of its
      // colliders in the area has a layer that counts.
      if (!body || other->IsArea || !Pushes.HasNumber(other->object->Layer.Number())) continue;
      if (std::find(pushed.begin(), pushed.end(), body) != pushed.end()) continue;
      pushed.push_back(body);
      // The drag grows with speed until it balances the push. With a push of 10, Drag 2 and mass 1
      // that happens at speed 5; with mass 2 at 2.5.
      body->Force(push - body->Velocity * (Drag * body->Mass));
    }
}
