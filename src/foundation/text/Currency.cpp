/*
 * Writes a whole number with the language's separator between groups of three digits.
 */
#include "foundation/text/Currency.h"

#include "engine/Text.h"

std::string CurrencyText(int coins) {
  const auto separator = Texts::Get("thousandsSeparator");
  std::string text = std::to_string(coins);
  int firstDigit = coins < 0 ? 1 : 0;
  // Goes from the right, so insertions don't shift the places still to come: 1250000 gets its
  // separators at 4, then at 1. The minus isn't a digit, so -250 stays as it is.
  for (int i = int(text.size()) - 3; i > firstDigit; i -= 3) text.insert(std::size_t(i), separator);
  return text;
}
