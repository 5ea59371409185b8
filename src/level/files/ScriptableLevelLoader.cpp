/*
 * Runs the loaders over a level file to fill the scene. Loading starts either in OnStart, if
 * loadOnStart is set, or in TickLoadScriptableLevel. Both go through LoadLevel(int), which finds
 * the file and raises LoadFailed on failure; calling the LevelFile overload directly raises
 * nothing. Success is noted in SceneManagement until the loader is destroyed.
 */
#include "level/files/ScriptableLevelLoader.h"

#include "app/scenes/SceneManagement.h"
#include "engine/Scenes.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "level/core/TickBase.h"

DESCRIBE(ScriptableLevelLoader, _loaders, loadOnStart)

bool ScriptableLevelLoader::LoadLevel() { return LoadLevel(StaticPlayerPref::CurrentLevel()); }

bool ScriptableLevelLoader::LoadLevel(int level) {
  // A file that is already held comes first, and its number isn't compared with the one asked for.
  auto file = StartedLevel.Ask();
  if (!file) file = LevelDataHelper::LoadScriptableLevel(level);
  if (!file) Log::Error("Scriptable level data is null! Can't load Level : {0}", level);
  // The file is tested first because the overload dereferences it at once.
  bool isLoaded = file && LoadLevel(file);
  if (!isLoaded) LoadFailed.Raise(level);
  return isLoaded;
}

static void SetLoaded(bool isLoaded) {
  if (auto scenes = SceneManagement::Instance) scenes->isScriptableLevelLoaded = isLoaded;
}

// The first loader that throws ends the loop: later ones don't run, and what was already made
// stays.
bool ScriptableLevelLoader::LoadLevel(LevelFile file) try {
  // Drops empty references for good, so the loop can call each loader.
  std::erase_if(_loaders, [](auto& loader) { return !loader; });
  for (auto& loader : _loaders) loader->Load(*file);
  SetLoaded(true);
  return true;
} catch (const std::exception& e) {
  Log::Error("Level {0} can't be loaded: {1}", file->LevelNumber(), e.what());
  return false;
}

void ScriptableLevelLoader::OnDestroyed() { SetLoaded(false); }

void ScriptableLevelLoader::OnStart() {
  if (loadOnStart) Run(LoadInLevelScene());
}
Routine ScriptableLevelLoader::LoadInLevelScene() {
  while (!SceneManagement::IsCurrentSceneLevelCommon()) co_await NextFrame();
  LoadLevel();
}

Ref<ScriptableLevelLoader> AbstractLevelObjectLoader::FindLevelLoader() {
  auto loaders = Scenes::FindAll<ScriptableLevelLoader>();
  if (loaders.size() != 1) Log::Error("Invalid number of level loaders found: {0}", loaders.size());
  // With several loaders the error is logged and the first is still used; with none the result is
  // null.
  return loaders.empty() ? nullptr : loaders.front();
}

// Fills the field, as a step of the level's beginning. When the next one begins, all that was made is ready. A level
// that can't be filled doesn't begin.
class TickLoadScriptableLevel : public TickBase {
 public:
  void InitTick() override {
    if (!_levelLoader) _levelLoader = AbstractLevelObjectLoader::FindLevelLoader();
  }
  Routine Tick() override {
    // Loads only once. After a failure the loop below never ends, and so neither does this step.
    bool isLoaded = _levelLoader->LoadLevel();
    co_await NextFrame();
    while (!isLoaded) co_await NextFrame();
  }

 private:
  Ref<ScriptableLevelLoader> _levelLoader;
};
DESCRIBE(TickLoadScriptableLevel, _levelLoader)
