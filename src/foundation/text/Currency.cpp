#include "foundation/text/Currency.h"

std::string CurrencyText(int coins) {
  std::string text = std::to_string(coins);
  int firstDigit = coins < 0 ? 1 : 0;
  for (int i = int(text.size()) - 3; i > firstDigit; i -= 3) text.insert(std::size_t(i), ",");
  return text;
}
