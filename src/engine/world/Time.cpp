/*
 * Reads and sets the clock figures of the current world, and supplies its random numbers and the
 * hash of texts.
 */
#include "engine/Time.h"

#include "engine/world/World.h"

float Time::Delta() { return World::Now().delta; }
double Time::Now() { return World::Now().time; }
double Time::Real() { return World::Now().real; }
int Time::Frame() { return World::Now().frame; }
float Time::Scale() { return World::Now().scale; }
void Time::SetScale(float scale) { World::Now().scale = std::max(0.0f, scale); }
void Time::SetFrameRate(int framesPerSecond) { World::Now().frameRate = std::clamp(framesPerSecond, 1, 60); }

std::uint32_t Dice::Next() {  // SplitMix64, of which the upper half is taken
  std::uint64_t z = state += 0x9e3779b97f4a7c15;
  z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
  z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
  return std::uint32_t((z ^ (z >> 31)) >> 32);
}
int Dice::Range(int from, int below) {
  if (below <= from) return from;
  // The draw is scaled by the width and the upper half kept: from 1, below 7, a draw of 2^31 gives
  // 1 + 3 = 4. The width is taken in 64 bits, as it may exceed an int.
  return int(from + std::int64_t(std::uint64_t(Next()) * std::uint64_t(std::int64_t(below) - from) >> 32));
}
// A float holds 24 bits exactly, so the fraction stays below 1.
float Dice::Range(float from, float to) { return from + (to - from) * (float(Next() >> 8) / float(1 << 24)); }

std::uint32_t HashOf(std::string_view text) {  // FNV-1a
  std::uint32_t hash = 2166136261u;
  for (unsigned char c : text) hash = (hash ^ c) * 16777619u;
  return hash;
}

int Random::Range(int from, int below) { return Source().Range(from, below); }
float Random::Range(float from, float to) { return Source().Range(from, to); }
void Random::Seed(std::uint32_t seed) { Source() = Dice(seed); }
Dice& Random::Source() { return World::Now().dice; }
