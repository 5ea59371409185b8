// Makes the objects of one list of a level file. The level scene says which loaders there are, and their order.
#pragma once
#include "engine/Component.h"
#include "level/files/ScriptableLevel.h"

class ScriptableLevelLoader;

class AbstractLevelObjectLoader : public Component {
 public:
  virtual void Load(const ScriptableLevel& level) = 0;  // fails at a record of an unknown kind
  static Ref<ScriptableLevelLoader> FindLevelLoader();  // the one of the scene
};
