// Puts all that is drawn into one sorted stream and joins it into few calls.
#pragma once
#include <span>

#include "engine/Drawing.h"
#include "engine/drawing/Device.h"

struct SpriteData : AssetData {  // a sprite's place in the atlas
  int page = 0;
  Vector2 size;         // in pixels of a 1080 wide screen
  Area part;            // of the page, 0 to 1, y from the top
  Area borders;         // of a nine-slice, in the same pixels as size: min is left and bottom, max right and top
  int Texture() const;  // loads the page when it is first drawn
};

class Painter {
 public:
  explicit Painter(Device& device) : device(device) {}
  void Draw();  // all that the cameras of the world show

  // --- for Drawn::Draw. Places are those of the object that is drawn; its colour, groups and masks are taken care of.
  struct Corner {
    Vector2 at, onTexture;
    ::Color color;
  };
  void Mesh(int texture, std::span<const Corner> corners, std::span<const int> triangles, Blend blend = Blend::Normal);
  void Sprite(const SpriteData& sprite, Area at, ::Color color = White, Blend blend = Blend::Normal);
  void SetInWorld(bool isInWorld);  // from now on, for this thing, places are the world's
  float Pixel() const;              // how large one is here: 1 below a canvas, a hundredth elsewhere
  Device& device;
};
