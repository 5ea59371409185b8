// Turns a tap on the field into the colliders that lie under it.
#pragma once
#include "engine/Physics.h"

class GameInputManager : public SceneSingleton<GameInputManager> {
 public:
  Event<void(const std::vector<Hit>& hits)> OnClickedScreen;  // at every release, also over nothing

 private:
  void OnUpdate() override;

  Ref<Camera> MainCamera;
  Layers InputLayerMask = Layers::All();
  bool canAcceptInput = true;
};
