/*
 * Keeps the texts of the current language beside the English ones, which are read on construction.
 * Find looks in the current table first, so a text without a translation shows in English.
 * SetLanguage has the new table read and the change counted before it raises LanguageChanged, so
 * handlers already get the new texts.
 */
#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/Text.h"
#include "engine/data/Folders.h"
#include "engine/text/Language.h"

static constexpr const char* standIn = "English";

// The try covers the whole function. A file that can't be parsed, or that has values other than
// strings, is logged and gives an empty table, so Find falls back on English.
static Language::Table ReadTable(const std::string& name) try {
  constexpr bool allowsExceptions = true, allowsComments = true;
  return nlohmann::json::parse(ReadContent("texts/" + name + ".json"), nullptr, allowsExceptions, allowsComments)
      .get<Language::Table>();
} catch (const std::exception& e) {
  Log::Error("Texts: {0}: {1}", name, e.what());
  return {};
}

Language::Language() : name(standIn), english(ReadTable(standIn)) {}

void Language::Read(const std::string& wanted) {
  name = wanted;
  // English needs no second copy, as Find reaches it through the other table.
  texts = wanted == standIn ? Table() : ReadTable(wanted);
  ++changes;
}
// The pointer leads into a table, so it must not be kept across a Read.
const std::string* Language::Find(std::string_view key) const {
  for (auto* table : {&texts, &english})
    if (auto at = table->find(key); at != table->end()) return &at->second;
  return nullptr;
}

std::string Texts::Get(std::string_view key) {
  auto* text = Language::Instance->Find(key);
  return text ? *text : Format("TEXT_NOT_FOUND ({0})", key);
}
bool Texts::Has(std::string_view key) { return Language::Instance->Find(key); }
std::string Texts::Language() { return Language::Instance->name; }

void Texts::SetLanguage(std::string name) {
  auto known = Languages();
  if (std::find(known.begin(), known.end(), name) == known.end()) {
    Log::Error("Localization ({0}) file not found; loading {1}", name, standIn);
    name = standIn;
  }
  // Checked after the fallback: an unknown name while English is on changes nothing and raises
  // nothing.
  if (name == Language()) return;
  Language::Instance->Read(name);
  LanguageChanged.Raise();
}

std::vector<std::string> Texts::Languages() {
  std::vector<std::string> names;
  for (auto& file : std::filesystem::directory_iterator(ContentFolder() / "texts"))
    if (file.path().extension() == ".json") names.push_back(file.path().stem());
  std::sort(names.begin(), names.end(), [](auto& a, auto& b) {
    // false sorts before true, so English comes first and the others follow by name.
    return std::pair(a != standIn, std::string_view(a)) < std::pair(b != standIn, std::string_view(b));
  });
  return names;
}

std::vector<std::string> Texts::Keys() {
  std::vector<std::string> keys;
  for (auto& [key, text] : Language::Instance->english) keys.push_back(key);
  return keys;
}

bool TextKey::IsMissing() const { return !key.empty() && !Texts::Has(key); }
