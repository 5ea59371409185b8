/*
 * Gives each listed canvas the interface camera and switches its object on only if its list of
 * scenes names the new kind. An entry without a canvas is logged and skipped.
 */
#include "app/scenes/CanvasManager.h"

DESCRIBE(CanvasToSceneMapperData, CanvasRef, ScenesToBeActivated)
DESCRIBE(CanvasManager, UICamera, CanvasToSceneList, UpdateCanvasStates, SetUICameraOrtographicSize)

void CanvasManager::UpdateCanvasStates(SceneType scene) {
  for (auto& [canvas, scenes] : CanvasToSceneList) {
    if (!canvas) {
      Log::Error("Can't find canvas on CanvasToSceneMapper! Check CanvasManager for any null data!");
      continue;
    }
    canvas->Camera = UICamera;
    canvas->object->SetActive(std::ranges::count(scenes, scene) > 0);
  }
}

// A size of 5 gives a height of 10.
void CanvasManager::SetUICameraOrtographicSize(float size) { UICamera->Height = size * 2; }
