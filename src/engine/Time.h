// Game time and chance.
#pragma once
#include <cstdint>
#include <string_view>
#include <utility>

class Time {
 public:
  static float Delta();  // seconds of this frame or fixed step
  static double Now();   // seconds of game time since the start
  static double Real();  // seconds since the start, whatever the scale
  static int Frame();    // number of this frame
  static float Scale();
  static void SetScale(float scale);              // 0 stops game time; physics, routines and movements follow it
  static void SetFrameRate(int framesPerSecond);  // at most 60, and as many at first
};

// Chance that comes out the same on every machine: a seed gives the same numbers everywhere.
class Dice {
 public:
  explicit Dice(std::uint32_t seed = 1) : state(seed) {}
  std::uint32_t Next();
  int Range(int from, int below);
  float Range(float from, float to);
  // One draw for each place from the last down to the second.
  template <class List> void Shuffle(List& list) {
    for (int n = int(list.size()); n > 1; --n) std::swap(list[n - 1], list[Range(0, n)]);
  }

 private:
  std::uint64_t state;
};
std::uint32_t HashOf(std::string_view text);  // the same on every machine

class Random {  // the one source that play draws from; tests and scenarios seed it
 public:
  static int Range(int from, int below);
  static float Range(float from, float to);
  static bool Chance(float part) { return Range(0.0f, 1.0f) < part; }
  template <class List> static void Shuffle(List& list) { Source().Shuffle(list); }
  static void Seed(std::uint32_t seed);
  static Dice& Source();
};
