/*
 * Drives a fan: an effector pushes what is inside a box ahead of it, and particles show how far
 * the wind reaches. Reading the level data sizes the box and the particles and sets the force,
 * which follows changes of gravity unless the fan's area touches water. Locking and freeing switch
 * effector, particles, whirl and animator together, while size and force stay as they were set.
 */
#include "level/obstacles/wind/LevelObjWindGenerator.h"

#include "engine/Animator.h"
#include "engine/Drawing.h"
#include "foundation/text/QelUtil.h"
#include "level/core/GameStateManager.h"
#include "level/core/PhysicsSettings.h"
#include "level/files/AdditionalData.h"
#include "level/obstacles/water/WaterPhysics.h"

DESCRIBE(LevelObjWindGeneratorData, WindAreaSizeX, WindAreaSizeY, ForceAmount)
DESCRIBE(LevelObjWindGenerator, Data, WindAreaCollider, WindAreaEffector, WindParticleObj, WindTornadoObj,
         WindGeneratorAnimator, IsUnderwater)

void LevelObjWindGenerator::ReadOwnData(const std::string& json) {
  Data = ReadAdditionalData<LevelObjWindGeneratorData>(json);
  ApplyWindArea();
}

// --- the area
static constexpr float behind = 0.5f;  // it begins so far behind the fan's middle

void LevelObjWindGenerator::ApplyWindArea() {
  // The collider is placed by its middle: a length of 10 gives an offset of 4.5, so it reaches
  // from -0.5 to 9.5.
  WindAreaCollider->Offset = {Data.WindAreaSizeX * 0.5f - behind, 0};
  WindAreaCollider->Size = {Data.WindAreaSizeX, Data.WindAreaSizeY};
  AdjustForGravityIfNotUnderWater();

  // What flies there is gone where the wind ends.
  float way = Data.WindAreaSizeX - behind - WindParticleObj->object->LocalPosition().x;
  WindParticleObj->Spread.y = Data.WindAreaSizeY * 0.8f;
  // The fastest particles, living longest, just reach the end. With 9.5 metres to go at a speed of
  // 5 they live for 1.33 to 1.9 seconds.
  WindParticleObj->Life = {0.7f * way / WindParticleObj->Speed.to, way / WindParticleObj->Speed.to};
}

// A mirrored fan blows to where it looks.
void LevelObjWindGenerator::SetForce(float newtons) { WindAreaEffector->Force = {std::copysign(newtons, ScaleX), 0}; }

void LevelObjWindGenerator::AdjustForGravityIfNotUnderWater() {
  auto gravity = GravityManager::Instance;
  // Under water, or without a GravityManager, the factor is 1 and the force is the one in the
  // level file.
  SetForce(Data.ForceAmount * (gravity && !IsUnderwater() ? gravity->ChangeFactor() : 1));
}

bool LevelObjWindGenerator::IsUnderwater() const {
  // Water is known by its WaterPhysics component, so any collider in the box whose object has one
  // is enough.
  auto isWater = [](auto& other) { return bool(other->template Get<WaterPhysics>()); };
  auto& area = *WindAreaCollider;
  return std::ranges::any_of(Physics::Box(area.object->Position(), area.Size, area.object->Rotation()), isWater);
}

// Asked again at the start, since the force set while reading the data depends on what water was
// there at that moment.
void LevelObjWindGenerator::OnStart() { AdjustForGravityIfNotUnderWater(); }
void LevelObjWindGenerator::OnUpdate() {  // testers change gravity while they play
  auto game = GameStateManager::Instance;
  if (QelUtil::IsTestUser() && game && game->CurrentGameState == GameState::Play) AdjustForGravityIfNotUnderWater();
}

// --- on and off
void LevelObjWindGenerator::SetIsBlowing(bool isBlowing) {
  WindAreaEffector->SetEnabled(isBlowing);
  WindParticleObj->object->SetActive(isBlowing);
  WindTornadoObj->SetActive(isBlowing);
  WindGeneratorAnimator->SetEnabled(isBlowing);
}
void LevelObjWindGenerator::StartWindGenerator() {
  SetIsBlowing(true);
  WindGeneratorAnimator->Trigger("Fan_Working");
}
void LevelObjWindGenerator::StopWindGenerator() { SetIsBlowing(false); }
