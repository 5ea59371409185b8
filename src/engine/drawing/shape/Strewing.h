// Chance that comes out the same for the same shape: which picture stands where, and how.
#pragma once
#include <span>

#include "engine/Time.h"
#include "engine/drawing/shape/Material.h"

class Strewing {
 public:
  explicit Strewing(std::span<const Vector2> outline);
  float Between(float from, float to) { return dice.Range(from, to); }
  template <class List> auto& AnyOf(const List& list) { return list[dice.Range(0, int(list.size()))]; }

  struct Thing {
    ::Sprite picture;
    float size, lean;
    Vector2 scale;  // its size, or mirrored
    float Width() const { return picture.Size().x * size; }
    float Height() const { return picture.Size().y * size; }
  };
  Thing Choose(const Strewn& from);  // another picture than last time, where there are several

 private:
  Dice dice;
  int last = 0;
};
