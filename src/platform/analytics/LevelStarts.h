// The engine's own statistics of which levels are started.
#pragma once
#include "engine/Service.h"

class LevelStarts : public Entity {
 public:
  static inline Service<LevelStarts> Instance;
  virtual void Started(std::string name, int level) = 0;
};
