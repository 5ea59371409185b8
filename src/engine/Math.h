// Places, colours, layers and curves. One unit is a metre; angles are degrees, counter-clockwise.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

struct Vector2 {
  float x = 0, y = 0;
  float Length() const { return std::hypot(x, y); }
  Vector2 Turned(float degrees) const;
  float Angle() const;  // from the x axis, -180 to 180
  Vector2& operator+=(Vector2 o) { return *this = *this + o; }
  Vector2& operator-=(Vector2 o) { return *this = *this - o; }
  friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vector2 operator*(Vector2 a, float f) { return {a.x * f, a.y * f}; }
  friend Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
  friend bool operator==(Vector2, Vector2) = default;
};
inline float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
inline float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
inline float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }  // above zero: b turns to the left of a
inline constexpr float degreesPerRadian = 57.29578f, radiansPerDegree = 1 / degreesPerRadian;
template <class T> T Mix(T from, T to, float part) { return from + (to - from) * part; }

struct Area {  // a rectangle, its corner with the smallest coordinates first
  Vector2 min, max;
  Vector2 Center() const { return (min + max) * 0.5f; }
  Vector2 Size() const { return max - min; }
  bool Has(Vector2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
  bool Meets(const Area& o) const {
    return min.x <= o.max.x && o.min.x <= max.x && min.y <= o.max.y && o.min.y <= max.y;
  }
  Area With(Vector2 p) const {  // grown so that it has p
    return {{std::min(min.x, p.x), std::min(min.y, p.y)}, {std::max(max.x, p.x), std::max(max.y, p.y)}};
  }
  Area Within(const Area& o) const {  // the part that lies in the other; none: of size 0
    Vector2 from{std::max(min.x, o.min.x), std::max(min.y, o.min.y)};
    return {from, {std::max(from.x, std::min(max.x, o.max.x)), std::max(from.y, std::min(max.y, o.max.y))}};
  }
  template <class F> Area Mapped(F place) const {  // around the places that its corners have elsewhere
    Area around{place(min), place(min)};
    for (Vector2 corner : {Vector2{max.x, min.y}, max, Vector2{min.x, max.y}}) around = around.With(place(corner));
    return around;
  }
  friend bool operator==(Area, Area) = default;
};

// As data a colour is "#4FAE24", or "#4FAE2480" with its opacity.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  static Color FromText(std::string_view hex);
  Color Faded(float alpha) const { return {r, g, b, a * alpha}; }
  friend Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
  friend Color operator+(Color x, Color y) { return {x.r + y.r, x.g + y.g, x.b + y.b, x.a + y.a}; }
  friend Color operator-(Color x, Color y) { return {x.r - y.r, x.g - y.g, x.b - y.b, x.a - y.a}; }
  friend Color operator*(Color x, float f) { return {x.r * f, x.g * f, x.b * f, x.a * f}; }
  friend bool operator==(Color, Color) = default;
};
inline constexpr Color White{}, Black{0, 0, 0, 1}, Clear{1, 1, 1, 0};

// A set of named layers, at most 32 in all. As data "Ball LevelObj". content/settings.json lists the layers in the
// order of their numbers and says which don't meet.
class Layers {
 public:
  Layers() = default;
  Layers(std::initializer_list<std::string_view> names);
  static Layers All();
  static Layers FromText(std::string_view names);
  std::string ToText() const;
  bool IsMissing() const;  // one of them is not in the settings
  bool Has(std::string_view name) const;
  bool HasNumber(int layer) const { return bits >> layer & 1; }
  static int Number(std::string_view name);  // unknown names get the next free one
  friend bool operator==(Layers, Layers) = default;

 private:
  std::uint32_t bits = 0;
};

// Through keys, smooth, its ends held. `in` and `out` are slopes; weights pull the bend towards the key (a third is
// the plain curve).
class Curve {
 public:
  struct Key {
    float time = 0, value = 0, in = 0, out = 0;
    float inWeight = 1 / 3.0f, outWeight = 1 / 3.0f;
  };
  std::vector<Key> Keys;
  float At(float time) const;
  float Length() const { return Keys.empty() ? 0 : Keys.back().time; }
};
