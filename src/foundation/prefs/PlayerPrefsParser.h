// Maps from number to number, kept under one stored key as a text like "1,3-2,1-". There are no negative numbers.
#pragma once
#include "engine/OrderedMap.h"

class PlayerPrefsParser {
 public:
  static OrderedMap<int, int> GetAllValues(std::string_view playerPrefsKey);
  static void SaveValuesToPlayerPrefs(const OrderedMap<int, int>& values, std::string_view playerPrefsKey);

  static int GetValueForALevel(std::string_view playerPrefsKey, int level);  // 0 if there is none
  static void SaveValues(std::string_view playerPrefsKey, int level, int value);
};
