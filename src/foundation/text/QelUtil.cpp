/*
 * Checks names by the rules of InputValidator, tidies white space letter by letter, and collects
 * the messages of nested exceptions.
 */
#include "foundation/text/QelUtil.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include "foundation/prefs/StaticPlayerPref.h"
#include "foundation/text/InputValidator.h"

bool QelUtil::IsTestUser() { return StaticPlayerPref::IsTestUser(); }

bool QelUtil::IsDisplayNameValid(std::string_view name) {
  return InputValidator::IsInputValidAllowWhiteSpace(name, 3, 15);
}
bool QelUtil::IsDisplayNameValidAllowEmpty(std::string_view name) {
  return InputValidator::IsInputValidAllowEmpty(name, 3, 15);
}
std::string QelUtil::ValidDisplayName(std::string name) { return IsDisplayNameValid(name) ? name : ""; }

// --- texts
static UChar32 TakeLetter(std::string_view& text) {  // below zero if it is damaged
  // Cuts the letter's bytes off the caller's view, which is what moves the loop on. The view must
  // not be empty.
  UChar32 letter = 0;
  int length = 0;
  U8_NEXT(text.data(), length, int(text.size()), letter);
  text.remove_prefix(std::size_t(length));
  return letter;
}
std::string QelUtil::CleanUpWhiteSpace(std::string_view text) {
  std::string clean;
  bool isInSpace = false;
  while (!text.empty()) {
    // The views before and after TakeLetter differ by just that letter, so its bytes are copied
    // unchanged, even damaged ones.
    auto whole = text;
    bool isSpace = u_isUWhiteSpace(TakeLetter(text));
    if (!isSpace) clean += whole.substr(0, whole.size() - text.size());
    else if (!isInSpace) clean += ' ';
    isInSpace = isSpace;
  }
  return clean;
}

std::string QelUtil::GetDeepExceptionMessage(const std::exception& error) {
  std::string message = std::string(error.what()) + "\n";
  try {
    // Throws the cause if there is one and otherwise does nothing, which ends the recursion: "a"
    // caused by "b" gives "a\nb\n".
    std::rethrow_if_nested(error);
  } catch (const std::exception& cause) {
    message += GetDeepExceptionMessage(cause);
  } catch (...) {  // what is no exception has no message
  }
  return message;
}
