/*
 * Splits a line into words in the constructor, then hands them out from the front. The Take
 * functions move on or throw with what was expected; TakeIf moves only on a match. End comes last,
 * to notice what is left over.
 */
#include "engine/scenario/Words.h"

#include "engine/Log.h"
#include "engine/ReadNumber.h"

Words::Words(std::string_view text) : line(text) {
  bool isInWord = false;
  char quote = 0;  // that is open
  for (std::size_t i = 0; i < line.size(); ++i) {
    char letter = line[i];
    if (!quote && std::isspace(static_cast<unsigned char>(letter))) {
      isInWord = false;
      continue;
    }
    bool isFirst = !isInWord;
    if (isFirst) {
      if (letter == '#') {
        // The line itself is cut, or TakeRest would return the comment too. Within a word or
        // quotes # is an ordinary letter.
        line.resize(i);
        break;
      }
      words.push_back({"", letter == '"' || letter == '\'', i});
      isInWord = true;
    }
    // A single quote opens only at the start of a word, so the one in don't is a letter. A double
    // one opens anywhere.
    bool opens = !quote && (letter == '"' || (letter == '\'' && isFirst));
    if (opens) quote = letter;
    else if (letter == quote) quote = 0;
    else words.back().text += letter;
  }
  if (quote) throw std::runtime_error("a quote doesn't end");
}

Words::Word Words::Take(const char* what) {
  if (IsEmpty()) throw std::runtime_error(Format("{0} is missing at the end", what));
  return words[next++];
}
float Words::TakeNumber(const char* what) {
  auto text = Take(what).text;
  if (auto number = ReadNumber<float>(text)) return *number;
  throw std::runtime_error(Format("\"{0}\" stands where {1} should be", text, what));
}
bool Words::TakeIf(std::string_view word) {
  if (IsEmpty() || words[next].isQuoted || words[next].text != word) return false;
  ++next;
  return true;
}
void Words::Need(std::string_view word) {
  if (TakeIf(word)) return;
  if (IsEmpty()) throw std::runtime_error(Format("\"{0}\" is missing at the end", word));
  throw std::runtime_error(Format("\"{0}\" stands where \"{1}\" should be", words[next].text, word));
}
void Words::End() const {
  if (!IsEmpty()) throw std::runtime_error(Format("\"{0}\" is too much", words[next].text));
}
std::string Words::TakeRest() {
  // Cut from the line, not joined from words, which have lost their quotes.
  auto rest = IsEmpty() ? "" : line.substr(words[next].at);
  next = words.size();
  return rest;
}
