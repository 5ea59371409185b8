#include "level/core/GameInputManager.h"

#include "engine/Input.h"
#include "engine/View.h"

DESCRIBE(GameInputManager, MainCamera, InputLayerMask, canAcceptInput)

void GameInputManager::OnUpdate() {
  if (!canAcceptInput || !Pointer::WasReleased() || Pointer::IsOverInterface()) return;
  Vector2 point = MainCamera->ToWorld(Pointer::Position());
  OnClickedScreen.Raise(Physics::Ray(point, point, InputLayerMask));
}
