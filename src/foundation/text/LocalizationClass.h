// The texts of all languages in one table, as translators send them: a line for each text, a column for each language.
// The game itself reads one file a language, see Texts.
#pragma once
#include <map>
#include <string>
#include <vector>

class LocalizationClass {
 public:
  using Line = std::vector<std::string>;
  struct LocalizationChangeSet {
    std::vector<std::string> AddedKeys, RemovedKeys, ModifiedKeys;
  };

  void AddLine(Line cells);  // first the languages' names, then each text's key and translations
  std::string Localize(const std::string& key) const;                        // in the language that the game shows
  std::string Localize(const std::string& key, std::string language) const;  // in English if it has no column
  std::vector<std::string> ValuesAll() const;

  void Combine(const LocalizationClass& other);  // whose texts replace those of the same key
  LocalizationChangeSet Compare(const LocalizationClass& newer) const;
  friend bool operator==(const LocalizationClass& a, const LocalizationClass& b) { return a.rows == b.rows; }

  static std::string MergeChineseVariants(std::string language);  // both scripts share one translation

 private:
  std::vector<std::string> languages;
  std::map<std::string, std::map<std::string, std::string>> rows;  // texts by key and language
};
