/*
 * Turns the device's language into a region code once and keeps it. UserRegionCode looks in
 * memory, then in the storage, and only if that is blank does CodeOf translate the language. A
 * later change of language therefore has no effect.
 */
#include "online/backend/UserRegionService.h"

#include "engine/Storage.h"
#include "foundation/text/DeviceLanguage.h"
#include "foundation/text/Trimmed.h"

static constexpr Stored<std::string> storedRegion{"userRegionCode_v1"};

// "Croatian" becomes CROATIAN and then SERBOCROATIAN; "Hindi" isn't in the list and gives UNKNOWN.
std::string SimpleUserRegionService::CodeOf(std::string_view language) {
  static constexpr std::string_view codes[] = {
      "AFRIKAANS",  "ARABIC",   "BASQUE",  "BELARUSIAN",    "BULGARIAN",  "CATALAN",           "CHINESE",
      "CZECH",      "DANISH",   "DUTCH",   "ENGLISH",       "ESTONIAN",   "FAROESE",           "FINNISH",
      "FRENCH",     "GERMAN",   "GREEK",   "HEBREW",        "HUNGARIAN",  "ICELANDIC",         "INDONESIAN",
      "ITALIAN",    "JAPANESE", "KOREAN",  "LATVIAN",       "LITHUANIAN", "NORWEGIAN",         "POLISH",
      "PORTUGUESE", "ROMANIAN", "RUSSIAN", "SERBOCROATIAN", "SLOVAK",     "SLOVENIAN",         "SPANISH",
      "SWEDISH",    "THAI",     "TURKISH", "UKRAINIAN",     "VIETNAMESE", "CHINESESIMPLIFIED", "CHINESETRADITIONAL"};
  std::string code;
  // Without the cast a negative char, as in non-ASCII text, would be undefined behaviour in
  // toupper.
  for (char letter : language) code += char(std::toupper(static_cast<unsigned char>(letter)));
  if (code.starts_with("NORWEGIAN")) return "NORWEGIAN";  // systems tell its two written forms apart
  if (code == "CROATIAN" || code == "SERBIAN" || code == "BOSNIAN") return "SERBOCROATIAN";
  return std::ranges::find(codes, code) != std::end(codes) ? code : "UNKNOWN";
}

std::string SimpleUserRegionService::InitializeUserRegion() {
  // UNKNOWN isn't blank, so it is kept for good as well.
  if (IsBlank(storedRegion.Get())) storedRegion = CodeOf(DeviceLanguage::Instance->Name);
  return storedRegion;
}
std::string SimpleUserRegionService::UserRegionCode() {
  if (_userRegionCode.empty()) _userRegionCode = InitializeUserRegion();
  return _userRegionCode;
}
