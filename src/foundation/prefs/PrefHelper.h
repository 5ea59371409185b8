// Lists of texts, kept under one stored key. An item is never empty and has no comma.
#pragma once

class PrefHelper {
 public:
  static std::vector<std::string> GetAllValues(std::string_view playerPrefsKey);
  static void SaveValuesToPlayerPrefs(const std::vector<std::string>& items, std::string_view playerPrefsKey);
  static void SaveValueToPlayerPrefs(std::string_view item, std::string_view playerPrefsKey);  // as one more
};
