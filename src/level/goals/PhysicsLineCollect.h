// How a baby animal comes down: where nothing is below it, it opens a parachute and glides. What lies on it then glides
// along. It stands beside its ball.
#pragma once
#include "engine/Physics.h"

class BallBase;

class PhysicsLineCollect : public Component {
 public:
  void SetAnimator(Ref<Animator> look);  // of its picture, which hears of all that happens
  void SetIsOnChain(bool isOnChain);     // it doesn't glide there
  bool IsStillMoving() const;

  float FallMass = 10;  // while it glides

 private:
  void OnStart() override;
  void OnFixedStep() override;
  void OnOverlapBegin(Ref<Collider> other) override;
  void OnOverlapEnd(Ref<Collider> other) override;

  bool IsFree() const;     // neither held nor in water
  bool HasLanded() const;  // on ground, or on a ball that lies still
  void OpenParachute();
  void CloseParachute();
  void Show(const char* what);

  float VerticalSpeedThreshold = -4.5f;   // metres a second: a faster fall opens the parachute
  float TouchDistanceThreshold = -0.3f;   // metres from its middle: what it touches below there holds it up
  float SlowSpeedMultiplier = 2.2f;       // metres a second at most, gliding
  float VelocityThresholdForStop = 0.1f;  // metres a second, with usual gravity
  Layers LandsOn = Layers::All();

  Ref<BallBase> AttachedBall;
  Ref<Body> LineCollectRB;
  Ref<Animator> LineCollectAnimator;
  float StartMass = 1, StartDrag = 0;
  bool isFallingFastEnough = false;  // the parachute is open
  bool forceParachuteOpen = false;   // it begins in the air
  bool LineCollectConnectionChain = false;
  int touchedWaters = 0;
};
