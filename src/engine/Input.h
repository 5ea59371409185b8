// Fingers and keys, for what isn't a button. Places are on the screen: 1080 wide, (0, 0) at the lower left.
#pragma once
#include "engine/Component.h"

class Pointer {  // the first finger, or the mouse
 public:
  static Vector2 Position();
  static bool IsDown();
  static bool WasPressed();  // in this frame
  static bool WasReleased();
  static bool IsOverInterface();         // something that takes touches lies under it
  static Ref<Object> At(Vector2 point);  // the topmost thing there that takes touches
  static bool WasBackPressed();          // the device's back key
  static void SetEnabled(bool on);       // one switch for all input, buttons too
  static bool IsEnabled();

  struct Touch {
    enum Phase { Began, Moved, Held, Ended } phase;
    int finger;
    Vector2 position, moved;
  };
  static std::vector<Touch> Touches();  // of all fingers, in this frame
};

class Screen {
 public:
  static Vector2 Size();                // 1080 wide and as high as the window's shape makes it
  static Area SafeArea();               // without notches and rounded corners
  static void SetSize(Vector2 pixels);  // of the window
};
