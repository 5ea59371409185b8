#include "engine/Math.h"

#include "engine/Describe.h"
#include "engine/Object.h"

DESCRIBE(Vector2, x, y)
DESCRIBE(Area, min, max)
DESCRIBE(Color, r, g, b, a)
DESCRIBE(Curve::Key, time, value, in, out, inWeight, outWeight)
DESCRIBE(Curve, Keys)

Vector2 Vector2::Turned(float degrees) const {
  if (degrees == 0) return *this;
  float angle = degrees * 0.017453293f, c = std::cos(angle), s = std::sin(angle);
  return {x * c - y * s, x * s + y * c};
}
float Vector2::Angle() const { return std::atan2(y, x) * 57.29578f; }

// --- layers
static std::vector<std::string>& LayerNames() {
  static std::vector<std::string> names{"Default"};
  return names;
}
int Layers::Number(std::string_view name) {
  auto& names = LayerNames();
  auto at = std::find(names.begin(), names.end(), name);
  if (at == names.end()) at = names.insert(at, std::string(name));
  return int(at - names.begin());
}
std::string Layer::ToText() const { return LayerNames()[number]; }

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
    auto space = std::min(names.find(' '), names.size());
    if (space) layers.bits |= 1u << Number(names.substr(0, space));
    names.remove_prefix(std::min(space + 1, names.size()));
  }
  return layers;
}
std::string Layers::ToText() const {
  std::string text;
  for (int i = 0; i < int(LayerNames().size()); ++i)
    if (HasNumber(i)) text += (text.empty() ? "" : " ") + LayerNames()[i];
  return text;
}

Color Color::FromText(std::string_view hex) {
  bool isFine = hex.starts_with('#') && (hex.size() == 7 || hex.size() == 9) &&
                hex.substr(1).find_first_not_of("0123456789abcdefABCDEF") == hex.npos;
  if (!isFine) throw std::runtime_error("no colour: " + std::string(hex));
  auto part = [&](int i) { return float(std::stoi(std::string(hex.substr(1 + 2 * i, 2)), nullptr, 16)) / 255; };
  return {part(0), part(1), part(2), hex.size() == 9 ? part(3) : 1};
}

float Curve::At(float time) const {
  if (Keys.empty()) return 0;
  if (time <= Keys.front().time) return Keys.front().value;
  if (time >= Keys.back().time) return Keys.back().value;
  auto right = std::upper_bound(Keys.begin(), Keys.end(), time, [](float t, const Key& k) { return t < k.time; });
  auto left = right - 1;
  float length = right->time - left->time, t = (time - left->time) / length;
  // A cubic between the keys, in time as in value. Time is solved for the place on it.
  float x1 = left->outWeight, x2 = 1 - right->inWeight, u = t;
  for (int i = 0; i < 8 && (x1 != 1 / 3.0f || x2 != 1 - 1 / 3.0f); ++i) {
    float v = 1 - u, x = 3 * v * v * u * x1 + 3 * v * u * u * x2 + u * u * u;
    float slope = 3 * v * v * x1 + 6 * v * u * (x2 - x1) + 3 * u * u * (1 - x2);
    if (slope > 1e-6f) u = std::clamp(u - (x - t) / slope, 0.0f, 1.0f);
  }
  float v = 1 - u;
  float y1 = left->value + left->out * length * left->outWeight;
  float y2 = right->value - right->in * length * right->inWeight;
  return v * v * v * left->value + 3 * v * v * u * y1 + 3 * v * u * u * y2 + u * u * u * right->value;
}
