/*
 * Turns the system's first preferred locale into an English language name, looks up names in ICU's
 * list, and sets the language of the texts. AskSystem changes only Name; the texts follow when
 * LoadLocalization is called, whose default argument reads Name at that moment.
 */
#include "foundation/text/DeviceLanguage.h"

#include <SDL_locale.h>
#include <SDL_stdinc.h>
#include <strings.h>
#include <unicode/locid.h>

#include "engine/Text.h"
#include "foundation/text/LocalizationClass.h"

DESCRIBE(DeviceLanguage, Name, AskSystem)

static std::string NameOfCode(const char* code) {  // "de" is "German"
  icu::UnicodeString name;
  icu::Locale(code).getDisplayLanguage(icu::Locale::getEnglish(), name);
  std::string text;
  return name.toUTF8String(text);
}

void DeviceLanguage::AskSystem() {
  // The caller owns the list and has to free it; if there is none, Name keeps its value.
  SDL_Locale* preferred = SDL_GetPreferredLocales();
  if (preferred && preferred->language) Name = NameOfCode(preferred->language);
  SDL_free(preferred);
}

std::string DeviceLanguage::Parse(std::string_view name) {
  std::string wanted(name);
  // ICU's list of languages doesn't tell these two apart, so they are compared before it.
  for (auto* variant : {"ChineseSimplified", "ChineseTraditional"})
    if (!strcasecmp(variant, wanted.c_str())) return variant;
  // The list ends with a null pointer.
  for (auto* code = icu::Locale::getISOLanguages(); *code; ++code)
    if (auto known = NameOfCode(*code); !strcasecmp(known.c_str(), wanted.c_str())) return known;
  throw std::invalid_argument("Failed to parse language: " + wanted);
}

void LoadLocalization(std::string language) {
  Texts::SetLanguage(LocalizationClass::MergeChineseVariants(std::move(language)));
}
