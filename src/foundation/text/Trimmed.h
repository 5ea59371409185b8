// A text without the spaces, tabs and line breaks around it.
#pragma once
#include <string_view>

inline std::string_view Trimmed(std::string_view text) {
  constexpr auto blanks = " \t\r\n\f\v";
  auto first = text.find_first_not_of(blanks);
  return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}
inline bool IsBlank(std::string_view text) { return Trimmed(text).empty(); }
