// Small questions that are asked all over the game.
#pragma once
#include <string>
#include <string_view>

class QelUtil {
 public:
  static bool IsTestUser();  // the developers' panel has made this player one

  // Every run of spaces, tabs and line breaks becomes one space, also at the ends.
  static std::string CleanUpWhiteSpace(std::string_view text);
};
