// How the store turns numbers, truth values and texts into each other. What has no meaning in the other type fails.
#pragma once
#include <limits>

#include "engine/Log.h"
#include "engine/ReadNumber.h"

template <class Number> Number NumberIn(const std::string& text) {
  if (auto number = ReadNumber<Number>(text)) return *number;
  throw std::runtime_error(Format("\"{0}\" is no number that can be stored here", text));
}

inline bool TruthIn(std::string text) {
  // The cast is needed because tolower is undefined for negative chars.
  for (char& c : text) c = char(std::tolower(static_cast<unsigned char>(c)));
  if (text != "true" && text != "false") throw std::runtime_error(Format("\"{0}\" is neither True nor False", text));
  return text == "true";
}

// Halves go to the even neighbour: 2.5 becomes 2, and 3.5 becomes 4.
template <std::integral Whole> Whole Rounded(double number) {
  double rounded = std::nearbyint(number);
  // For int this is 2 to the power of 31. The lower limit is itself allowed and the upper one
  // isn't, which is just the range of int.
  double limit = std::ldexp(1.0, std::numeric_limits<Whole>::digits);
  // Written as a negation so that NaN, for which both comparisons are false, fails too.
  if (!(rounded >= -limit && rounded < limit)) throw std::runtime_error(Format("{0} is too large", number));
  return Whole(rounded);
}

template <class To, class From> To ConvertPref(const From& value) {
  // The order of the cases matters: texts are dealt with before any arithmetic, and bool before
  // the other numbers. A whole number that doesn't fit fails instead of wrapping, so 5000000000
  // can't become an int.
  if constexpr (std::is_same_v<To, From>) return value;
  else if constexpr (std::is_same_v<To, std::string>) return Printed(value).text;
  else if constexpr (std::is_same_v<From, std::string>) {
    if constexpr (std::is_same_v<To, bool>) return TruthIn(value);
    else return NumberIn<To>(value);
  } else if constexpr (std::is_same_v<To, bool>) return value != 0;
  else if constexpr (std::is_floating_point_v<To>) return To(value);
  else if constexpr (std::is_floating_point_v<From>) return Rounded<To>(value);
  else if (std::in_range<To>(std::int64_t(value))) return To(value);
  else throw std::runtime_error(Format("{0} is too large to be stored here", value));
}

inline int AddWithinRange(int a, int b) {  // a rich balance stays one
  using Limits = std::numeric_limits<int>;
  // The sum is made in 64 bits, where two ints can't overflow, and then clamped: 2147483000 + 1000
  // gives 2147483647.
  return int(std::clamp<std::int64_t>(std::int64_t(a) + b, Limits::min(), Limits::max()));
}
