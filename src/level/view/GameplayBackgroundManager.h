// Makes a new background for every level, by chance: the land that the map shows there, clouds that drift by, and
// perhaps more before them. What is nearer follows the camera less.
#pragma once
#include "engine/Drawing.h"
#include "engine/OrderedMap.h"

struct BackgroundThing {
  ::Template Template;
  // Of the template's pictures:
  ::Sprite Sprite;
  Vector2 At;  // from where they are in it
  ::Color Color;
};

struct BackgroundLayers {
  // The land, clouds, and three layers that come every other time: on the crest, nearer, in the air.
  std::vector<BackgroundThing> BackgroundLayer0, BackgroundLayer1, BackgroundLayer2, BackgroundLayer3, BackgroundLayer4;
};

class GameplayBackgroundManager : public LastingSingleton<GameplayBackgroundManager> {
 public:
  OrderedMap<std::string, BackgroundLayers> Landscapes;  // by their names on the map

  // The first thing moves as far as the camera does, divided by this; each further one by so much more.
  float ParallaxStartAmount = 1, ParallaxLayerDifference = 0.02f;
  Vector2 ParallaxStartPosition;                                     // of the camera, when the background was made
  float MinScreenAreaX = 0, MaxScreenAreaX = 1;                      // where clouds begin, as a part of the screen
  float CloudMoveSpeed = 0.3f, CloudMoveSpeedRandomization = 0.15f;  // metres a second

  static inline Event<bool()> HasMapSnow;

  void SetReferences();  // makes it
  void ClearReferences(float delay);
  std::string ChooseLandscape();  // for the level that begins

  std::vector<Ref<Object>> BackgroundObjectsReferences;  // from back to front

 private:
  void OnEnabled() override;
  void OnLateUpdate() override;
  Ref<Object> Add(const std::vector<BackgroundThing>& layer, int order);
  Routine MoveCloud(Ref<Object> cloud);
  void Paint(Color color);

  Ref<Camera> gameCamera;
  std::vector<std::pair<Ref<Drawn>, Color>> ownColors;  // of all that is in it
  float ScreenRightOutside = 0, ScreenLeftOutside = 0;
  Dice dice;  // for what differs between landscapes: balls fall in the same way before each
};
