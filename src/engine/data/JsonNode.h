// JSON as it was written, in which every piece knows its file and line.
#pragma once
#include <string>
#include <string_view>
#include <vector>

struct FilePosition {
  const std::string* file = nullptr;
  int line = 0;
  std::string ToText() const;  // "content/level/Lock.json:12"
};

struct JsonNode {
  enum Kind : std::uint8_t { Null, Switch, Number, Text, List, Record };
  Kind kind = Null;
  FilePosition position;
  std::string name;  // in the record around it
  std::string text;  // of a text; a number or switch as it was written: only its reader knows what it becomes
  std::vector<JsonNode> items;

  const JsonNode* Find(std::string_view wanted) const;

  // Comments are fine. Fails if this is no JSON or deeper than a hundred levels.
  static JsonNode Parse(std::string_view json, std::string_view file);
};

// Mistakes in data are told to the log, or to whoever collects them. In what comes from outside they aren't the game's.
void TellMistake(FilePosition position, const std::string& what, bool isOurs = true);
class MistakeCollector {
 public:
  MistakeCollector();
  ~MistakeCollector();
  static bool IsThere();
  std::vector<std::string> mistakes;

 private:
  MistakeCollector* before;
};
