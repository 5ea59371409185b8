// A text without the spaces, tabs and line breaks around it.
#pragma once
#include <algorithm>
#include <string_view>

inline std::string_view Trimmed(std::string_view text) {
  constexpr auto blanks = " \t\r\n\f\v";
  auto first = text.find_first_not_of(blanks);
  return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}
inline bool IsBlank(std::string_view text) { return Trimmed(text).empty(); }
inline bool IsWord(std::string_view text, std::string_view word) {  // " True " is the word "true"
  return std::ranges::equal(Trimmed(text), word, {}, [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
}
