#include "engine/scenario/Words.h"

#include "engine/Log.h"
#include "engine/ReadNumber.h"

Words::Words(std::string_view text) : line(text) {
  bool isInWord = false, isInQuotes = false;
  for (std::size_t i = 0; i < line.size(); ++i) {
    char letter = line[i];
    if (!isInQuotes && std::isspace(static_cast<unsigned char>(letter))) {
      isInWord = false;
      continue;
    }
    if (!isInWord) {
      if (letter == '#') {
        line.resize(i);
        break;
      }
      words.push_back({"", letter == '"', i});
      isInWord = true;
    }
    if (letter == '"') isInQuotes = !isInQuotes;
    else words.back().text += letter;
  }
  if (isInQuotes) throw std::runtime_error("a quote doesn't end");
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
  auto rest = IsEmpty() ? "" : line.substr(words[next].at);
  next = words.size();
  return rest;
}
