// Makes a new background for every level, by chance: a landscape, clouds that drift by, and perhaps more before them.
// What is nearer follows the camera less.
#pragma once
#include "engine/Drawing.h"

class GameplayBackgroundManager : public LastingSingleton<GameplayBackgroundManager> {
 public:
  // --- what there is of each layer: landscapes, clouds, and three that come every other time
  std::vector<Template> BackgroundLayer0, BackgroundLayer1, BackgroundLayer2, BackgroundLayer3, BackgroundLayer4;

  // The first thing moves as far as the camera does, divided by this; each further one by so much more.
  float ParallaxStartAmount = 1, ParallaxLayerDifference = 0.05f;
  Vector2 ParallaxStartPosition;                                     // of the camera, when the background was made
  float MinScreenAreaX = 0, MaxScreenAreaX = 1;                      // where clouds begin, as a part of the screen
  float CloudMoveSpeed = 0.3f, CloudMoveSpeedRandomization = 0.15f;  // metres a second

  void SetReferences();  // makes it
  void ClearReferences(float delay);

  std::vector<Ref<Object>> BackgroundObjectsReferences;  // from back to front

 private:
  void OnEnabled() override;
  void OnLateUpdate() override;
  Ref<Object> Add(const std::vector<Template>& layer, int order);
  Routine MoveCloud(Ref<Object> cloud);
  void Paint(Color color);

  Ref<Camera> gameCamera;
  std::vector<std::pair<Ref<Drawn>, Color>> ownColors;  // of all that is in it
  float ScreenRightOutside = 0, ScreenLeftOutside = 0;
};
