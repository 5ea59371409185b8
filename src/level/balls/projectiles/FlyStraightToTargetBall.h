// A projectile that waits on its ball until its sender calls TryExplodeTargetBall. So all balls that a disco ball has
// found go off together.
#pragma once
#include <memory>

#include "level/balls/projectiles/FlyToTargetBall.h"
#include "level/core/Interaction.h"

class FlyStraightToTargetBall : public FlyToTargetBall {
 public:
  void TryExplodeTargetBall();

  float FlightSpeed = 8;      // metres a second
  Ref<Object> reachParticle;  // shown once it is there

 protected:
  explicit FlyStraightToTargetBall(std::string flightGroup) : flightGroup(std::move(flightGroup)) {}
  virtual Ref<BallBase> Arrive() = 0;  // the ball that it waits on, if any
  virtual void ExplodeTarget() = 0;

 private:
  Routine Fly() override;
  std::string flightGroup;            // of interactions, until it has arrived
  std::unique_ptr<Interaction> game;  // until its ball may go off
};
