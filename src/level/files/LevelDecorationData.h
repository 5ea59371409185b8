// An entry of the level catalogue: what one type of decoration is made from.
#pragma once
#include "engine/Content.h"

struct LevelDecorationData {
  Template LevelDecorationTemplate;
  std::string PlacementAction;  // of the level editor
};
