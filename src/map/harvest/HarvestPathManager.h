// The ways that crops of fields out of sight take to the coin counter.
#pragma once
#include "engine/Component.h"

enum class HarvestPathEnum { Blank, Upper, Lower };  // from above or below what is seen

struct HarvestPath {
  std::vector<Vector2> Points;  // in parts of the screen, from its lower left corner; the counter is the last
};

class HarvestPathManager : public SceneSingleton<HarvestPathManager> {
 public:
  std::vector<HarvestPath> UpperPaths, LowerPaths;
  std::vector<Vector2> GetRandomPath(HarvestPathEnum side) const;  // in the world of what flies, without the counter
};
