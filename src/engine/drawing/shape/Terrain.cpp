#include "engine/drawing/shape/Terrain.h"

#include "engine/Time.h"

namespace {

constexpr float fullTurn = 6.2831853f;

float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }

// How far it is from `from` through the soil to its other side.
float ThicknessAt(std::span<const Vector2> outline, Vector2 from, Vector2 inwards) {
  float nearest = INFINITY;
  for (std::size_t i = 0, last = outline.size() - 1; i < outline.size(); last = i++) {
    Vector2 a = outline[last] - from, along = outline[i] - outline[last];
    float across = inwards.x * along.y - inwards.y * along.x;
    if (std::abs(across) < 1e-6f) continue;
    float distance = (a.x * along.y - a.y * along.x) / across, part = (a.x * inwards.y - a.y * inwards.x) / across;
    if (part >= 0 && part <= 1 && distance > 1) nearest = std::min(nearest, distance);
  }
  return nearest;
}

class Terrain {
 public:
  Terrain(ShapeMesh& mesh, const ShapeMaterial& material, std::span<const OutlinePoint> points, Vector2 up)
      : maker(mesh), material(material), up(up), points(points), outline(Places(points)) {
    dice = Dice(HashOf({reinterpret_cast<const char*>(outline.data()), outline.size() * sizeof(Vector2)}));
    for (Vector2 p : outline) {
      bounds.min = {std::min(bounds.min.x, p.x), std::min(bounds.min.y, p.y)};
      bounds.max = {std::max(bounds.max.x, p.x), std::max(bounds.max.y, p.y)};
    }
  }

  bool Build() {
    constexpr float step = 12, screenHeight = 1920;
    auto fine = Resample(points, true, step);
    Line edge = Places(fine);
    bool isSimple = maker.Plate(edge, material.Ground, MeshMaker::Slope::Over(edge, up, screenHeight / 3));
    StrewClods();
    if (material.Grass.Blades.Picture)
      for (Run run : FindSurface(edge, up, material.Grass.Steepest, 50)) AddMeadow(fine, edge, run);
    for (auto& meadow : meadows) PlantUnder(meadow);
    for (auto& things : material.Within) Strew(things);
    for (auto& meadow : meadows) Grow(meadow);
    return isSimple;
  }

 private:
  struct Blade {  // a place along a meadow
    Vector2 at, outward;
    float distance, height, thin, scallop;
  };
  struct Meadow {
    std::vector<Blade> blades;
    float length;
  };
  struct Taken {
    Vector2 at;
    float radius;
  };

  Vector2 AnyPlace() { return {dice.Range(bounds.min.x, bounds.max.x), dice.Range(bounds.min.y, bounds.max.y)}; }
  bool IsFree(const std::vector<Taken>& all, Vector2 at, float radius) const {
    return std::none_of(all.begin(), all.end(),
                        [&](auto& other) { return Distance(other.at, at) < other.radius + radius; });
  }
  bool IsDeep(Vector2 at, float depth) const { return IsInside(outline, at) && DistanceTo(outline, at) > depth; }
  int Tries(float spacing) const {
    Vector2 size = bounds.Size();
    return std::min(int(4 * size.x * size.y / (spacing * spacing)), 2000);
  }

  void StrewClods() {
    if (material.Clods.empty()) return;
    std::vector<Taken> clods;
    for (int i = Tries(150); i > 0; --i) {
      Vector2 at = AnyPlace(), size{dice.Range(46.0f, 120.0f), 0};
      size.y = size.x * dice.Range(0.32f, 0.46f);
      if (!IsFree(clods, at, size.x * 0.8f) || !IsDeep(at, size.y + 34)) continue;
      if (!IsDeep(at + Vector2{size.x, 0}, 40) || !IsDeep(at - Vector2{size.x, 0}, 40)) continue;
      clods.push_back({at, size.x * 0.8f});
      constexpr int corners = 20;
      float wave = dice.Range(0.0f, fullTurn), ripple = dice.Range(0.0f, fullTurn);
      Line clod;
      for (int k = 0; k < corners; ++k) {
        float angle = fullTurn * float(k) / corners;
        float radius = 1 + 0.1f * std::sin(2 * angle + wave) + 0.06f * std::sin(3 * angle + ripple);
        clod.push_back(at + Vector2{std::cos(angle), std::sin(angle)} * size * radius);
      }
      maker.Plate(clod, EdgeBands::Plain(), {}, material.Clods[dice.Range(0, int(material.Clods.size()))]);
    }
  }

  void Strew(const Strewn& things) {
    if (things.Pictures.empty()) return;
    auto& rules = things;
    for (int i = Tries(rules.Further); i > 0; --i) {
      Vector2 at = AnyPlace();
      float size = dice.Range(rules.Smallest, rules.Largest), lean = dice.Range(-rules.Lean, rules.Lean);
      auto& picture = Pick(things);
      float radius = picture.Size().x * size / 2, room = dice.Range(rules.Apart, rules.Further) / 2;
      if (!IsDeep(at, std::max(radius, rules.Depth)) || !IsFree(taken, at, room)) continue;
      taken.push_back({at, std::max(radius, rules.Apart / 2)});
      maker.Picture(picture, at, 0.5f, lean + up.Angle() - 90, {Flipped(size), size});
    }
  }

  const Sprite& Pick(const Strewn& things) {  // another one than last time, if there is
    int count = int(things.Pictures.size());
    picked = (picked + dice.Range(1, std::max(count, 2))) % count;
    return things.Pictures[picked];
  }
  float Flipped(float size) { return dice.Range(0, 2) ? size : -size; }

