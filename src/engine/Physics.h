// Bodies, colliders and questions about them. Set members at any time: the next step takes them up. Moving, turning or
// scaling an object moves its colliders; a moving kinematic one pushes.
#pragma once
#include <array>
#include <span>

#include "engine/Component.h"

enum class BodyType { Dynamic, Kinematic, Static };

class Body : public Component {
 public:
  BodyType Type = BodyType::Dynamic;
  bool IsSimulated = true;  // off: neither moves nor meets anything, nor is found
  bool FreezeX = false, FreezeY = false, FreezeRotation = false;
  float Mass = 1, Drag = 0, SpinDrag = 0.05f, GravityScale = 1;
  Vector2 Velocity;
  float Spin = 0;               // degrees a second
  void Push(Vector2 impulse);   // at once
  void Force(Vector2 newtons);  // during the next step
  void Twist(float impulse);    // with the next step

 private:
  friend class PhysicsWorld;
  friend class SimulatedBody;
  friend class SimulatedCollider;
  friend class SimulatedJoint;
  void OnEnabled() override;
  void OnDisabled() override;
  class SimulatedBody* simulated = nullptr;  // while it is enabled
  Vector2 force;
  float twist = 0;  // these wait for the next step
};

// Belongs to the Body of its object or the nearest one above; without one it stands still.
class Collider : public Component {
 public:
  bool IsArea = false;  // reports overlaps instead of colliding, between all types of bodies
  float Friction = 0.4f, Bounce = 0;
  Vector2 Offset;
  Ref<Body> GetBody() const;
  Vector2 ClosestPoint(Vector2 to) const;
  float DistanceTo(Ref<Collider> other) const;  // below zero: so deep in each other
  bool Has(Vector2 point) const;
  std::vector<Ref<Collider>> Overlaps() const;  // of an area, since the last step
  ::Area Area() const;                          // around it

 private:
  friend class PhysicsWorld;
  friend class SimulatedCollider;
  void OnEnabled() override;
  void OnDisabled() override;
  virtual void Build(class Forms& forms) const = 0;
  virtual std::span<const std::byte> Measures() const = 0;  // what it is built from: other bytes, another form
  virtual int Kind() const { return 0; }                    // another kind, another form too
  class SimulatedCollider* simulated = nullptr;             // while it is enabled
};
class CircleCollider : public Collider {
 public:
  float Radius = 0.5f;

 private:
  void Build(Forms& forms) const override;
  std::span<const std::byte> Measures() const override { return std::as_bytes(std::span(&Radius, 1)); }
};
class BoxCollider : public Collider {
 public:
  Vector2 Size{1, 1};

 private:
  void Build(Forms& forms) const override;
  std::span<const std::byte> Measures() const override { return std::as_bytes(std::span(&Size, 1)); }
};
class CapsuleCollider : public Collider {
 public:
  Vector2 Size{1, 2};  // stands along the longer side

 private:
  void Build(Forms& forms) const override;
  std::span<const std::byte> Measures() const override { return std::as_bytes(std::span(&Size, 1)); }
};
class PolygonCollider : public Collider {  // any closed outline without crossings
 public:
  std::vector<Vector2> Points;

 private:
  void Build(Forms& forms) const override;
  std::span<const std::byte> Measures() const override { return std::as_bytes(std::span(Points)); }
};
class EdgeCollider : public Collider {  // a line that stops from both sides
 public:
  std::vector<Vector2> Points;
  bool IsClosed = false;
  float Radius = 0;  // half as thick as the line is

 private:
  void Build(Forms& forms) const override;
  std::span<const std::byte> Measures() const override { return std::as_bytes(std::span(Points)); }
  int Kind() const override { return IsClosed + 2 * int(Radius * 1000); }
};
class ShapeCollider : public Collider {  // the outline of the Shape on its object, solid inside if that is filled
  void Build(Forms& forms) const override;
  std::span<const std::byte> Measures() const override;
  int Kind() const override;
  Shape* GetShape() const;
  mutable Ref<Shape> shape;
};

// Joints hold their object's body to another one, or to the world.
class Joint : public Component {
 public:
  Ref<Body> ConnectedBody;
  Vector2 Anchor, ConnectedAnchor;   // in the places of the two objects
  bool FindsConnectedAnchor = true;  // from where the two are when it begins
  bool CollideConnected = false;

 protected:
  friend class PhysicsWorld;
  friend class SimulatedJoint;
  void OnEnabled() override;
  void OnDisabled() override;
  virtual void Build(class SimulatedJoint& joint) const = 0;
  virtual std::array<float, 5> Measures() const { return {}; }  // what it is built from, besides the above
  SimulatedJoint* simulated = nullptr;                          // while it is enabled
};
class Hinge : public Joint {
 public:
  float MotorSpeed = 0, MotorTorque = 0;  // no torque: turns freely
  bool HasLimits = false;
  float LowerAngle = 0, UpperAngle = 0;
  float Angle() const;  // turned so far since it began

 private:
  void Build(SimulatedJoint& joint) const override;
  std::array<float, 5> Measures() const override {
    return {MotorSpeed, MotorTorque, float(HasLimits), LowerAngle, UpperAngle};
  }
};
class Rope : public Joint {  // a fixed distance
 public:
  float Length = 1;
  bool FindsLength = false;  // from where the two are when it begins
  bool CanBeShorter = true;

 private:
  void Build(SimulatedJoint& joint) const override;
  std::array<float, 5> Measures() const override { return {Length, float(CanBeShorter)}; }
};
class Weld : public Joint {
  void Build(SimulatedJoint& joint) const override;
};

class Wind : public Component {  // on an area: pushes what is in it
 public:
  Vector2 Force;
  Layers Pushes = Layers::All();
  float Drag = 0;
  bool IsLocal = true;  // the force turns with the object

 private:
  friend class PhysicsWorld;
  void OnEnabled() override;
  void OnDisabled() override;
  void Blow() const;
};

struct Contact {
  Ref<Collider> other;
  Vector2 point, normal;  // away from the other one
  float speed = 0;        // at which the two met
};

struct Hit {
  Ref<Collider> collider;
  float distance = 0;
  Vector2 point, normal;
};

class Physics {  // areas are found too, and shapes around the start; nearest first
 public:
  static std::vector<Hit> Ray(Vector2 from, Vector2 to, Layers layers = Layers::All());
  static std::vector<Ref<Collider>> At(Vector2 point, Layers layers = Layers::All());
  static std::vector<Ref<Collider>> Circle(Vector2 center, float radius, Layers layers = Layers::All());
  static std::vector<Ref<Collider>> Box(Vector2 center, Vector2 size, float rotation, Layers layers = Layers::All());
  static void SetGravity(Vector2 gravity);
  static Vector2 Gravity();
  static void SetStep(float seconds);  // 0 or less keeps the current one
  static float Step();
  static void SetPaused(bool paused);
  static void SetCollide(Layer a, Layer b, bool doCollide);
};
