/*
 * Finds colours on the drawings of edges, and loads materials by name, keeping each for later
 * calls.
 */
#include "engine/drawing/shape/Material.h"

#include "engine/Describe.h"

DESCRIBE(EdgeBands, Picture, Outside)
DESCRIBE(Strewn, Pictures, Apart, Further, Smallest, Largest, Lean, Foot, Depth)
DESCRIBE(ShapeMaterial::Meadow, Blades, Light, Shadow, Above, Below, ScallopWidth, ScallopDepth, Taper, Steepest, On,
         Under)
DESCRIBE(ShapeMaterial, Ground, Clods, Within, Grass, Filling, Edge, Width)

static const char* const usual = "farm";
static constexpr float rim = 4;  // of the drawing, left out: smaller copies mix it with what lies beside

float EdgeBands::Inside() const { return std::max(Picture.Size().y - Outside - rim, 1.0f); }

Vector2 EdgeBands::At(float down, float depth) const {
  Vector2 size = Picture.Size();
  if (size.x <= 0 || size.y <= 0) return {};
  // With a picture 64 high and `Outside` 10, Inside is 50: a depth of 0 reads row 10, and 80 is
  // held at 50, row 60, just before the rim.
  Vector2 place{Mix(rim, size.x - rim, std::clamp(down, 0.0f, 1.0f)), std::clamp(depth, -Outside, Inside()) + Outside};
  return {place.x / size.x, place.y / size.y};
}

const EdgeBands& EdgeBands::Plain() {
  static const EdgeBands plain{::Sprite("terrain/plain"), 2};
  return plain;
}

static const Table<ShapeMaterial> files{"art/terrain/"};

const ShapeMaterial& ShapeMaterial::Get(const std::string& name) {
  // A map, because its entries stay in place while the call for the usual material adds another.
  static std::map<std::string, ShapeMaterial> materials;
  auto [at, isNew] = materials.try_emplace(name);
  auto& material = at->second;
  if (!isNew || name.empty()) return material;
  material = files[name];
  bool showsNothing = !material.Ground.Picture && !material.Filling && !material.Edge;
  // The usual one is never replaced by itself, which would be a call without end.
  if (showsNothing && name != usual) material = Get(usual);
  return material;
}
