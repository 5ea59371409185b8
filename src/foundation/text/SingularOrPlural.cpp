/*
 * Splits a text at its one separator and picks the half that suits an amount.
 */
#include "foundation/text/SingularOrPlural.h"

#include <algorithm>
#include <cmath>

#include "foundation/text/Trimmed.h"

SingularOrPlural::SingularOrPlural(std::string_view text) {
  // Both forms stay empty for "a/b/c" too, and TryApply then returns its default.
  if (std::count(text.begin(), text.end(), Separator) != 1) return;
  auto middle = text.find(Separator);
  Singular = Trimmed(text.substr(0, middle));
  Plural = Trimmed(text.substr(middle + 1));
}

const std::string& SingularOrPlural::Choose(double amount) const {
  return std::abs(amount - 1) < 1e-6 ? Singular : Plural;
}
