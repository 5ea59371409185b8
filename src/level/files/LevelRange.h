// Levels from one to another, both included. Numbers begin at 1.
#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

class LevelRange {
 public:
  struct MaxLevelLessThanMinLevelException : std::out_of_range {
    MaxLevelLessThanMinLevelException(int minLevel, int maxLevel);
  };
  LevelRange(int minLevel, int maxLevel);  // fails unless 1 <= minLevel <= maxLevel
  // The one with the level in it, of ranges that have `bundleSize` levels each, after a first one up to `offset`.
  LevelRange(int level, int bundleSize, int offset);

  // "11_30" or "11-30", by default with whatever stands between the numbers.
  static LevelRange Parse(std::string_view text);
  static LevelRange Parse(std::string_view text, char delimiter);
  static std::vector<LevelRange> CreateFrom(std::vector<int> levels);  // neighbours together, in ascending order

  int MinLevel() const { return minLevel; }
  int MaxLevel() const { return maxLevel; }
  int Count() const { return maxLevel - minLevel + 1; }
  int operator[](int index) const;  // fails outside of it
  bool Contains(int level) const { return minLevel <= level && level <= maxLevel; }
  bool Intersects(const LevelRange& other) const { return minLevel <= other.maxLevel && other.minLevel <= maxLevel; }
  std::string ToString(char delimiter = '_') const;
  friend bool operator==(const LevelRange&, const LevelRange&) = default;

  class Iterator {
   public:
    explicit Iterator(int level) : level(level) {}
    int operator*() const { return level; }
    Iterator& operator++() { return ++level, *this; }
    friend bool operator==(Iterator, Iterator) = default;

   private:
    int level;
  };
  Iterator begin() const { return Iterator(minLevel); }
  Iterator end() const { return Iterator(maxLevel + 1); }

 private:
  int minLevel, maxLevel;
};
