// What outlines look like, as data: content/art/terrain/farm.json and its neighbours. Lengths are pixels of a 1080 wide
// screen.
#pragma once
#include "engine/Content.h"

// A drawing that is bent along an edge: from left to right it shows the colours from the top of a shape to its foot,
// downwards what lies across the edge, from outside to deep within. The last row goes on for ever.
struct EdgeBands {
  ::Sprite Picture;
  float Outside = 0;  // the row that follows the edge itself

  float Inside() const;                       // how far the bands reach
  Vector2 At(float down, float depth) const;  // a place on the picture; `down` is 0 at the shape's top, 1 at its foot
  static const EdgeBands& Plain();            // white, to be tinted
};

// Pictures strewn over the soil or along the grass.
struct Strewn {
  std::vector<::Sprite> Pictures;
  float Apart = 100, Further = 200;  // from one to the next
  float Smallest = 1, Largest = 1;
  float Lean = 0;   // degrees to both sides, at most
  float Foot = 0;   // how much of the picture's height is below the surface it stands on
  float Depth = 0;  // in the soil, at least
};

struct ShapeMaterial {
  struct Meadow {
    EdgeBands Blades, Light, Shadow;  // the grass, its lit top, and what it throws on the soil
    float Above = 9, Below = 21;      // the edge that balls lie on
    float ScallopWidth = 44, ScallopDepth = 9;
    float Taper = 34;     // the length over which its ends become thin
    float Steepest = 65;  // degrees; steeper ground is bare
    std::vector<Strewn> On, Under;
  };
  EdgeBands Ground;
  std::vector<Color> Clods;  // large calm spots
  std::vector<Strewn> Within;
  Meadow Grass;

  ::Sprite Filling;  // or a picture laid all over the inside, in place of ground and grass
  ::Sprite Edge;     // laid end to end along the line, open or closed
  float Width = 0;   // of open shapes painted with Ground, such as roads

  // Read at its first use. The farm stands in for one that can't be read.
  static const ShapeMaterial& Get(const std::string& name);
};
