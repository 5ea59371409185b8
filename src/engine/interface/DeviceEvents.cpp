/*
 * Turns the device's events into presses, moves, releases, keys and letters, with places on a
 * screen 1080 wide whose y points upwards. Take queues presses, moves and releases under a number
 * for each finger, and Deliver works them off in the next frame.
 */
#include <SDL.h>

#include "engine/drawing/Device.h"
#include "engine/interface/Fingers.h"

// The mouse's y counts downwards from the top. In a window of 540 by 960, a mouse at (270, 240)
// gives (540, 1440).
static Vector2 OnScreen(int x, int y) {
  Vector2 screen = Screen::Size(), pixels = Device::Now() ? Device::Now()->Size() : screen;
  return {screen.x * float(x) / pixels.x, screen.y * (1 - float(y) / pixels.y)};
}
static Vector2 OnScreen(const SDL_TouchFingerEvent& touch) { return Screen::Size() * Vector2{touch.x, 1 - touch.y}; }
// A fingerId can be 0, which is the mouse's number here.
static int NumberOf(const SDL_TouchFingerEvent& touch) { return int(touch.fingerId) + 1; }

static constexpr float notch = 200;  // pixels that the wheel scrolls by

void Fingers::Take(const SDL_Event& e) {
  // The event is a union: both flags are worked out before its type is known, and mean something
  // only in the cases that use them.
  bool isMouse = e.type == SDL_MOUSEMOTION ? e.motion.which != SDL_TOUCH_MOUSEID : e.button.which != SDL_TOUCH_MOUSEID;
  bool isFinger = e.tfinger.touchId != SDL_MOUSE_TOUCHID;  // each can also come as an echo of the other
  switch (e.type) {
    case SDL_MOUSEBUTTONDOWN:
      if (isMouse && e.button.button == SDL_BUTTON_LEFT) Press(0, OnScreen(e.button.x, e.button.y));
      break;
    case SDL_MOUSEMOTION:
      if (isMouse) Move(0, OnScreen(e.motion.x, e.motion.y));
      break;
    case SDL_MOUSEBUTTONUP:
      if (isMouse && e.button.button == SDL_BUTTON_LEFT) Release(0, OnScreen(e.button.x, e.button.y));
      break;
    case SDL_MOUSEWHEEL:
      TurnWheel(notch * e.wheel.preciseY);
      break;
    case SDL_FINGERDOWN:
      if (isFinger) Press(NumberOf(e.tfinger), OnScreen(e.tfinger));
      break;
    case SDL_FINGERMOTION:
      if (isFinger) Move(NumberOf(e.tfinger), OnScreen(e.tfinger));
      break;
    case SDL_FINGERUP:
      if (isFinger) Release(NumberOf(e.tfinger), OnScreen(e.tfinger));
      break;
    case SDL_TEXTINPUT:
      Write(e.text.text);
      break;
    case SDL_KEYDOWN:
      if (e.key.keysym.sym == SDLK_BACKSPACE) Press(Key::Erase);
      else if (e.key.keysym.sym == SDLK_RETURN || e.key.keysym.sym == SDLK_KP_ENTER) Press(Key::Enter);
      else if ((e.key.keysym.sym == SDLK_AC_BACK || e.key.keysym.sym == SDLK_ESCAPE) && !e.key.repeat) Press(Key::Back);
      break;
    case SDL_APP_WILLENTERBACKGROUND:  // where fingers are lifted unseen
      // This acts at once instead of queueing, and what was held gets no click.
      LetGoOfAll();
      break;
  }
}
