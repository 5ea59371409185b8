/*
 * Places the champions' land above the last released level, or hides it, and tells the camera
 * where to look to see it.
 */
#include "map/MapEndClouds.h"

#include "level/core/ChampionLevels.h"

DESCRIBE(MapEndClouds, Land, Station, LandOffset, LandHeight, IsLandOpen)

// Lower screens leave out more of the sky, but none of the buttons.
Vector2 MapEndClouds::ViewPlace(float viewHeight) const {
  static constexpr float phone = 19.2f;
  // Land 24 high, view 16: (24 - 19.2) / 2 = 2.4 left out, so the middle is 10.4 up.
  float leftOutBelow = std::max(0.0f, LandHeight - std::max(viewHeight, phone)) / 2;
  return Land->Position() + Vector2{0, leftOutBelow + viewHeight / 2};
}

void MapEndClouds::EnableChampionsLeagueIfAvailable(Ref<LevelButton> lastLevel) {
  if (lastLevel && ChampionLevels::IsOpen.Ask()) EnableChampionsLeague(lastLevel);
  else DisableChampionsLeague();
}
void MapEndClouds::EnableChampionsLeague(Ref<LevelButton> lastLevel) {
  Land->SetPosition({0, lastLevel->object->Position().y + LandOffset});
  Land->SetActive(true);
}
