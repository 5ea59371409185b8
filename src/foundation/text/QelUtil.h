// Small questions that are asked all over the game.
#pragma once
#include <string>
#include <string_view>

class QelUtil {
 public:
  static bool IsTestUser();  // the developers' panel has made this player one

  // 3 to 15 letters, digits, underscores and perhaps spaces, none of it a banned word.
  static bool IsDisplayNameValid(std::string_view name);            // with spaces
  static bool IsDisplayNameValidAllowEmpty(std::string_view name);  // without them, or nothing at all
  // "" in place of any other name: that of a social network, or from before a word was banned.
  static std::string ValidDisplayName(std::string name);

  // Every run of spaces, tabs and line breaks becomes one space, also at the ends.
  static std::string CleanUpWhiteSpace(std::string_view text);
  static std::string GetDeepExceptionMessage(const std::exception& error);  // and of what caused it, a line each
};
