/*
 * Builds terrain from a closed outline in layers: the ground plate, then clods, roots, things and
 * at last grass, each over the ones before. The plate and the search for grassy stretches use an
 * evenly resampled line, while the soil is tested against the points as they came in. Soil tries
 * random places and keeps those that are deep enough and free; roots and things share one list of
 * taken spots, clods have their own. One Strewing serves them all, so changing the order of calls
 * changes the look.
 */
#include "engine/drawing/shape/Terrain.h"

#include "engine/drawing/shape/Meadow.h"

namespace {

class Soil {
 public:
  Soil(MeshMaker& maker, const ShapeMaterial& material, std::span<const Vector2> outline, Vector2 up,
       Strewing& strewing)
      : maker(maker), material(material), outline(outline), up(up), strewing(strewing) {
    // Starting from the first point keeps the origin out of the bounds. The outline must not be
    // empty; BuildTerrain turns back below three points.
    bounds = {outline[0], outline[0]};
    for (Vector2 p : outline) bounds = bounds.With(p);
  }
  void AddClods();
  void AddRoots(const Meadow& meadow);
  void AddThings();

 private:
  struct Spot {
    Vector2 at;
    float radius;
  };
  Vector2 AnyPlace();
  int TriesFor(float spacing) const;
  bool IsDeep(Vector2 at, float depth) const { return IsInside(outline, at) && DistanceTo(outline, at) > depth; }
  static bool IsFree(const std::vector<Spot>& spots, Vector2 at, float radius);

  MeshMaker& maker;
  const ShapeMaterial& material;
  std::span<const Vector2> outline;
  Vector2 up;
  Strewing& strewing;
  Area bounds;
  std::vector<Spot> taken;  // by roots and things
};

Vector2 Soil::AnyPlace() {
  float x = strewing.Between(bounds.min.x, bounds.max.x);
  return {x, strewing.Between(bounds.min.y, bounds.max.y)};
}

// Enough to fill most of the room, but never a long search.
int Soil::TriesFor(float spacing) const {
  Vector2 size = bounds.Size();
  // About four tries for each square of `spacing`: 1500 by 600 pixels at a spacing of 150 make
  // 160.
  return int(std::min(4 * size.x * size.y / (spacing * spacing), 2000.0f));
}

bool Soil::IsFree(const std::vector<Spot>& spots, Vector2 at, float radius) {
  return std::none_of(spots.begin(), spots.end(),
                      [&](const Spot& other) { return Distance(other.at, at) < other.radius + radius; });
}

// Flat round spots, one tone apart from the rest.
void Soil::AddClods() {
  constexpr float fullTurn = 6.2831853f, border = 36, typical = 150;
  if (material.Clods.empty()) return;
  std::vector<Spot> clods;
  for (int tries = TriesFor(typical); tries > 0; --tries) {
    Vector2 at = AnyPlace(), size{strewing.Between(46, 120), 0};
    // These are half axes: an x of 100 gives a clod about 200 wide and 64 to 92 high.
    size.y = size.x * strewing.Between(0.32f, 0.46f);
    Vector2 side{size.x, 0};
    if (!IsFree(clods, at, size.x * 0.8f)) continue;
    // IsDeep looks at a single point, so the middle and both ends are tested. The middle needs its
    // half height on top of the border.
    if (!IsDeep(at, size.y + border) || !IsDeep(at + side, border) || !IsDeep(at - side, border)) continue;
    clods.push_back({at, size.x * 0.8f});

    constexpr int corners = 28;
    float wave = strewing.Between(0, fullTurn), ripple = strewing.Between(0, fullTurn);
    Line clod;
    for (int k = 0; k < corners; ++k) {
      float angle = fullTurn * float(k) / corners;
      // Whole waves per turn let the end meet the start. The radius stays below 1.16, so the
      // widest clod, at 120, passes its end by less than 20 pixels, well within the border.
      float radius = 1 + 0.1f * std::sin(2 * angle + wave) + 0.06f * std::sin(3 * angle + ripple);
      clod.push_back(at + Vector2{std::cos(angle), std::sin(angle)} * size * radius);
    }
    maker.Plate(clod, EdgeBands::Plain(), {}, strewing.AnyOf(material.Clods));
  }
}

// Vegetables hang from the grass, wherever the soil is deep and level enough.
void Soil::AddRoots(const Meadow& meadow) {
  constexpr float steepest = 32, followsSlope = 0.3f;
  for (auto& things : material.Grass.Under)
    for (auto& place : meadow.PlacesFor(things, strewing)) {
      auto thing = strewing.Choose(things);
      // `slope` is how far the ground leans away from `up`, in degrees. The root follows it by a
      // third at most: a slope of 20 turns it by 6, and `lean` comes on top.
      float slope = place.outward.Turned(-up.Angle()).Angle(), angle = up.Angle() - 90 + thing.lean;
      angle += slope * followsSlope;
      float length = thing.Height() * things.Foot;
      // `length` is the part below the ground, so the tip lies that far down along the turned
      // picture.
      Vector2 tip = place.at - Vector2{0, length}.Turned(angle), middle = (place.at + tip) * 0.5f;
      if (std::abs(slope) > steepest || !IsDeep(middle, length * 0.35f) || !IsDeep(tip, 30)) continue;
      if (!IsFree(taken, middle, length / 2)) continue;
      // AddThings tests against these spots too, so it has to run after the roots.
      taken.push_back({middle, length / 2});
      maker.Picture(thing.picture, place.at, things.Foot, angle, thing.scale);
    }
}

void Soil::AddThings() {
  for (auto& things : material.Within) {
    if (things.Pictures.empty()) continue;
    for (int tries = TriesFor(things.Further); tries > 0; --tries) {
      Vector2 at = AnyPlace();
      auto thing = strewing.Choose(things);
      // The room asked for varies, but the spot kept below doesn't depend on it. With Apart 100
      // and Further 300 a thing looks for 50 to 150 around itself, then takes 50 if it is no wider
      // than 100. That makes the gaps uneven.
      float room = strewing.Between(things.Apart, things.Further) / 2;
      if (!IsFree(taken, at, room) || !IsDeep(at, std::max(thing.Width() / 2, things.Depth))) continue;
      taken.push_back({at, std::max(thing.Width(), things.Apart) / 2});
      maker.Picture(thing.picture, at, 0.5f, up.Angle() - 90 + thing.lean, thing.scale);
    }
  }
}

}  // namespace

