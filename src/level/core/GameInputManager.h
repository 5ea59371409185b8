// Turns taps on the field into the colliders that lie under them, while the level takes taps.
#pragma once
#include "engine/Physics.h"
#include "level/core/GameStateManager.h"

class GameInputManager : public SceneSingleton<GameInputManager> {
 public:
  Event<void(const std::vector<Hit>& hits)> OnClickedScreen;  // at every release, also over nothing

  bool CanAcceptInput() const { return canAcceptInput; }
  void SetCanAcceptInput(GameState state);
  Vector2 ToField(Vector2 screen) const;

 private:
  void OnEnabled() override;
  void OnUpdate() override;
  Routine AcceptInputAfterThisFrame();
  std::vector<Hit> UnderPointer() const;

  Ref<Camera> MainCamera;
  Layers InputLayerMask = Layers::All();
  bool canAcceptInput = false;
};
