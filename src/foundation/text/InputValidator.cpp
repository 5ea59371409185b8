/*
 * Checks typed text for length, allowed letters and banned words, and removes what isn't allowed.
 * The IsInputValid methods differ in whether they accept empty text and spaces. Letters are
 * checked first; then the whole text, or each word where spaces are allowed, is compared with a
 * list read from content. The text is UTF-8, so lengths are counted in letters, not bytes.
 */
#include "foundation/text/InputValidator.h"

#include <unicode/locid.h>
#include <unicode/unistr.h>
#include <unicode/utf8.h>

#include <set>

#include "engine/Content.h"
#include "engine/Log.h"
#include "foundation/text/Trimmed.h"

// --- letters
static std::string_view TakeLetter(std::string_view& text, bool& isAllowed, bool withSpaces) {
  UChar32 letter = 0;
  int length = 0;
  // Moves length past one letter, two bytes for "é". It moves past damaged bytes too, so loops
  // that take letters come to an end.
  U8_NEXT(text.data(), length, int(text.size()), letter);  // below zero if it is damaged
  auto taken = text.substr(0, std::size_t(length));
  text.remove_prefix(std::size_t(length));
  // The range is tested before isalnum, which is undefined for values that don't fit an unsigned
  // char.
  bool isPlain =
      letter >= 0 && letter < 0x7f && (std::isalnum(letter) || letter == '_' || (withSpaces && letter == ' '));
  constexpr UChar32 softHyphen = 0xad;  // nobody sees it, nor what comes before 0xa1
  isAllowed = isPlain || (letter > 0xa0 && letter <= 0x24f && letter != softHyphen);  // Latin letters of all languages
  return taken;
}

// Both limits are included: "Zoë" has length 3, though it takes 4 bytes.
static bool HasAllowedLetters(std::string_view text, int min, int max, bool withSpaces) {
  int length = 0;
  for (bool isAllowed; !text.empty(); ++length) {
    TakeLetter(text, isAllowed, withSpaces);
    if (!isAllowed) return false;
  }
  return length >= min && length <= max;
}

std::string InputValidator::ReplaceDisallowedCharacters(std::string_view text) {
  std::string left;
  for (bool isAllowed; !text.empty();) {
    auto letter = TakeLetter(text, isAllowed, true);
    if (isAllowed) left += letter;
  }
  // Removal can bring spaces together: "a ! b" would be left with two between the letters.
  return ReplaceMultipleSpace(left);
}
std::string InputValidator::ReplaceMultipleSpace(std::string_view text) {
  std::string left;
  // Going by bytes is enough, as no byte of a longer UTF-8 letter equals a space. One space at
  // either end stays.
  for (char letter : text)
    if (letter != ' ' || !left.ends_with(' ')) left += letter;
  return left;
}

// --- words
static std::set<std::string> ReadBadWords() try {
  std::set<std::string> words;
  auto lines = ReadContent("foundation/text/badWords.txt");
  for (std::size_t begin = 0, end; begin < lines.size(); begin = end + 1) {
    // The last line may lack a line break; find then gives npos, which becomes the end of the
    // text.
    end = std::min(lines.find('\n', begin), lines.size());
    auto word = Trimmed(std::string_view(lines).substr(begin, end - begin));
    // An empty entry would ban the empty piece between two spaces. Words are kept as written, so
    // they have to be in lower case to match input in any case.
    if (!word.empty() && word[0] != '#') words.emplace(word);
  }
  return words;
} catch (const std::exception& error) {
  Log::Error("Banned words can't be read: {0}", error.what());
  return {};
}

static std::ptrdiff_t LengthOf(std::string_view text) {  // in letters
  // Leaves out the bytes that continue a letter, so "ß" counts once.
  return std::ranges::count_if(text, [](char byte) { return (byte & 0xc0) != 0x80; });
}

bool InputValidator::IsBadWord(std::string_view text) {
  // Read once, at the first check. If that fails, the set stays empty until the program ends and
  // no word counts as banned.
  static const auto words = ReadBadWords();
  constexpr int MinLengthForContainsCheck = 5;
  auto wide = icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), int(text.size())));
  std::string own, neutral;  // the device's language may have letters of its own for some
  // toLower changes its string, so each call gets a copy. In Turkish "I" becomes a dotless "ı" and
  // would miss an entry with "i"; the neutral spelling finds it.
  icu::UnicodeString(wide).toLower().toUTF8String(own);
  icu::UnicodeString(wide).toLower(icu::Locale::getRoot()).toUTF8String(neutral);
  auto isBad = [&](const std::string& spelling) {
    if (words.contains(spelling)) return true;
    // Shorter text has to equal an entry. In longer text, entries of at least 5 letters also count
    // as a part, while short ones don't, since they turn up inside ordinary words.
    if (wide.length() < MinLengthForContainsCheck) return false;
    return std::ranges::any_of(words, [&](auto& word) {
      return LengthOf(word) >= MinLengthForContainsCheck && spelling.find(word) != std::string::npos;
    });
  };
  return isBad(std::string(text)) || isBad(own) || isBad(neutral);
}

static bool HasBadWord(std::string_view text) {
  // Without another space, end is the size and begin then passes it, which ends the loop. Two
  // spaces in a row give an empty piece, which does no harm.
  for (std::size_t begin = 0, end; begin <= text.size(); begin = end + 1) {
    end = std::min(text.find(' ', begin), text.size());
    if (InputValidator::IsBadWord(text.substr(begin, end - begin))) return true;
  }
  return false;
}

bool InputValidator::IsInputValid(std::string_view text, int min, int max) {
  return !IsBlank(text) && IsInputValidAllowEmpty(text, min, max);
}
bool InputValidator::IsInputValidAllowEmpty(std::string_view text, int min, int max) {
  // Empty text passes whatever min is.
  return text.empty() || (HasAllowedLetters(text, min, max, false) && !IsBadWord(text));
}
// Text of nothing but spaces passes if their number is within the limits; IsInputValid refuses it.
bool InputValidator::IsInputValidAllowWhiteSpace(std::string_view text, int min, int max) {
  return !text.empty() && IsInputValidAllowEmptyOrWhiteSpace(text, min, max);
}
bool InputValidator::IsInputValidAllowEmptyOrWhiteSpace(std::string_view text, int min, int max) {
  // Each word is checked on its own, so a short banned word is found in a sentence too.
  return text.empty() || (HasAllowedLetters(text, min, max, true) && !HasBadWord(text));
}
