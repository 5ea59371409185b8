// Water in a basin. Each balloon that bursts in its game field lifts it by an equal share of its whole way. What lies
// in it floats: see WaterPhysics.
#pragma once
#include "engine/Physics.h"
#include "engine/View.h"
#include "level/obstacles/BaseLevelObject.h"

class WaterPhysics;

struct LevelObjWaterData {           // in the level file
  float WaterScaleX = 7;             // how wide it is: at 3 as wide as the screen
  float WaterScaleY = 60;            // how deep, in metres
  float Distance = 0;                // from empty to full, upwards
  int MaxCollectAmount = 10;         // balloons that fill it
  bool IsLineCollectActive = false;  // goals are collected at a line in it
  Vector2 LineCollectLocalPosition;  // of that line; its x counts in WaterScaleX
  Vector2 SurfaceLevel;              // from where the object is
  float WaterForceAmount = 0;        // how many times its weight lifts a thing, a metre below the surface
};

class LevelObjWater : public BaseLevelObject {
 public:
  void IncreaseWaterAmount(int amount);                       // in balloons
  static inline Event<void(const LevelObjWater&)> Overflows;  // a balloon bursts though it is full
  bool IsWaterDone() const { return CurrentAmount >= WaterData.MaxCollectAmount; }
  bool IsWaterNeedsMoreColoredWaterBalloons() const;  // than there are
  void RefreshWater();                                // after its data has changed

  static std::vector<Ref<LevelObjWater>> OfCurrentField();

  LevelObjWaterData WaterData;
  int CurrentAmount = 0;
  Vector2 StartPoint, EndPoint;  // of the surface, empty and full

 private:
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override;
  void StretchTo(float width, float depth);
  Routine Rise();
  int WholeBalloons() const;

  float MoveSpeed = 1;         // metres a second
  float DeepestShade = 4.5f;   // metres over which it grows darker
  Ref<Picture> Shade, Depths;  // behind what floats: the upper part, and all below it
  Ref<BoxCollider> WaterBuoyancyArea;
  Ref<WaterPhysics> waterPhysics;
  Ref<Object> LineCollectLine;
  Ref<Particles> Bubbles;
  Running CurrentMovementCor;
};
