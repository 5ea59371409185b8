#include "foundation/text/DeviceLanguage.h"

#include <SDL_locale.h>
#include <SDL_stdinc.h>
#include <unicode/locid.h>

#include "engine/Text.h"

DESCRIBE(DeviceLanguage, Name, AskSystem)

void DeviceLanguage::AskSystem() {
  SDL_Locale* preferred = SDL_GetPreferredLocales();
  if (preferred && preferred->language) {
    icu::UnicodeString name;
    icu::Locale(preferred->language).getDisplayLanguage(icu::Locale::getEnglish(), name);
    Name.clear();
    name.toUTF8String(Name);
  }
  SDL_free(preferred);
}

void LoadLocalization(std::string language) {
  if (language.starts_with("Chinese")) language = "Chinese";  // one translation for both scripts
  Texts::SetLanguage(std::move(language));
}
