// Money: decimal fractions that add up exactly.
#pragma once
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

class Decimal {  // six digits after the point
 public:
  constexpr Decimal() = default;
  constexpr Decimal(int whole) : millionths(std::int64_t(whole) * 1'000'000) {}
  explicit Decimal(double value);                  // rounded to the nearest
  static Decimal FromText(std::string_view text);  // "4.99"; fails on anything else
  std::string ToText() const;                      // "4.99", without needless zeros
  std::string ToText(int digits) const;            // with so many after the point, half to even

  friend Decimal operator+(Decimal a, Decimal b);  // these fail when the result is too large
  friend Decimal operator-(Decimal a, Decimal b);
  friend Decimal operator*(Decimal a, Decimal b);
  friend Decimal operator/(Decimal a, Decimal b);
  friend constexpr auto operator<=>(Decimal, Decimal) = default;

 private:
  std::int64_t millionths = 0;
};
