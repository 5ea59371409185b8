// Where a saved object is and what it is made from.
#pragma once
#include "engine/Content.h"
#include "level/files/Vector3.h"

struct Quaternion {                         // a turn, as saved objects write it
  static Quaternion Around(float degrees);  // on the screen
  float Angle() const;
  float x = 0, y = 0, z = 0, w = 1;
};

struct LevelObjectTransform {
  LevelObjectTransform() = default;
  explicit LevelObjectTransform(Ref<Object> from);
  void CopyTo(Ref<Object> object) const;

  Vector3 position;
  Quaternion rotation;
  Vector3 scale{1, 1, 1};  // local
};

// What the records of all saved objects begin with.
struct ILevelObject {
  struct AssetData {
    std::string address, guid;
    ::Template Template;
  };
  Ref<Object> Create(Template ifNone, Ref<Object> parent) const;  // from its template, at its place

  LevelObjectTransform transform;
  AssetData assetData;
};
struct SavedObject : ILevelObject {
  std::string name;
};
struct GameFieldData : ILevelObject {
  int fieldIndex = 0, stuckBallSpawnerIndex = 0;
};
