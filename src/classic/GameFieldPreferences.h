// Marks the centre of one game field of a classic level.
#pragma once
#include "engine/Component.h"

class GameFieldPreferences : public Component {
 public:
  int fieldIndex = 0;  // its place among the fields
  std::vector<Ref<Object>> spawnPoints;
  int stuckBallSpawnerIndex = 0;  // of the one at which stuck balls come back
  Ref<Object> cameraPlaceholder;  // where the camera stands for this field
  Ref<Object> leftWall, rightWall, bottom;
  Ref<Object> BottomBarReference, TopBarReference;  // the field is fitted between these
  bool cameraPlaceholderForBottomDistanceAdded = false, cameraPlaceholderForTopDistanceAdded = false;
  Ref<Camera> camera;
  float yPositionOffset = 18.35f;
};
