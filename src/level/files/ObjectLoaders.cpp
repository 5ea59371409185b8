// What makes the balls, obstacles, spawn points and decorations of a level.
#include "level/balls/BallManager.h"
#include "level/balls/BallTypesDataManager.h"
#include "level/core/LevelDesignManager.h"
#include "level/core/SpawnPointManager.h"
#include "level/files/AbstractLevelObjectLoader.h"
#include "level/files/ISaveLoad.h"
#include "level/obstacles/LevelObjsManager.h"
#include "level/obstacles/LevelObjsTypesDataManager.h"

// Throws when the template is empty. ScriptableLevelLoader catches that, logs it and reports the
// level as not loaded, so one unknown type ends the loading of the whole level.
static void Need(Template made, const char* what, const std::string& type) {
  if (!made) throw std::runtime_error(Format("there is no {0} \"{1}\"", what, type));
}

// Makes one ball for each record, at its position, then hands it the whole record through
// LoadData. The manager's object is passed to Create along with the position.
class GenericBallLoader : public AbstractLevelObjectLoader {
  void Load(const ScriptableLevel& level) override {
    for (auto& data : level.levelBalls) {
      auto made = BallTypesDataManager::Instance->GetBallTemplateByType(data.MainType);
      Need(made, "ball", data.MainType);
      made.Create<ISaveLoadBall>(data.Position, BallManager::Instance->object)->LoadData(data);
    }
  }
};
DESCRIBE(GenericBallLoader)

class GenericLevelObjectLoader : public AbstractLevelObjectLoader {
  void Load(const ScriptableLevel& level) override {
    for (auto& data : level.levelObjects) {
      auto* type = LevelObjsTypesDataManager::Instance->LevelObjsData.Find(data.LevelObjType);
      // An unknown type gives a null pointer and is turned into an empty template, so one check
      // covers both that and a type without a template. It must stay before the next line, which
      // follows the pointer.
      Need(type ? type->LevelObjTemplate : Template(), "level object", data.LevelObjType);
      type->LevelObjTemplate.Create<ISaveLoadLevelObj>(data.Position, LevelObjsManager::Instance->object)
          ->LoadData(data);
    }
  }
};
DESCRIBE(GenericLevelObjectLoader)

class SpawnPointLoader : public AbstractLevelObjectLoader {
  void Load(const ScriptableLevel& level) override {
    // Spawn points have no types: they all come from the manager's one template, and their records
    // make the difference.
    auto manager = SpawnPointManager::Instance;
    for (auto& data : level.spawnPoints)
      manager->SpawnPointTemplate.Create<ISaveLoadSpawnPoint>(data.Position, manager->object)->LoadData(data);
  }
};
DESCRIBE(SpawnPointLoader)

class DecorationLoader : public AbstractLevelObjectLoader {
  void Load(const ScriptableLevel& level) override {
    for (auto& data : level.DecorationSaveDatas) {
      auto* type = LevelObjsTypesDataManager::Instance->LevelDecorationData.Find(data.DecorationType);
      if (!type) continue;  // not every build has them all
      // Decorations get no LoadData call, so rotation and scale are set here. Only z of the saved
      // rotation is used. An unknown type is skipped above, and the rest of the level still loads.
      auto decoration = type->LevelDecorationTemplate.Create(data.Position, LevelDesignManager::Instance->object);
      decoration->SetRotation(data.Rotation.z);
      decoration->SetLocalScale(data.Scale);
    }
  }
};
DESCRIBE(DecorationLoader)
