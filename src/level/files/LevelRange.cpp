/*
 * Builds ranges of levels from two ends, from a level and a bundle size, from text or from a list
 * of levels. The constructors hold the rule that both ends are at least 1 and in order; parsing
 * and CreateFrom go through the one with two ends, so they fail on the same input.
 */
#include "level/files/LevelRange.h"

#include "engine/Log.h"
#include "engine/ReadNumber.h"
#include "foundation/common/Numbers.h"

LevelRange::MaxLevelLessThanMinLevelException::MaxLevelLessThanMinLevelException(int minLevel, int maxLevel)
    : out_of_range(Format("maxLevel ({1}) cannot be less than minLevel ({0}).", minLevel, maxLevel)) {}

// Gives the level back, so that the check can stand in an initializer.
static int AtLeastOne(const char* name, int level) {
  if (level < 1) throw std::out_of_range(Format("{0} ({1}) cannot be less than 1.", name, level));
  return level;
}

LevelRange::LevelRange(int min, int max)
    : minLevel(AtLeastOne("minLevel", min)), maxLevel(AtLeastOne("maxLevel", max)) {
  if (max < min) throw MaxLevelLessThanMinLevelException(min, max);
}

// With size 20 and offset 10, level 7 stays in the first range, 1 to 10. For level 25, 15 past the
// offset is rounded up to 20, which makes 11 to 30.
LevelRange::LevelRange(int level, int bundleSize, int offset) : minLevel(1), maxLevel(offset) {
  if (AtLeastOne("level", level) <= offset) return;
  maxLevel = offset + ToNextMultipleOf(level - offset, bundleSize);
  minLevel = maxLevel - bundleSize + 1;
}

int LevelRange::operator[](int index) const {
  // For 11_30, index 0 is 11 and index 19 is 30; 20 fails.
  if (index < 0 || index >= Count())
    throw std::out_of_range(Format("Index ({0}) out of range [0, {1}]", index, maxLevel - minLevel));
  return minLevel + index;
}

std::string LevelRange::ToString(char delimiter) const {
  return std::to_string(minLevel) + delimiter + std::to_string(maxLevel);
}

static int LevelIn(std::string_view text) {
  if (auto level = ReadNumber<int>(text)) return *level;
  throw std::invalid_argument("\"" + std::string(text) + "\" is not a level");
}

LevelRange LevelRange::Parse(std::string_view text, char delimiter) {
  auto at = text.find(delimiter);
  if (at == text.npos) throw std::invalid_argument("The given input contains no instances of the specified delimiter.");
  // With '-' as delimiter a minus sign counts as a second one, so negative numbers fail here.
  if (text.find(delimiter, at + 1) != text.npos)
    throw std::invalid_argument("The given input contains multiple instances of the specified delimiter.");
  return {LevelIn(text.substr(0, at)), LevelIn(text.substr(at + 1))};
}
LevelRange LevelRange::Parse(std::string_view text) {
  auto at = text.find_first_not_of("0123456789");
  // The first character that isn't a digit is the delimiter. Text of digits alone, or none, falls
  // back to '_', which it doesn't contain, and so fails in the other Parse.
  return Parse(text, at == text.npos ? '_' : text[at]);
}

std::vector<LevelRange> LevelRange::CreateFrom(std::vector<int> levels) {
  std::sort(levels.begin(), levels.end());
  std::vector<LevelRange> ranges;
  for (std::size_t first = 0, i = 0; i < levels.size(); ++i) {
    // A range ends where the next level isn't one higher: 7, 1, 3, 2 is sorted and gives 1_3 and
    // 7_7.
    bool isLast = i + 1 == levels.size() || levels[i + 1] != levels[i] + 1;
    if (!isLast) continue;
    ranges.emplace_back(levels[first], levels[i]);
    first = i + 1;
  }
  return ranges;
}
