#include "foundation/text/SingularOrPlural.h"

#include <algorithm>
#include <cmath>

static std::string Trimmed(std::string_view text) {
  constexpr const char* space = " \t\r\n";
  auto first = text.find_first_not_of(space);
  if (first == std::string_view::npos) return {};
  return std::string(text.substr(first, text.find_last_not_of(space) + 1 - first));
}

SingularOrPlural::SingularOrPlural(std::string_view text) {
  if (std::count(text.begin(), text.end(), Separator) != 1) return;
  auto middle = text.find(Separator);
  Singular = Trimmed(text.substr(0, middle));
  Plural = Trimmed(text.substr(middle + 1));
}

const std::string& SingularOrPlural::Choose(double amount) const {
  return std::abs(amount - 1) < 1e-6 ? Singular : Plural;
}
