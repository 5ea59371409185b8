// How a camera puts the world on a screen of some size. Places on the screen count from its lower left corner.
#pragma once
#include "engine/Drawing.h"

struct Projection {
  Projection(const Camera& camera, Vector2 screen);
  Vector2 ToScreen(Vector2 world) const { return view.Center() + (world - position).Turned(-rotation) * scale; }
  Vector2 ToWorld(Vector2 place) const { return position + ((place - view.Center()) * (1 / scale)).Turned(rotation); }
  Area Seen() const;  // of the world

  Area view;  // the camera's part of the screen
  Vector2 position;
  float rotation, scale;  // pixels to a metre
};
