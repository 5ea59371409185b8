// Judges what players type: names, descriptions, what they search for. Lengths count letters. Allowed are the Latin
// letters of all languages, digits and underscores, and spaces where that is said. A text with a banned word is
// refused.
#pragma once
#include <string>
#include <string_view>

class InputValidator {
 public:
  static bool IsInputValid(std::string_view text, int min, int max);
  static bool IsInputValidAllowEmpty(std::string_view text, int min, int max);  // or nothing at all
  static bool IsInputValidAllowWhiteSpace(std::string_view text, int min, int max);
  static bool IsInputValidAllowEmptyOrWhiteSpace(std::string_view text, int min, int max);

  // Of server/modules/badWords.txt, in any letter case. Those with five letters or more also within a longer one.
  static bool IsBadWord(std::string_view text);

  static std::string ReplaceDisallowedCharacters(std::string_view text);  // what is left, without double spaces
  static std::string ReplaceMultipleSpace(std::string_view text);
};
