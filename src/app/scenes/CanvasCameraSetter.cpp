// On the camera of the interface: canvases that are there in every scene, such as that of the popups, are shown by it.
#include "engine/Interface.h"
#include "foundation/prefs/PlayerPrefsManager.h"

class CanvasCameraSetter : public Component {
  void OnEnabled() override {
    for (auto& canvas : canvases)
      if (canvas) canvas->Camera = Get<Camera>();
    PlayerPrefsManager::InitializePlayerPrefsManager();
  }

 public:
  std::vector<Ref<Canvas>> canvases;
};
DESCRIBE(CanvasCameraSetter, canvases)
