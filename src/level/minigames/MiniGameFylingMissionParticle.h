// A spark of what was collected, on its way to the bar of a mini game.
#pragma once
#include "engine/Component.h"
#include "level/balls/projectiles/SteeredFlight.h"

class MiniGameFylingMissionParticle : public Component {
 public:
  void StartFlight(Vector2 endPosition) { Run(Fly(endPosition)); }

  float FirstImpulseSpeed = 8;  // metres a second
  float FirstTurn = 0;          // degrees by which it sets off beside its way, to either side
  float CheckDistance = 0.2f;   // metres at which it has arrived
  float MaxFlightTime = 3;      // seconds

 private:
  Routine Fly(Vector2 endPosition);
  SteeredFlight flight;
};
