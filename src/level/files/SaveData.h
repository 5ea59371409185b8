// What a level file says of each thing that is placed in the level. AdditionalData is the JSON of a record that only
// this kind has; the kind writes and reads it.
#pragma once
#include "level/files/SpawnPointData.h"
#include "level/files/Vector3.h"

struct BallSaveData {
  Vector3 Position;
  float Rotation = 0;  // degrees
  Vector3 Scale{1, 1, 1};
  std::string MainType, SubType;
  int FieldIndex = -1;
  int Index = 0;  // in the registry of balls; 0: a new one
  bool isPinned = false;
  std::string AdditionalData;

  void UseNewNames();  // two kinds were renamed since many levels were made
};

struct LevelObjSaveData {
  Vector3 Position;
  Vector3 Rotation;  // degrees; z turns it on the screen
  Vector3 Scale{1, 1, 1};
  std::string LevelObjType;  // selects the template
  std::string LevelObjName;  // unique in its level: spawn swaps and locks refer to it
  int FieldIndex = 0;
  int OrderIndex = 0;  // its turn among the locks
  std::string AdditionalData;
};

struct SpawnPointSaveData {
  Vector3 Position;
  float Rotation = 0;  // degrees
  Vector3 Scale{1, 1, 1};
  SpawnPointData SpawnData;
};

struct DecorationSaveData {
  std::string DecorationType;
  Vector3 Position;
  Vector3 Rotation;  // degrees
  Vector3 Scale{1, 1, 1};
};
