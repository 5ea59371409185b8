/*
 * Describes the vector, area, colour and curve types by their members and holds their larger
 * calculations. Layer names get their numbers from one shared list, which is filled from the
 * settings at first use and grows when an unlisted name is asked for. Sets of layers are bits over
 * these numbers. A curve is worked out between the two keys around a time, with a search by halves
 * where their weights bend time.
 */
#include "engine/Math.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Object.h"

DESCRIBE(Vector2, x, y)
DESCRIBE(Area, min, max)
DESCRIBE(Color, r, g, b, a)
DESCRIBE(Curve::Key, time, value, in, out, inWeight, outWeight)
DESCRIBE(Curve, Keys)

Vector2 Vector2::Turned(float degrees) const {
  if (degrees == 0 || (x == 0 && y == 0)) return *this;  // most children lie where their parent does
  float angle = degrees * radiansPerDegree, c = std::cos(angle), s = std::sin(angle);
  // Turns from x towards y: (1, 0) by 90 degrees becomes about (0, 1).
  return {x * c - y * s, x * s + y * c};
}
float Vector2::Angle() const { return std::atan2(y, x) * degreesPerRadian; }

// --- layers
struct LayerList {
  std::vector<std::string> names{"Default"};  // in the order of their numbers
  std::size_t listed = 1;                     // in the settings; later ones were only asked for

  LayerList() {
    for (auto& name : Settings<std::vector<std::string>>("layers"))
      if (name != names[0]) names.push_back(name);
    listed = names.size();
  }
  // With three listed, 3 and above are missing. If the settings add nothing to the default, no
  // layer counts as missing.
  bool IsMissing(std::size_t number) const { return listed > 1 && number >= listed; }
};
static LayerList& AllLayers() {
  static LayerList all;
  return all;
}

// The number is the place in the list, so names may not be removed or reordered while numbers are
// in use. An unknown name is added, even when Has only asks for it. The limit fits the 32 bits of
// a set; beyond it the name falls back to layer 0.
int Layers::Number(std::string_view name) {
  constexpr std::size_t most = 32;
  auto& names = AllLayers().names;
  auto at = std::find(names.begin(), names.end(), name);
  if (at != names.end()) return int(at - names.begin());
  if (names.size() == most) {
    Log::Error("there is no room for a layer {0}", name);
    return 0;
  }
  names.emplace_back(name);
  return int(names.size()) - 1;
}
std::string Layer::ToText() const { return AllLayers().names[number]; }
bool Layer::IsMissing() const { return AllLayers().IsMissing(number); }

Layers::Layers(std::initializer_list<std::string_view> names) {
  for (auto name : names) bits |= 1u << Number(name);
}
Layers Layers::All() {
  Layers all;
  all.bits = ~0u;
  return all;
}
bool Layers::Has(std::string_view name) const { return HasNumber(Number(name)); }
Layers Layers::FromText(std::string_view names) {
  Layers layers;
  while (!names.empty()) {
    // Without a space this is the whole rest. A space at 0, from two in a row, names no layer and
    // is only skipped.
    auto space = std::min(names.find(' '), names.size());
    if (space) layers.bits |= 1u << Number(names.substr(0, space));
    names.remove_prefix(std::min(space + 1, names.size()));
  }
  return layers;
}
std::string Layers::ToText() const {
  std::string text;
  auto& names = AllLayers().names;
  for (int i = 0; i < int(names.size()); ++i)
    if (HasNumber(i)) text += (text.empty() ? "" : " ") + names[i];
  return text;
}
bool Layers::IsMissing() const {
  auto& all = AllLayers();
  for (std::size_t i = 0; i < all.names.size(); ++i)
    if (HasNumber(int(i)) && all.IsMissing(i)) return *this != All();
  return false;
}

Color Color::FromText(std::string_view hex) {
  bool isFine = hex.starts_with('#') && (hex.size() == 7 || hex.size() == 9) &&
                hex.substr(1).find_first_not_of("0123456789abcdefABCDEF") == hex.npos;
  if (!isFine) throw std::runtime_error("no colour: " + std::string(hex));
  // Two digits from 0 to 255: in "#ff8000" part(1) reads "80", which is 128 / 255, about 0.5. The
  // check above matters, since stoi alone would take signs and spaces.
  auto part = [&](int i) { return float(std::stoi(std::string(hex.substr(1 + 2 * i, 2)), nullptr, 16)) / 255; };
  return {part(0), part(1), part(2), hex.size() == 9 ? part(3) : 1};
}

// --- curves. Between two keys lies a cubic whose bends are given in time as in value, all as parts from 0 to 1.
static float Cubic(float bend1, float bend2, float part) {
  float left = 1 - part;
  // The ends are fixed at 0 and 1. Bends of 1/3 and 2/3 give back the part itself.
  return 3 * left * left * part * bend1 + 3 * left * part * part * bend2 + part * part * part;
}
static float PartAt(float time, float bend1, float bend2) {  // time only grows along the cubic
  float from = 0, to = 1;
  // Each round halves the range, so twenty leave about a millionth of it.
  constexpr int rounds = 20;
  for (int i = 0; i < rounds; ++i) {
    float middle = (from + to) / 2;
    (Cubic(bend1, bend2, middle) < time ? from : to) = middle;
  }
  return (from + to) / 2;
}

float Curve::At(float time) const {
  if (Keys.empty()) return 0;
  if (time <= Keys.front().time) return Keys.front().value;
  // Written with "not less" so that a time that is no number also ends here and not in the search.
  if (!(time < Keys.back().time)) return Keys.back().value;
  // The time now lies strictly between the first and last key, so both neighbours exist. The right
  // one is strictly later, so the length is never zero, even with several keys at one time.
  auto right = std::upper_bound(Keys.begin(), Keys.end(), time, [](float t, const Key& key) { return t < key.time; });
  auto left = right - 1;
  float length = right->time - left->time, part = (time - left->time) / length;
  constexpr float plain = 1 / 3.0f;  // with these weights time runs evenly
  if (left->outWeight != plain || right->inWeight != plain)
    part = PartAt(part, std::clamp(left->outWeight, 0.0f, 1.0f), 1 - std::clamp(right->inWeight, 0.0f, 1.0f));

  float rise = right->value - left->value;
  // Slopes become heights of the bends. From (0, 0) to (2, 4) with slopes 2 and plain weights they
  // are 4/3 and 8/3, and time 1 gives 0.5 + 1 + 0.5 = 2, a straight line.
  float before = left->out * length * left->outWeight, after = rise - right->in * length * right->inWeight;
  float rest = 1 - part;
  return left->value + 3 * rest * rest * part * before + 3 * rest * part * part * after + part * part * part * rise;
}
