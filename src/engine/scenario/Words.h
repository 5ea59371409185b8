// The words of one step. What stands in quotes belongs together, as in "Level Button"/Button.IsUsable; a record with
// quotes of its own stands in single ones. # begins a comment.
#pragma once
#include <string>
#include <string_view>
#include <vector>

class Words {
 public:
  struct Word {
    std::string text;
    bool isQuoted = false;  // so it is a text, whatever it looks like
    std::size_t at = 0;     // where it begins in the line
  };

  explicit Words(std::string_view line);
  bool IsEmpty() const { return next == words.size(); }

  // These fail if something else comes next, and say what should.
  Word Take(const char* what);
  float TakeNumber(const char* what);
  void Need(std::string_view word);
  void End() const;

  bool TakeIf(std::string_view word);
  std::string TakeRest();  // as it was written

 private:
  std::string line;
  std::vector<Word> words;
  std::size_t next = 0;
};
