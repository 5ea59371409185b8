/*
 * Keeps a number map in one stored text, as pairs that each end in '-'. Changing one entry reads
 * the whole map, alters it and writes it all back.
 */
#include "foundation/prefs/PlayerPrefsParser.h"

#include "engine/Log.h"
#include "engine/ReadNumber.h"
#include "engine/Storage.h"
#include "foundation/prefs/Split.h"

static int NumberOrZero(const std::string& text) { return ReadNumber<int>(text).value_or(0); }

OrderedMap<int, int> PlayerPrefsParser::GetAllValues(std::string_view playerPrefsKey) {
  OrderedMap<int, int> values;
  // The text "1,3-2,1-" gives {1: 3, 2: 1}. A part without a second number is skipped, an
  // unreadable number counts as 0, and of two parts with the same key the later one wins.
  for (auto& pair : Split(Storage::Get(playerPrefsKey, ""), '-'))
    if (auto numbers = Split(pair, ','); numbers.size() >= 2)
      values[NumberOrZero(numbers[0])] = NumberOrZero(numbers[1]);
  return values;
}

void PlayerPrefsParser::SaveValuesToPlayerPrefs(const OrderedMap<int, int>& values, std::string_view playerPrefsKey) {
  std::string text;
  for (auto& [key, value] : values) text += Format("{0},{1}-", key, value);
  Storage::Set(playerPrefsKey, text);
}

int PlayerPrefsParser::GetValueForALevel(std::string_view playerPrefsKey, int level) {
  // The map is a temporary copy, so asking for a missing level stores nothing.
  return GetAllValues(playerPrefsKey)[level];
}

void PlayerPrefsParser::SaveValues(std::string_view playerPrefsKey, int level, int value) {
  auto values = GetAllValues(playerPrefsKey);
  values[level] = value;
  SaveValuesToPlayerPrefs(values, playerPrefsKey);
}
