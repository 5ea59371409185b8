// The settings of one spawn point.
#pragma once
#include <string>

struct SpawnPointData {
  int AssignedFieldIndex = 0;
  int SpawnPointIndex = 0;                      // only for its name
  std::string AssignedFirstSpawnGroupDataName;  // before the other, and again after each change of it; may be none
  std::string AssignedSpawnGroupDataName;
  float SpawnAreaSize = 0.25f;      // radius of the disc in which balls appear
  float SpawnForceRotation = 180;   // degrees from straight up to where balls are pushed
  float SpawnForceStrength = 0.1f;  // of that impulse
  bool UseIfBallsStuck = false;     // stuck balls come back here rather than elsewhere
};
