// The bars above the map. They leave for the settings, and for popups that need the room.
#pragma once
#include "engine/Interface.h"
#include "engine/Tween.h"

class MapBarsMovement : public SceneSingleton<MapBarsMovement> {
 public:
  Ref<Object> mapBarsContainer;
  Ref<Object> hangingBar;  // below them over the map, at times
  float riseHeight = 500;  // pixels
  float movementTime = 0.3f;

  void MoveUpMapBars() { Move(riseHeight); }  // out of sight
  void MoveDownMapBars() { Move(0); }

 private:
  friend class AutoMapBarCloseAnimation;
  void Move(float height, float pause = 0);
  Tween movement;
};

// On a popup that needs their room: they leave while it shows, and stay away if another such popup follows.
class AutoMapBarCloseAnimation : public Component {
  void OnEnabled() override;
  void OnDisabled() override;
};
// On a popup that needs them where they are away: they come while it shows. Nothing uses it today.
class AutoMapBarOpenAnimation : public Component {
  void OnEnabled() override;
  void OnDisabled() override;
};
