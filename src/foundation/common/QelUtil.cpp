/*
 * Checks player names and tidies texts. Names and white space are both read one code point at a
 * time through TakeLetter, which shortens the view it is given, so the loops end when nothing is
 * left. Whether a word is banned is asked of IsWordBanned, and only after the cheaper check of
 * letters and length has passed.
 */
#include "foundation/common/QelUtil.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include "foundation/prefs/StaticPlayerPref.h"

bool QelUtil::IsTestUser() { return StaticPlayerPref::IsTestUser(); }

// --- names
static UChar32 TakeLetter(std::string_view& text) {  // below zero if it is damaged
  UChar32 letter = 0;
  int length = 0;
  // Moves length past one code point, or past damaged bytes with a negative letter. The text
  // mustn't be empty.
  U8_NEXT(text.data(), length, int(text.size()), letter);
  text.remove_prefix(std::size_t(length));
  return letter;
}
static bool IsNameLetter(UChar32 letter) {
  bool isPlain = letter < 0x7f && (std::isalnum(letter) || letter == '_');
  return isPlain || (letter >= 0x7f && letter <= 0x24f);  // the Latin letters of other languages
}
static bool IsName(std::string_view name, bool withSpaces) {
  int length = 0;
  for (auto rest = name; !rest.empty(); ++length) {
    auto letter = TakeLetter(rest);
    // Damage is ruled out first, because isalnum must not be given a negative number.
    if (letter < 0 || !(IsNameLetter(letter) || (withSpaces && letter == ' '))) return false;
  }
  // Counts code points, not bytes: "Zoë" has three and passes, though it takes four bytes.
  return length >= 3 && length <= 15;
}

bool QelUtil::IsDisplayNameValid(std::string_view name) {
  if (!IsName(name, true)) return false;
  for (std::size_t begin = 0, end; begin <= name.size(); begin = end + 1) {
    // Without another space the word ends with the name. "big cat" gives 0 to 3, then 4 to 7; the
    // next begin is 8, past the size of 7, and the loop ends.
    end = std::min(name.find(' ', begin), name.size());
    if (IsWordBanned.Ask(std::string(name.substr(begin, end - begin)))) return false;
  }
  return true;
}
bool QelUtil::IsDisplayNameValidAllowEmpty(std::string_view name) {
  return name.empty() || (IsName(name, false) && !IsWordBanned.Ask(std::string(name)));
}

// --- texts
std::string QelUtil::CleanUpWhiteSpace(std::string_view text) {
  std::string clean;
  bool isInSpace = false;
  while (!text.empty()) {
    auto whole = text;
    bool isSpace = u_isUWhiteSpace(TakeLetter(text));
    // What TakeLetter took off the front is the letter's own bytes, so they are copied without
    // encoding them again.
    if (!isSpace) clean += whole.substr(0, whole.size() - text.size());
    else if (!isInSpace) clean += ' ';
    isInSpace = isSpace;
  }
  return clean;
}

std::string QelUtil::GetDeepExceptionMessage(const std::exception& error) {
  std::string message = std::string(error.what()) + "\n";
  try {
    // Throws the cause if there is one, to be caught below and added on a line of its own; without
    // one it does nothing, which ends the recursion.
    std::rethrow_if_nested(error);
  } catch (const std::exception& cause) {
    message += GetDeepExceptionMessage(cause);
  } catch (...) {  // what is no exception has no message
  }
  return message;
}
