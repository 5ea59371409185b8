// Runs the level in passes, one for each accepted tap.
#pragma once
#include "engine/Component.h"

struct LooperData {                    // of the running pass
  bool isAnyInfectedExploded = false;  // a ball has lost its honey: honey doesn't spread now
};

class GameLooperManager : public SceneSingleton<GameLooperManager> {
 public:
  ::LooperData LooperData;
};
