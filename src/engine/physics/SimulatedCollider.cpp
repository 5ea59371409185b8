/*
 * Builds a Collider's shapes on the body above it, or on the ground if there is none. Take looks
 * for the body again when the object has moved, and rebuilds only if the body, the settings or the
 * measures differ. Solid colliders get Box2D fixtures, while areas exist only as shapes in the
 * space. Leave empties the presence, so JoinSpace has to follow before the space knows the shapes
 * again.
 */
#include "engine/physics/SimulatedCollider.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/SimulatedBody.h"

SimulatedCollider::SimulatedCollider(Collider& source, PhysicsWorld& world)
    : source(source), world(world), presence(world.space) {}

// Where an object is in its body's place, from their own numbers: these stay exactly the same while the body moves.
static Placement PlaceIn(const Object& body, const Object& object) {
  // The body's own position and turn are left out because Box2D applies them; only its scale
  // counts. The object must be the body's or lie below it, or the climb through the parents
  // wouldn't end here.
  if (&object == &body) return {{}, body.Place().scale, 0};
  Placement above = PlaceIn(body, *object.Parent());
  // Mirroring along one axis reverses turns: under a scale of (-1, 1) a child's 30 degrees count
  // as -30. Mirroring along both does not.
  bool isMirrored = above.scale.x * above.scale.y < 0;
  return {above.position + (object.LocalPosition() * above.scale).Turned(above.rotation),
          above.scale * object.LocalScale(),
          above.rotation + (isMirrored ? -object.LocalRotation() : object.LocalRotation())};
}

void SimulatedCollider::FindBody() {
  auto owner = object.GetInParents<Body>();
  auto* found = owner ? owner->simulated : nullptr;
  // Must come before `body` changes, since Leave clears the old body's presence and tells it that
  // its mass has changed.
  if (found != body) Leave();
  body = found;
  isPresent = !owner || body;
  box = body ? body->box : world.Ground();
  placeVersion = object.Place().version;
  if (owner) {
    placement = PlaceIn(*owner->object, object);
  } else {
    auto& place = object.Place();
    placement = {place.position, place.scale, place.rotation};
  }
}

void SimulatedCollider::Take() {
  bool hasMoved = !box || object.Place().version != placeVersion;
  if (hasMoved) FindBody();
  Making wanted{placement,
                source.Offset,
                source.Friction,
                source.Bounce,
                object.Layer.Number(),
                source.IsArea,
                source.Kind(),
                isPresent && (!body || body->IsPresent())};
  auto measuresNow = source.Measures();
  // The body is compared too, as the same numbers may now belong to another one. The measures vary
  // in length and so can't be part of `made`.
  if (box != builtOn || std::memcmp(&wanted, &made, sizeof made) || !std::ranges::equal(measuresNow, measures)) {
    made = wanted;
    measures.assign(measuresNow.begin(), measuresNow.end());
    Build();
  }
}

void SimulatedCollider::Build() {
  Leave();
  // Set even if nothing gets built, or Take would build again each time for a collider that isn't
  // present.
  builtOn = box;
  if (!made.isPresent) return;
  Forms forms(made.placement, made.offset);
  source.Build(forms);
  if (!forms.isSound) Log::Warning("{0}: a collider has no proper form", object.Name);
  shapes = std::move(forms.shapes);
  if (!made.isArea) {
    // Where the form supplies walls, they become the fixtures instead, while `shapes` still serves
    // the space and the questions.
    for (auto& shape : forms.walls.empty() ? shapes : forms.walls) AddFixture(*shape);
    if (body) body->MassChanged();
  }
}

void SimulatedCollider::AddFixture(const b2Shape& shape) {
  b2FixtureDef def;
  def.shape = &shape;
  // Equal density for all lets FindMass find the common middle and spread before it scales them to
  // the body's Mass.
  def.density = 1;
  def.friction = IsSound(made.friction) ? std::max(made.friction, 0.0f) : 0;
  def.restitution = IsSound(made.bounce) ? std::max(made.bounce, 0.0f) : 0;
  def.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
  fixtures.push_back(box->CreateFixture(&def));
}

void SimulatedCollider::Leave() {
  for (auto* fixture : fixtures) builtOn->DestroyFixture(fixture);
  if (!fixtures.empty() && body) body->MassChanged();
  fixtures.clear();
  shapes.clear();
  // With a body the presence is shared, so its other colliders have to join again as well.
  InSpace().Clear();
  builtOn = nullptr;
}

void SimulatedCollider::ForgetBody() {
  Leave();
  // Having no box makes the next Take look for a body, even if the object hasn't moved.
  box = nullptr;
  body = nullptr;
}

Presence& SimulatedCollider::InSpace() { return body ? body->presence : presence; }

void SimulatedCollider::JoinSpace() {
  if (!InSpace().IsStale()) return;
  for (auto& shape : shapes) InSpace().Add(*this, *shape);
}

// Keeps Take from treating the body's own motion as a move by the game.
void SimulatedCollider::FollowBody() { placeVersion = object.Place().version; }

bool SimulatedCollider::Meets(const SimulatedCollider& other) const {
  return world.DoCollide(made.layer, other.made.layer);
}
