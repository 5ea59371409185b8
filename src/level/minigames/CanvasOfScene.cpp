// Lets the camera of the interface show the canvas of a scene, as it shows those that outlive scenes.
#include "engine/Interface.h"
#include "level/view/UIAndWorldCameraPosExchanger.h"

class CanvasOfScene : public Component {
  void OnEnabled() override {
    if (UIAndWorldCameraPosExchanger::Instance) Get<Canvas>()->Camera = UIAndWorldCameraPosExchanger::GetUICamera();
  }
};
DESCRIBE(CanvasOfScene)
