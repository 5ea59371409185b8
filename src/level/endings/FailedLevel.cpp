// A level that can't be loaded leads back to the map, with a window that says so.
#include "app/scenes/SceneManagement.h"
#include "level/files/ScriptableLevelLoader.h"

// The change that brought the player here must have ended first.
static Routine ReturnToMap(Ref<SceneManagement> scenes) {
  while (!scenes->isSceneFocused) co_await NextFrame();
  co_await scenes->ReloadMap();
  scenes->DisplayNoInternetPopup();
}

static auto loadFailed = ScriptableLevelLoader::LoadFailed.Always([](int) {
  if (auto scenes = SceneManagement::Instance) scenes->Run(ReturnToMap(scenes));
});
