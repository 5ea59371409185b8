// Reads a number that is a text of its own.
#pragma once
#include <charconv>
#include <optional>
#include <string_view>

template <class Number>
std::optional<Number> ReadNumber(std::string_view text) {  // none if it is anything more or less
  Number number{};
  auto end = text.data() + text.size();
  auto [at, error] = std::from_chars(text.data(), end, number);
  if (error != std::errc() || at != end) return {};
  return number;
}
