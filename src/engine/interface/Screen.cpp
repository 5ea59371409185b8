/*
 * Measures the screen in units that make it 1080 wide whatever the window's pixels: 720 by 1280
 * gives 1080 by 1920.
 */
#include <SDL.h>

#include "engine/interface/Fingers.h"
#include "engine/interface/Layout.h"
#include "engine/world/World.h"

static constexpr float width = 1080;

Vector2 Screen::Size() {
  Vector2 window = World::Now().fingers->window;
  return {width, width * window.y / window.x};
}
Area Screen::SafeArea() {
  Area part = World::Now().fingers->safePart;
  return {Size() * part.min, Size() * part.max};
}
void Screen::SetSize(Vector2 pixels) {
  // Size divides by the window's width, so an empty window keeps the last size.
  if (pixels.x <= 0 || pixels.y <= 0) return;
  World::Now().fingers->window = pixels;
  World::Now().layout->Resize();
}
void Screen::SetSafeArea(Area part) { World::Now().fingers->safePart = part; }
void Screen::Close() {
  SDL_Event quit{};
  quit.type = SDL_QUIT;
  SDL_PushEvent(&quit);
}
