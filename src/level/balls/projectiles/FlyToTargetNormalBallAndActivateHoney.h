// A drop of honey that flies to a ball and covers it. The level waits for it.
#pragma once
#include "level/balls/BallBase.h"
#include "level/balls/projectiles/SteeredFlight.h"

class FlyToTargetNormalBallAndActivateHoney : public Component {
 public:
  // To this ball, or without one to the first that honey can cover. If there is none, the drop vanishes.
  void StartFlight(Ref<BallBase> target);
  void SetData(std::string mainType, std::string subType);  // of the ball that sends it
  void InfectedBallSoundRandomPitch();

  Ref<BallBase> BallToFlyTo;
  BallActionData actionData;
  float FirstImpulseSpeed = 8;

 private:
  static Ref<BallBase> FindSuitableBall();  // and reserves it
  Routine Fly();

  SteeredFlight flight;
  Ref<Body> ObjRB;
  Ref<Object> HoneySprite;  // its tip flies ahead
};
