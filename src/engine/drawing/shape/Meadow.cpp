/*
 * Turns a run of outline points into a band of grass. The constructor measures the run and samples
 * it more closely, with a random depth for each scallop. Draw shifts these places outwards and
 * inwards into two lines, paints shadow, blades and light from them, and sets things on top. A run
 * too short for both tapered ends gets no places, and so no grass.
 */
#include "engine/drawing/shape/Meadow.h"

Meadow::Meadow(std::span<const OutlinePoint> outline, std::span<const Vector2> outward, Run run,
               const ShapeMaterial::Meadow& rules, Strewing& strewing)
    : rules(rules) {
  for (int i = 0; i < run.count; ++i) {
    // A run may pass the outline's last point: of 10 points, first 8 and count 4 are 8, 9, 0 and
    // 1.
    std::size_t point = (run.first + i) % outline.size();
    auto& [at, height] = outline[point];
    float distance = i ? ground.back().distance + Distance(ground.back().at, at) : 0;
    ground.push_back({at, outward[point], distance, height});
  }
  length = ground.back().distance;
  if (length >= 2 * rules.Taper) AddScallops(strewing);
}

Meadow::Place Meadow::PlaceAt(float distance) const {
  auto isBefore = [](const Place& place, float d) { return place.distance < d; };
  // The first and last points are left out of the search, so that there is a point on either side
  // to mix. This needs at least two points.
  auto next = std::lower_bound(ground.begin() + 1, ground.end() - 1, distance, isBefore);
  auto &a = *(next - 1), &b = *next;
  float part = (distance - a.distance) / std::max(b.distance - a.distance, 0.001f);
  Place place{Mix(a.at, b.at, part), Mix(a.outward, b.outward, part), distance, Mix(a.height, b.height, part)};
  place.outward = place.outward * (1 / std::max(place.outward.Length(), 0.001f));
  float fromEnd = std::max(std::min(distance, length - distance), 0.0f);
  // With a `Taper` of 34 a place 8.5 from the end has the root of 0.25, half the full thickness.
  place.thin = std::sqrt(std::min(fromEnd / rules.Taper, 1.0f));  // round, not pointed
  return place;
}

void Meadow::AddScallops(Strewing& strewing) {
  std::vector<float> widths;
  float sum = 0;
  // Widths are drawn until they cover the length, then all shrink alike so that a whole number
  // fits: 40, 30 and 50 on a length of 100 are scaled by 100 / 120. `ScallopWidth` must be above 0
  // for the sum to get there.
  while (sum < length) {
    widths.push_back(rules.ScallopWidth * strewing.Between(0.65f, 1.35f));
    sum += widths.back();
  }
  float from = 0;
  for (float width : widths) {
    constexpr int steps = 7;  // closest where the scallop bends most
    constexpr float halfTurn = 3.1415927f;
    width *= length / sum;
    float depth = rules.ScallopDepth * strewing.Between(0.7f, 1.2f);
    for (int k = 0; k < steps; ++k) {
      float angle = halfTurn * float(k) / steps;
      // The cosine puts the first step at about 0.05 of the width and the third at 0.39. The
      // scallop's end isn't added here, as the next one begins there.
      places.push_back(PlaceAt(from + width * (1 - std::cos(angle)) / 2));
      places.back().scallop = depth * std::sin(angle);
    }
    from += width;
  }
  places.push_back(PlaceAt(length));
}

// How far it is from `from` through the soil to its other side.
static float ThicknessAt(std::span<const Vector2> outline, Vector2 from, Vector2 inwards) {
  float nearest = INFINITY;
  for (std::size_t i = 0, last = outline.size() - 1; i < outline.size(); last = i++) {
    Vector2 a = outline[last] - from, along = outline[i] - outline[last];
    float across = Cross(inwards, along);
    if (std::abs(across) < 1e-6f) continue;
    // Where the ray from the place meets this side. Hits within a distance of 1 are the edge it
    // starts on; without any other the result stays infinite and sets no limit.
    float distance = Cross(a, along) / across, part = Cross(a, inwards) / across;
    if (part >= 0 && part <= 1 && distance > 1) nearest = std::min(nearest, distance);
  }
  return nearest;
}

void Meadow::Draw(MeshMaker& maker, std::span<const Vector2> outline, Vector2 up, Strewing& strewing) const {
  if (places.empty()) return;
  std::vector<OutlinePoint> top, foot;  // their heights say how thin the grass is there
  for (auto& place : places) {
    // Leaves a fifth of the soil bare: where it is 20 thick the grass reaches down 16 at most.
    float room = 0.8f * ThicknessAt(outline, place.at, place.outward * -1);
    float below = std::min((rules.Below + place.scallop) * place.height, room);
    float thin = place.thin * place.height;
    top.push_back({place.at + place.outward * (rules.Above * thin), thin});
    foot.push_back({place.at - place.outward * (below * place.thin), thin});
  }
  // Shifted lines cross themselves in tight bends, and the body must not, as it is to be filled.
  constexpr int longestLoop = 40;
  CutLoops(top, longestLoop);
  CutLoops(foot, longestLoop);
  Line body = Places(top);
  // Back along the foot without its first and last point: `thin` is 0 there, so they lie on those
  // of the top.
  for (std::size_t i = foot.size() - 1; i-- > 1;) body.push_back(foot[i].at);  // both share their ends

  constexpr float leastSlope = 60;
  auto slope = MeshMaker::Slope::Over(body, up, leastSlope);
  maker.Strip(foot, rules.Shadow, slope);
  maker.Plate(body, rules.Blades, slope);
  maker.Strip(top, rules.Light, slope);
  for (auto& things : rules.On)
    for (auto& place : PlacesFor(things, strewing)) {
      auto thing = strewing.Choose(things);
      maker.Picture(thing.picture, place.at + place.outward * (rules.Above * place.height), things.Foot,
                    place.outward.Angle() - 90 + thing.lean, thing.scale * place.height);
    }
}

std::vector<Meadow::Place> Meadow::PlacesFor(const Strewn& things, Strewing& strewing) const {
  std::vector<Place> chosen;
  if (things.Pictures.empty()) return chosen;
  float next = strewing.Between(0.3f, 1) * things.Apart;
  for (auto& place : places) {
    // Only where the grass has its full thickness, which keeps things off the tapered ends.
    if (place.distance < next || place.thin < 1) continue;
    chosen.push_back(place);
    next = place.distance + strewing.Between(things.Apart, things.Further);
  }
  return chosen;
}
