/*
 * Keeps a Box2D joint in line with a Joint of the game. Take ends and remakes it whenever the
 * settings or the partner change; Begin first measures the angle, anchor and rope length that are
 * to be found, then the joint's own Build fills in a definition and passes it to Make. Those
 * measures outlast a joint that is only remade.
 */
#include "engine/physics/SimulatedJoint.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/SimulatedBody.h"

DESCRIBE(Joint, ConnectedBody, Anchor, ConnectedAnchor, FindsConnectedAnchor, CollideConnected)
DESCRIBE(Hinge, MotorSpeed, MotorTorque, HasLimits, LowerAngle, UpperAngle, Angle)
DESCRIBE(Rope, Length, FindsLength, CanBeShorter)
DESCRIBE(Weld)

void Hinge::Build(SimulatedJoint& joint) const {
  auto radians = [](float degrees) { return std::isfinite(degrees) ? degrees / degreesPerRadian : 0; };
  b2RevoluteJointDef def;
  def.referenceAngle = joint.ReferenceAngle();
  def.enableMotor = MotorTorque > 0;
  def.motorSpeed = radians(MotorSpeed);
  def.maxMotorTorque = IsSound(MotorTorque) ? std::max(MotorTorque, 0.0f) : 0;
  def.enableLimit = HasLimits;
  // Limits given the wrong way round are put in order: 30 and -30 become -30 to 30.
  def.lowerAngle = radians(std::min(LowerAngle, UpperAngle));
  def.upperAngle = radians(std::max(LowerAngle, UpperAngle));
  joint.Make(def);
}

float Hinge::Angle() const {
  auto* joint = simulated ? static_cast<b2RevoluteJoint*>(simulated->Get()) : nullptr;
  return joint ? joint->GetJointAngle() * degreesPerRadian : 0;
}

void Rope::Build(SimulatedJoint& joint) const {
  b2DistanceJointDef def;
  def.length = def.maxLength = IsSound(Length) ? std::max(Length, b2_linearSlop) : 1;
  // From 0 the rope only stops the two from getting farther apart; with equal bounds it acts like
  // a rod.
  def.minLength = CanBeShorter ? 0 : def.length;
  joint.Make(def);
}

void Weld::Build(SimulatedJoint& joint) const {
  b2WeldJointDef def;
  def.referenceAngle = joint.ReferenceAngle();
  joint.Make(def);
}

Vector2 SimulatedJoint::ConnectedPoint() const {
  // The connected anchor is in the partner's own coordinates, or in the world's if there is no
  // partner.
  return partner ? partner->object->ToWorld(source.ConnectedAnchor) : source.ConnectedAnchor;
}

SimulatedJoint::Making SimulatedJoint::Wanted() const {
  return {source.Anchor, source.ConnectedAnchor, source.FindsConnectedAnchor, source.CollideConnected,
          source.Measures()};
}

void SimulatedJoint::End() {
  // Forgetting the pointer lets End be called again without harm.
  if (joint) joint->GetBodyA()->GetWorld()->DestroyJoint(std::exchange(joint, nullptr));
}

// False while one of them isn't in the simulation.
bool SimulatedJoint::FindBodies() {
  auto body = source.object->GetInParents<Body>();
  // A joint from a body to itself is refused too, which happens if ConnectedBody is the body that
  // the joint belongs to.
  if (!body || !body->simulated || (partner && !partner->simulated) || partner == body) return false;
  own = body->simulated->box;
  other = partner ? partner->simulated->box : world.Ground();
  return true;
}

// The places of the two are taken as they are now.
void SimulatedJoint::Begin() {
  hasBegun = true;
  referenceAngle = own->GetAngle() - other->GetAngle();
  // The anchor comes before the rope's length, because ConnectedPoint is worked out from it.
  if (source.FindsConnectedAnchor) source.ConnectedAnchor = partner ? partner->object->ToLocal(OwnPoint()) : OwnPoint();
  if (auto* rope = dynamic_cast<Rope*>(&source); rope && rope->FindsLength)
    rope->Length = Distance(OwnPoint(), ConnectedPoint());
}

void SimulatedJoint::Take() {
  if (source.ConnectedBody != partner) {
    End();
    partner = source.ConnectedBody;
    hasBegun = false;
  }
  // A joint that once had a partner ends when that partner is gone; it doesn't fasten itself to
  // the world instead.
  if (partner) hasPartner = true;
  else if (hasPartner) return End();

  auto wanted = Wanted();
  if (joint && !std::memcmp(&wanted, &made, sizeof made)) return;
  End();
  if (!FindBodies()) return;
  // Switching FindsConnectedAnchor on, or moving Anchor while it is on, measures the places again.
  // Other changes keep the first measures.
  bool findsAnew = source.FindsConnectedAnchor && (!made.findsAnchor || source.Anchor != made.anchor);
  if (!hasBegun || findsAnew) Begin();
  // Begin may have written a new anchor or length into the source. Without reading them again the
  // next Take would see a change and remake the joint.
  made = Wanted();
  if (IsSound(OwnPoint()) && IsSound(ConnectedPoint())) source.Build(*this);
}
