// Fills the level scene from a level file.
#pragma once
#include "level/files/AbstractLevelObjectLoader.h"
#include "level/files/LevelDataHelper.h"

class ScriptableLevelLoader : public Component {
 public:
  // False if there is no such file, or something in it can't be made. A part of the level may be there then.
  bool LoadLevel();  // the current one
  bool LoadLevel(int level);
  bool LoadLevel(LevelFile file);

  static inline Event<LevelFile()> StartedLevel;  // the file that the level's start already holds, if there is one

  // The level can't be played: whoever leads from scene to scene takes the player back.
  static inline Event<void(int level)> LoadFailed;

 private:
  void OnStart() override;
  void OnDestroyed() override;
  Routine LoadInLevelScene();

  std::vector<Ref<AbstractLevelObjectLoader>> _loaders;
  bool loadOnStart = false;
};