bool BuildTerrain(ShapeMesh& mesh, const ShapeMaterial& material, std::span<const OutlinePoint> outline, Vector2 up) {
  if (outline.size() < 3) return true;
  constexpr float step = 12, mostPoints = 1500;  // for smooth edges; very large shapes get coarser ones
  float around = 0;
  for (std::size_t i = 0; i < outline.size(); ++i)
    around += Distance(outline[i].at, outline[(i + 1) % outline.size()].at);
  // Up to 18000 pixels around, the step stays at 12; at 36000 it is 24.
  auto fine = Resample(outline, true, std::max(step, around / mostPoints));
  Line places = Places(outline), edge = Places(fine);
  Strewing strewing(places);
  MeshMaker maker(mesh);
  constexpr float leastSlope = 640, calm = 50, evenness = 24;
  // Ground lower than `leastSlope` shows only the upper part of the colours: at 320 high it ends
  // halfway down.
  bool isSimple = maker.Plate(edge, material.Ground, MeshMaker::Slope::Over(edge, up, leastSlope));

  Soil soil(maker, material, places, up, strewing);
  soil.AddClods();
  std::vector<Meadow> meadows;
  Line outward = Outward(edge, evenness);
  // Without blades there are no meadows, and so no roots either. A run of a single point has no
  // length to grow on.
  if (material.Grass.Blades.Picture)
    for (Run run : FindSurface(edge, up, material.Grass.Steepest, calm))
      if (run.count > 1) meadows.emplace_back(fine, outward, run, material.Grass, strewing);
  for (auto& meadow : meadows) soil.AddRoots(meadow);
  soil.AddThings();
  // Grass comes last so that it covers the places where the roots hang from it.
  for (auto& meadow : meadows) meadow.Draw(maker, places, up, strewing);
  return isSimple;
}
