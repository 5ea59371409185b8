// A fan: pushes the balls in a rectangle before it. A lock stops it.
#pragma once
#include "engine/Physics.h"
#include "level/obstacles/LockableLevelObject.h"

class Animator;
class Particles;

struct LevelObjWindGeneratorData {
  float WindAreaSizeX = 10, WindAreaSizeY = 6;  // its length ahead of the fan, and its width
  float ForceAmount = 50;                       // newtons; a ball weighs 9.81
};

class LevelObjWindGenerator : public LockableLevelObject {
 public:
  void StartWindGenerator();
  void StopWindGenerator();
  void OnLocked() override { StopWindGenerator(); }
  void OnFreed() override { StartWindGenerator(); }
  bool IsUnderwater() const;

 private:
  void OnStart() override;
  void OnUpdate() override;
  void ReadOwnData(const std::string& json) override;
  std::string OwnData() const override { return ToJson(Data); }
  void ApplyWindArea();
  void AdjustForGravityIfNotUnderWater();
  void SetForce(float newtons);
  void SetIsBlowing(bool isBlowing);

  LevelObjWindGeneratorData Data;
  Ref<BoxCollider> WindAreaCollider;
  Ref<Wind> WindAreaEffector;
  Ref<Particles> WindParticleObj;  // fly through the whole area
  Ref<Object> WindTornadoObj;      // whirls before the fan
  Ref<Animator> WindGeneratorAnimator;
};
