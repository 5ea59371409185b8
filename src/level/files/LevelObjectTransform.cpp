/*
 * Turns the saved place, rotation and scale of an object into a live one and back. Objects turn
 * only on the screen, so a single angle in degrees stands for the saved quaternion.
 */
#include "level/files/LevelObjectTransform.h"

#include "engine/Describe.h"

DESCRIBE(Quaternion, x, y, z, w)
DESCRIBE(LevelObjectTransform, position, rotation, scale)
DESCRIBE(ILevelObject::AssetData, address, guid, Template)
DESCRIBE(ILevelObject, transform, assetData)
DESCRIBE(SavedObject, name)
DESCRIBE(GameFieldData, fieldIndex, stuckBallSpawnerIndex)

Quaternion Quaternion::Around(float degrees) {
  // A quaternion holds half the angle: 90 degrees give z and w of about 0.707 each.
  float half = degrees / 2 * radiansPerDegree;
  return {0, 0, std::sin(half), std::cos(half)};
}
// The result lies between -180 and 180, so 270 degrees come back as -90.
float Quaternion::Angle() const { return std::atan2(2 * (w * z + x * y), 1 - 2 * (y * y + z * z)) * degreesPerRadian; }

LevelObjectTransform::LevelObjectTransform(Ref<Object> from)
    : position(from->Position()),
      rotation(Quaternion::Around(from->Rotation())),
      scale(from->LocalScale().x, from->LocalScale().y, 1) {}

void LevelObjectTransform::CopyTo(Ref<Object> object) const {
  object->SetPlace(position, rotation.Angle());
  object->SetLocalScale(scale);
}

Ref<Object> ILevelObject::Create(Template ifNone, Ref<Object> parent) const {
  // The object's own template goes before ifNone. Create takes just the position; CopyTo adds
  // rotation and scale.
  auto object = (assetData.Template ? assetData.Template : ifNone).Create(transform.position, parent);
  transform.CopyTo(object);
  return object;
}
