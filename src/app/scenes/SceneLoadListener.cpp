// Does what its data says when a kind of scene begins to load and when it is there.
#include "app/scenes/SceneManagement.h"

class SceneLoadListener : public Component {
  void OnAwake() override {
    SceneManagement::SceneLoading.Add(this, [this](SceneType type) {
      if (type == expectedSceneType) sceneLoading.Raise();
    });
    SceneManagement::SceneLoaded.Add(this, [this](SceneType type) {
      if (type == expectedSceneType) sceneLoaded.Raise();
    });
  }

 public:
  SceneType expectedSceneType = SceneType::MainMenu;
  Event<> sceneLoading, sceneLoaded;
};
DESCRIBE(SceneLoadListener, expectedSceneType, sceneLoading, sceneLoaded)
