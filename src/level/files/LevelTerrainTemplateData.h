// An entry of the level catalogue: what one type of terrain is made from.
#pragma once
#include "engine/Content.h"

struct LevelTerrainTemplateData {
  Template LevelTerrainTemplate;
  std::string PlacementAction;  // of the level editor
};
