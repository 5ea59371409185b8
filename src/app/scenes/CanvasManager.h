// Shows, after each change of scene, the canvases that belong to the new kind of scene, all through one camera.
#pragma once
#include "app/scenes/SceneManagement.h"
#include "engine/Interface.h"

struct CanvasToSceneMapperData {
  Ref<Canvas> CanvasRef;
  std::vector<SceneType> ScenesToBeActivated;
};

class CanvasManager : public LastingSingleton<CanvasManager> {
 public:
  Ref<Camera> UICamera;
  std::vector<CanvasToSceneMapperData> CanvasToSceneList;

  void UpdateCanvasStates(SceneType scene);
  void SetUICameraOrtographicSize(float size);  // half of what it shows from top to bottom

 private:
  void OnAwake() override { SceneManagement::SceneLoaded.Add(this, &CanvasManager::UpdateCanvasStates); }
};
