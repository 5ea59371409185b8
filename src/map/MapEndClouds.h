// What lies behind the last released level. Who has won that and plays on in the champions league finds its land there,
// in place of the clouds.
#pragma once
#include "map/LevelButton.h"

class MapEndClouds : public SceneSingleton<MapEndClouds> {
 public:
  void EnableChampionsLeagueIfAvailable(Ref<LevelButton> lastLevel);  // none: that is on another page
  void EnableChampionsLeague(Ref<LevelButton> lastLevel);
  void DisableChampionsLeague() { Land->SetActive(false); }
  static bool IsLandOpen() { return Instance && Instance->Land->IsActive(); }

  Vector2 ViewPlace(float viewHeight) const;  // the middle of a view that shows the land
  float Top(float viewHeight) const { return Land->Position().y + std::max(LandHeight, viewHeight); }

  Ref<Object> Land;      // its place is the middle of its lower edge
  Ref<Object> Station;   // where the player's figure stands there
  float LandOffset = 0;  // of its lower edge from the last level
  float LandHeight = 0;  // the tallest usual screens show all of it, others its middle
};
