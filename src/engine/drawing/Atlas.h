// The sprites, on pages that the build has made of content/art. A page is loaded when something on it is first drawn.
#pragma once
#include "engine/Math.h"
#include "engine/data/AssetData.h"

struct SpriteData : AssetData {  // a sprite's place in the atlas
  int page = -1;                 // none: plain white
  Vector2 size{100, 100};        // in pixels of a 1080 wide screen
  Area part{{}, {1, 1}};         // of the page, 0 to 1, y from the top
  Area kept{{}, {1, 1}};  // of the sprite, 0 to 1, y upwards: the rest is empty, and others may lie there on the page
  Area borders;           // of a nine-slice, in the same pixels as size: min is left and bottom, max right and top
  Vector2 OnPage(Vector2 place) const { return part.min + part.Size() * Vector2{place.x, 1 - place.y}; }  // of kept
  int Texture() const;  // loads the page when it is first drawn
};
