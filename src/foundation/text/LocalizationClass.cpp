/*
 * Builds the table line by line and answers from it. The first line given to AddLine names the
 * columns and each later one is matched to them by position, so the header must come first.
 * Language names go through MergeChineseVariants both when they are stored and when they are asked
 * for, which is what makes the two meet.
 */
#include "foundation/text/LocalizationClass.h"

#include <stdexcept>

#include "engine/Text.h"
#include "foundation/text/DeviceLanguage.h"
#include "foundation/text/Trimmed.h"

void LocalizationClass::AddLine(Line cells) {
  if (languages.empty()) {
    for (auto& name : cells) languages.push_back(MergeChineseVariants(DeviceLanguage::Parse(name)));
    return;
  }
  if (cells.empty()) return;
  auto& texts = rows[std::string(Trimmed(cells[0]))];
  // The header has no cell above the keys, so language i stands in cell i + 1: after {"English",
  // "French"}, the line {"yes", "Yes", "Oui"} puts "Oui" under French. Cells that are missing
  // leave no entry.
  for (std::size_t i = 0; i < languages.size() && i + 1 < cells.size(); ++i) texts[languages[i]] = cells[i + 1];
}

std::string LocalizationClass::Localize(const std::string& key) const { return Localize(key, Texts::Language()); }
std::string LocalizationClass::Localize(const std::string& key, std::string language) const {
  // The language asked for comes first, then English. A cell that is there but empty counts as
  // found.
  if (auto row = rows.find(key); row != rows.end())
    for (auto& column : {MergeChineseVariants(std::move(language)), std::string("English")})
      if (auto text = row->second.find(column); text != row->second.end()) return text->second;
  return Format("TEXT_NOT_FOUND ({0})", key);
}

std::vector<std::string> LocalizationClass::ValuesAll() const {
  std::vector<std::string> all;
  for (auto& [key, texts] : rows)
    for (auto& [language, text] : texts) all.push_back(text);
  return all;
}

void LocalizationClass::Combine(const LocalizationClass& other) {
  if (languages.empty()) languages = other.languages;
  // The row is replaced as a whole, so translations that only this table had for the key are gone.
  for (auto& [key, texts] : other.rows) rows[key] = texts;
}

LocalizationClass::LocalizationChangeSet LocalizationClass::Compare(const LocalizationClass& newer) const {
  LocalizationChangeSet changes;
  for (auto& [key, texts] : newer.rows) {
    auto before = rows.find(key);
    if (before == rows.end()) changes.AddedKeys.push_back(key);
    else if (before->second != texts) changes.ModifiedKeys.push_back(key);
  }
  for (auto& [key, texts] : rows)
    if (!newer.rows.contains(key)) changes.RemovedKeys.push_back(key);
  return changes;
}

std::string LocalizationClass::MergeChineseVariants(std::string language) {
  return language.starts_with("Chinese") ? "Chinese" : language;
}
