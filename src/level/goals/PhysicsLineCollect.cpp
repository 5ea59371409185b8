/*
 * Switches a body between free fall and a slow glide. Each fixed step checks whether a free body
 * falls too fast; if so it gets the glide's mass and drag and a capped speed, until it is held,
 * enters water or lands. Chain and overlap events close the parachute at once, without waiting for
 * the next step. The mass and drag found at the start are put back then.
 */
#include "level/goals/PhysicsLineCollect.h"

#include "engine/View.h"
#include "level/balls/BallBase.h"
#include "level/core/PhysicsSettings.h"
#include "level/obstacles/water/WaterPhysics.h"

DESCRIBE(PhysicsLineCollect, VerticalSpeedThreshold, TouchDistanceThreshold, SlowSpeedMultiplier,
         VelocityThresholdForStop, LandsOn, FallMass, isFallingFastEnough, LineCollectConnectionChain, touchedWaters,
         IsStillMoving)

void PhysicsLineCollect::OnStart() {
  AttachedBall = Get<BallBase>();
  LineCollectRB = Get<Body>();
  StartMass = LineCollectRB->Mass;
  StartDrag = LineCollectRB->Drag;
  // Areas don't count as ground. all_of also holds for an empty list, so with nothing below the
  // parachute is asked for from the start.
  auto below = Physics::Box(object->Position() - Vector2{0, 1}, {0.25f, 0.25f}, 0, LandsOn);
  forceParachuteOpen = std::ranges::all_of(below, [](auto& collider) { return collider->IsArea; });
}

void PhysicsLineCollect::SetAnimator(Ref<Animator> look) {
  LineCollectAnimator = look;
  if (isFallingFastEnough) Show("ParachuteOpen");
  else if (touchedWaters > 0) Show("Enter");
}
void PhysicsLineCollect::Show(const char* what) {
  if (LineCollectAnimator) LineCollectAnimator->Trigger(what);
}

// --- the parachute
bool PhysicsLineCollect::IsFree() const {
  return !LineCollectConnectionChain && touchedWaters == 0 && LineCollectRB->Type == BodyType::Dynamic &&
         LineCollectRB->IsSimulated;
}

bool PhysicsLineCollect::HasLanded() const {
  static constexpr float reach = 0.58f, stillEnough = 2;
  Vector2 here = object->Position();
  return std::ranges::any_of(Physics::Circle(here, reach, LandsOn), [&](auto& other) {
    auto body = other->GetBody();
    if (other->IsArea || body == LineCollectRB) return false;
    if (BallOf(other) && body->Velocity.Length() >= stillEnough) return false;  // it falls too
    // Heights are relative to the middle: a contact 0.5 below gives -0.5 and counts with the
    // default of -0.3, one at the side gives about 0 and doesn't.
    return other->ClosestPoint(here).y - here.y < TouchDistanceThreshold;
  });
}

void PhysicsLineCollect::OnFixedStep() {
  bool isFree = IsFree();
  if (isFallingFastEnough) {
    if (!isFree || HasLanded()) return CloseParachute();
    auto& speed = LineCollectRB->Velocity;
    // Caps only the way down: with the default, -6 becomes -2.2, while -1 or a rise stays.
    speed.y = std::max(speed.y, -SlowSpeedMultiplier);
  } else if (isFree && (forceParachuteOpen || LineCollectRB->Velocity.y < VerticalSpeedThreshold)) {
    forceParachuteOpen = false;
    if (!HasLanded()) OpenParachute();
  }
}

void PhysicsLineCollect::OpenParachute() {
  isFallingFastEnough = true;
  LineCollectRB->Mass = FallMass;
  LineCollectRB->Drag = 1;
  Show("ParachuteOpen");
}
void PhysicsLineCollect::CloseParachute() {
  isFallingFastEnough = false;
  LineCollectRB->Mass = StartMass;
  LineCollectRB->Drag = StartDrag;
  if (touchedWaters == 0) Show("ParachuteClose");
}

void PhysicsLineCollect::SetIsOnChain(bool isOnChain) {
  LineCollectConnectionChain = isOnChain;
  if (isOnChain && isFallingFastEnough) CloseParachute();
}

// --- water
static bool IsWater(const Ref<Collider>& area) { return area && area->Get<WaterPhysics>(); }

void PhysicsLineCollect::OnOverlapBegin(Ref<Collider> other) {
  // Waters can overlap, so they are counted: only the first one entered closes the parachute, and
  // only the last one left shows the way out.
  if (!IsWater(other) || ++touchedWaters > 1) return;
  forceParachuteOpen = false;
  if (isFallingFastEnough) CloseParachute();
  Show("Enter");
}
void PhysicsLineCollect::OnOverlapEnd(Ref<Collider> other) {
  if (IsWater(other) && --touchedWaters == 0) Show("Out");
}

// --- rest
bool PhysicsLineCollect::IsStillMoving() const {
  auto gravity = GravityManager::Instance;
  float slowest = VelocityThresholdForStop * (gravity ? std::abs(gravity->ChangeFactor()) : 1);
  return LineCollectRB && LineCollectRB->Velocity.Length() > slowest;
}
