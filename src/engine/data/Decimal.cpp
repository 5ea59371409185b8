/*
 * Exact amounts, kept as a 64-bit count of millionths. Each operation works in 128 bits, rounds
 * half to even where digits are lost, and goes through Fitting, which throws rather than wrap
 * around. Reading a text refuses digits that would be lost, while writing one rounds to the digits
 * asked for.
 */
#include "engine/Decimal.h"

#include <cmath>
#include <limits>
#include <stdexcept>

using Wide = __int128;
static constexpr std::int64_t one = 1'000'000;
static constexpr int allDigits = 6;

static std::int64_t Fitting(Wide millionths) {
  if (millionths > std::numeric_limits<std::int64_t>::max() || millionths < std::numeric_limits<std::int64_t>::min())
    throw std::overflow_error("an amount is too large");
  return std::int64_t(millionths);
}

// 5 / 2 gives 2 and 7 / 2 gives 4. The step away from zero takes its sign from a, because whole
// may already be 0. b must not be 0.
static Wide RoundedQuotient(Wide a, Wide b) {  // half to even
  if (b < 0) a = -a, b = -b;
  Wide whole = a / b, rest = a % b, twice = rest < 0 ? -2 * rest : 2 * rest;
  bool isAway = twice > b || (twice == b && whole % 2 != 0);
  return isAway ? whole + (a < 0 ? -1 : 1) : whole;
}

Decimal::Decimal(double value) {
  double scaled = std::nearbyint(value * one);
  // Written as a negation so that NaN, which fails every comparison, throws too. The limit is a
  // little below the largest 64-bit number, so the cast fits.
  if (!(std::abs(scaled) < 9.2e18)) throw std::overflow_error("this is no amount");
  millionths = std::int64_t(scaled);
}

Decimal operator+(Decimal a, Decimal b) {
  a.millionths = Fitting(Wide(a.millionths) + b.millionths);
  return a;
}
Decimal operator-(Decimal a, Decimal b) {
  a.millionths = Fitting(Wide(a.millionths) - b.millionths);
  return a;
}
Decimal operator*(Decimal a, Decimal b) {
  // The product holds the factor of a million twice, so one is divided out: 1.5 * 2 is 1,500,000 *
  // 2,000,000 / 1,000,000 = 3,000,000.
  a.millionths = Fitting(RoundedQuotient(Wide(a.millionths) * b.millionths, one));
  return a;
}
Decimal operator/(Decimal a, Decimal b) {
  if (!b.millionths) throw std::domain_error("an amount is divided by nothing");
  // Scaled up before dividing to keep the digits: 1 / 3 becomes 333,333 millionths.
  a.millionths = Fitting(RoundedQuotient(Wide(a.millionths) * one, b.millionths));
  return a;
}

Decimal Decimal::FromText(std::string_view text) {
  bool isNegative = text.starts_with('-');
  if (isNegative) text.remove_prefix(1);
  Wide millionths = 0;
  int digits = 0, behindPoint = -1;  // -1: no point yet
  for (char letter : text) {
    // A point counts once and only after a digit; any other falls through to the throw below, as
    // in ".5" or "1.2.3".
    if (letter == '.' && behindPoint < 0 && digits > 0) {
      behindPoint = 0;
      continue;
    }
    // From the seventh digit behind the point only zeros are taken, and they are skipped below.
    bool isExact = behindPoint < allDigits || letter == '0';
    if (letter < '0' || letter > '9' || !isExact) throw std::invalid_argument("no amount: " + std::string(text));
    ++digits;
    if (behindPoint >= 0 && ++behindPoint > allDigits) continue;
    // Checked at each digit, so that a long text can't overflow even 128 bits.
    millionths = Fitting(millionths * 10 + (letter - '0'));
  }
  if (!digits || behindPoint == 0) throw std::invalid_argument("no amount: " + std::string(text));
  // Fills up the missing places: "1.5" has given 15 with one digit behind the point, and five more
  // tens make 1,500,000.
  for (int i = std::max(behindPoint, 0); i < allDigits; ++i) millionths *= 10;
  Decimal result;
  result.millionths = Fitting(isNegative ? -millionths : millionths);
  return result;
}

std::string Decimal::ToText(int digits) const {
  digits = std::clamp(digits, 0, allDigits);
  std::int64_t step = 1;
  for (int i = digits; i < allDigits; ++i) step *= 10;
  Wide rounded = RoundedQuotient(millionths, step);
  // The sign is taken after rounding, so -0.001 with two digits is "0.00" without a minus.
  bool isNegative = rounded < 0;
  auto text = std::to_string(std::uint64_t(isNegative ? -rounded : rounded));
  // Leaves at least one digit before the point: 0.05 with two digits is "5", then "005", then
  // "0.05".
  if (int(text.size()) <= digits) text.insert(0, digits + 1 - text.size(), '0');
  if (digits) text.insert(text.size() - digits, ".");
  return isNegative ? '-' + text : text;
}
std::string Decimal::ToText() const {
  auto text = ToText(allDigits);
  // The point is still there and stops this, so "100.000000" keeps the zeros of its 100.
  text.erase(text.find_last_not_of('0') + 1);
  if (text.back() == '.') text.pop_back();
  return text;
}