  void AddMeadow(std::span<const OutlinePoint> fine, const Line& edge, Run run) {
    if (outward.empty()) outward = Outward(edge, 24);
    auto& rules = material.Grass;
    int count = int(edge.size());
    std::vector<float> distances{0};
    for (int i = 1; i < run.count; ++i)
      distances.push_back(distances.back() +
                          Distance(edge[(run.first + i) % count], edge[(run.first + i - 1) % count]));
    Meadow meadow{{}, distances.back()};
    if (meadow.length < 2 * rules.Taper) return;

    int i = 0;
    auto add = [&](float distance, float scallop) {
      while (i + 2 < run.count && distances[i + 1] < distance) ++i;
      float part = (distance - distances[i]) / std::max(distances[i + 1] - distances[i], 1e-3f);
      int a = (run.first + i) % count, b = (a + 1) % count;
      Vector2 out = Mix(outward[a], outward[b], part);
      out = out * (1 / std::max(out.Length(), 1e-3f));
      float fromEnd = std::max(0.0f, std::min(distance, meadow.length - distance));
      float thin = std::sqrt(std::min(fromEnd / rules.Taper, 1.0f));
      float height = Mix(fine[a].height, fine[b].height, part);
      meadow.blades.push_back({Mix(edge[a], edge[b], part), out, distance, height, thin, scallop});
    };
    std::vector<float> widths;
    float sum = 0;
    while (sum < meadow.length) {
      widths.push_back(rules.ScallopWidth * dice.Range(0.65f, 1.35f));
      sum += widths.back();
    }
    float from = 0;
    for (float width : widths) {
      constexpr int steps = 7;  // closest where the scallop bends most
      width *= meadow.length / sum;
      float depth = rules.ScallopDepth * dice.Range(0.7f, 1.2f);
      for (int k = 0; k < steps; ++k) {
        float angle = fullTurn / 2 * float(k) / steps;
        add(from + width * (1 - std::cos(angle)) / 2, depth * std::sin(angle));
      }
      from += width;
    }
    add(meadow.length, 0);
    meadows.push_back(std::move(meadow));
  }

  void PlantUnder(const Meadow& meadow) {
    ForAlong(material.Grass.Under, meadow, [&](const Strewn& things, const Blade& blade) {
      auto& picture = Pick(things);
      auto& rules = things;
      float size = dice.Range(rules.Smallest, rules.Largest);
      float lean = dice.Range(-rules.Lean, rules.Lean) + (blade.outward.Angle() - up.Angle()) * 0.3f;
      float angle = up.Angle() - 90 + lean, length = picture.Size().y * size * rules.Foot;
      Vector2 middle = blade.at - Vector2{0, length / 2}.Turned(angle);
      if (Dot(blade.outward, up) < 0.85f || !IsDeep(middle, length * 0.35f) || !IsDeep(middle * 2 - blade.at, 30))
        return;
      if (!IsFree(taken, middle, length / 2)) return;
      taken.push_back({middle, length / 2});
      maker.Picture(picture, blade.at, rules.Foot, angle, {Flipped(size), size});
    });
  }

  void Grow(const Meadow& meadow) {
    auto& rules = material.Grass;
    std::vector<OutlinePoint> top, bottom;  // their heights say how thin the grass is there
    for (auto& blade : meadow.blades) {
      float room = 0.8f * ThicknessAt(outline, blade.at, blade.outward * -1);
      float below = std::min((rules.Below + blade.scallop) * blade.height, room);
      float thin = blade.thin * blade.height;
      top.push_back({blade.at + blade.outward * (rules.Above * thin), thin});
      bottom.push_back({blade.at - blade.outward * (below * blade.thin), thin});
    }
    constexpr int longestLoop = 40;
    CutLoops(top, longestLoop);
    CutLoops(bottom, longestLoop);
    Line body = Places(top);
    for (std::size_t i = bottom.size() - 1; i-- > 1;) body.push_back(bottom[i].at);
    auto slope = MeshMaker::Slope::Over(body, up, 60);
    maker.Strip(bottom, rules.Shadow, slope);
    maker.Plate(body, rules.Blades, slope);
    maker.Strip(top, rules.Light, slope);
    ForAlong(material.Grass.On, meadow, [&](const Strewn& things, const Blade& blade) {
      float size = dice.Range(things.Smallest, things.Largest) * blade.height;
      float lean = dice.Range(-things.Lean, things.Lean);
      Vector2 foot = blade.at + blade.outward * (rules.Above * blade.height);
      maker.Picture(Pick(things), foot, things.Foot, blade.outward.Angle() - 90 + lean, {Flipped(size), size});
    });
  }

  template <class Place> void ForAlong(const std::vector<Strewn>& all, const Meadow& meadow, Place place) {
    for (auto& things : all) {
      if (things.Pictures.empty()) continue;
      float next = dice.Range(0.3f, 1.0f) * things.Apart;
      for (auto& blade : meadow.blades) {
        if (blade.distance < next || blade.thin < 1) continue;
        place(things, blade);
        next = blade.distance + dice.Range(things.Apart, things.Further);
      }
    }
  }

  MeshMaker maker;
  const ShapeMaterial& material;
  Vector2 up;
  std::span<const OutlinePoint> points;
  Line outline, outward;
  Area bounds{{INFINITY, INFINITY}, {-INFINITY, -INFINITY}};
  Dice dice;
  std::vector<Meadow> meadows;
  std::vector<Taken> taken;
  int picked = 0;
};

}  // namespace

bool BuildTerrain(ShapeMesh& mesh, const ShapeMaterial& material, std::span<const OutlinePoint> outline, Vector2 up) {
  return Terrain(mesh, material, outline, up).Build();
}
