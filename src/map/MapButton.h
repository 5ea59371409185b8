// What stands on the map and can be tapped, such as the button of a level. The map's camera brings the touches, so that
// a finger on it can also drag the map.
#pragma once
#include "engine/Tween.h"
#include "engine/View.h"

class MapButton : public Component {
 public:
  bool Has(Vector2 place) const;
  void SetPressed(bool isPressed);
  virtual void Tap() = 0;

  Ref<Object> companion;  // stands beside it; a tap on it is one on the button
  float Reach = 0.75f;    // metres from its middle in which a tap counts

 protected:
  static bool CanBeTapped();  // the map is at rest, and nothing lies over it
  // The last released level, and those that clouds begin to hide: nothing stands there that leads on.
  static bool IsAtEndOfRoad(int level);
  void ComeToRest(float size, bool isInvitingToTap);  // who invites breathes

  float scale = 1;  // at rest

 private:
  void Breathe();
  bool isInviting = false;
  Tween motion;
};
