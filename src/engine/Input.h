// Fingers and keys, for what isn't a button. Places are on the screen: 1080 wide, (0, 0) at the lower left.
#pragma once
#include "engine/Component.h"

class Pointer {  // the first finger, or the mouse
 public:
  static Vector2 Position();
  static bool IsDown();
  static bool WasPressed();  // in this frame
  static bool WasReleased();
  // Something that takes touches lies under it, or did when the finger came down: not a touch for the world.
  static bool IsOverInterface();
  static Ref<Object> At(Vector2 point);  // the topmost thing there that takes touches
  static bool WasBackPressed();          // the device's back key
  // What the player has just tapped has given way to something else, or asks something else now. A second tap on the
  // same spot was meant for what had been there, and does nothing for a moment; anywhere else taps count at once.
  // Windows do this by themselves.
  static void TapIsAnswered();
  // One switch for all input, buttons too. Switching it off lets go of whatever is pressed, without a click.
  static void SetEnabled(bool on);
  static bool IsEnabled();

  struct Touch {
    enum Phase { Began, Moved, Held, Ended } phase;
    int finger;
    Vector2 position, moved;
  };
  static std::vector<Touch> Touches();  // of all fingers, in this frame; each has one phase a frame
};

class Screen {
 public:
  static Vector2 Size();                // 1080 wide and as high as the window's shape makes it
  static Area SafeArea();               // without notches and rounded corners
  static void SetSize(Vector2 pixels);  // of the window
  static void SetSafeArea(Area part);   // of the window, from 0 to 1
  static void Close();                  // ends the game, as closing its window does
};
