// How far explosions reach.
#pragma once

struct RocketBallExplosionAreaProperties {
  float AffectedAreaSize = 0;                         // half the width of its path, times the ball's scale
  float FlightTime = 0;                               // seconds; with the speed, how far it looks for special balls
  float FlightSpeed = 0;                              // metres a second
  bool EndsAfterFlightTime = false;                   // in sight or not; else it flies on until it is out of sight
  float RayRange = 0;                                 // metres between the rays that sweep its path
  float FirstImpenetrableControlRayThreshold = 0.2f;  // metres ahead, where walls beside the start are looked for
};
struct BombRocketBallExplosionAreaProperties : RocketBallExplosionAreaProperties {};

struct BombBallExplosionAreaProperties {  // circles that grow step by step
  float StartAreaSize = 0, AreaGrowthAmount = 0;
  int AreaGrowthCount = 0;

  float RadiusAt(int step) const { return StartAreaSize + AreaGrowthAmount * float(step); }
};
struct BombBombBallExplosionAreaProperties : BombBallExplosionAreaProperties {};
struct DiscoDiscoBallExplosionAreaProperties : BombBallExplosionAreaProperties {};
