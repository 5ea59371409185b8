// Writes the symbols of all currencies into the log, as the system knows them: the table of prices has the same form.
#include <unicode/locid.h>
#include <unicode/ucurr.h>
#include <unicode/unistr.h>

#include "engine/Describe.h"
#include "engine/Log.h"

// With a length of -1 the text ends at its first zero.
static std::string ToText(const UChar* letters, int length = -1) {
  std::string text;
  return icu::UnicodeString(letters, length).toUTF8String(text);
}

class ProductMetadataExtensions {
 public:
  static void PrintAllCurrencies() {
    int count = 0;
    auto* regions = icu::Locale::getAvailableLocales(count);
    OrderedMap<std::string, std::string> symbols;
    for (int i = 0; i < count; ++i) {
      // A language without a country has no currency to ask for.
      if (!*regions[i].getCountry()) continue;
      // Three letters and the closing zero.
      UChar code[4]{};
      UErrorCode problem = U_ZERO_ERROR;
      ucurr_forLocale(regions[i].getName(), code, 4, &problem);
      // The first region that yields a symbol for a currency decides it; later ones are skipped.
      if (U_FAILURE(problem) || symbols.Has(ToText(code))) continue;
      int length = 0;
      // Asked in the region's own locale, which gives the symbol as written there. On failure
      // nothing is stored, so a later region can still supply it.
      auto* symbol = ucurr_getName(code, regions[i].getName(), UCURR_SYMBOL_NAME, nullptr, &length, &problem);
      if (U_SUCCESS(problem)) symbols[ToText(code)] = ToText(symbol, length);
    }
    Log::Info("{0}", ToJson(&symbols, TypeOf<OrderedMap<std::string, std::string>>::Get()));
  }
};
DESCRIBE(ProductMetadataExtensions, PrintAllCurrencies)
