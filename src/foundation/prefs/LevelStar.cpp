/*
 * Writes a level and its stars with an underscore between them and reads them back, so "12_3" is
 * level 12 with 3 stars.
 */
#include "foundation/prefs/LevelStar.h"

#include "foundation/prefs/ConvertPref.h"
#include "foundation/prefs/Split.h"

std::string LevelStar::ToText() const { return Format("{0}_{1}", level, stars); }

LevelStar LevelStar::FromText(std::string_view text) {
  auto numbers = Split(text, '_');
  if (numbers.size() != 2) throw std::runtime_error(Format("\"{0}\" is no level with its stars", text));
  return {NumberIn<int>(numbers[0]), NumberIn<int>(numbers[1])};
}
