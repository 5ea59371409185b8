/*
 * Keeps a list of texts in one stored text, each item followed by a comma; adding an item reads
 * the list and writes it anew, duplicates included.
 */
#include "foundation/prefs/PrefHelper.h"

#include "engine/Storage.h"
#include "foundation/prefs/Split.h"

std::vector<std::string> PrefHelper::GetAllValues(std::string_view playerPrefsKey) {
  return Split(Storage::Get(playerPrefsKey, ""), ',');
}

void PrefHelper::SaveValuesToPlayerPrefs(const std::vector<std::string>& items, std::string_view playerPrefsKey) {
  std::string text;
  // "a" and "b" become "a,b,"; the closing comma yields no further item on reading.
  for (auto& item : items) text += item + ",";
  Storage::Set(playerPrefsKey, text);
}

void PrefHelper::SaveValueToPlayerPrefs(std::string_view item, std::string_view playerPrefsKey) {
  auto items = GetAllValues(playerPrefsKey);
  items.emplace_back(item);
  SaveValuesToPlayerPrefs(items, playerPrefsKey);
}
