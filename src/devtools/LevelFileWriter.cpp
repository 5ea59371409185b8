/*
 * Lays out JSON by recursion: what fits stays on one line, and a longer list or object is opened,
 * its items packed line by line two spaces further in. WriteInLine both measures and writes, so
 * the two can't disagree.
 */
#include "devtools/LevelFileWriter.h"

static constexpr std::size_t widest = 120;

static std::string KeyOf(const std::string& key) { return OrderedJson(key).dump() + ": "; }

std::string WriteInLine(const OrderedJson& value) {
  if (!value.is_structured()) return value.dump();
  std::string line;
  for (auto& [key, item] : value.items())
    line += (line.empty() ? "" : ", ") + (value.is_object() ? KeyOf(key) : "") + WriteInLine(item);
  if (value.is_array()) return "[" + line + "]";
  return line.empty() ? "{}" : "{ " + line + " }";
}

// The text up to here ends with `used` letters on its line.
static std::string Write(const OrderedJson& value, std::size_t indent, std::size_t used) {
  auto line = WriteInLine(value);
  if (!value.is_structured() || used + line.size() < widest) return line;

  std::size_t inner = indent + 2;
  const std::string margin = "\n" + std::string(inner, ' ');
  bool isList = value.is_array();
  bool isOfRecords = isList && value[0].is_object();  // each on a line of its own
  std::string text;
  // As if the line were full, so that the first item starts a new one.
  std::size_t at = widest;
  for (auto& [key, item] : value.items()) {
    std::string part = isList ? "" : KeyOf(key);
    std::size_t length = part.size() + WriteInLine(item).size();
    bool isLong = inner + length >= widest;
    // The 2 are the space before the item and the comma after it.
    bool isNext = !isOfRecords && !isLong && at + length + 2 < widest;
    part += isLong ? Write(item, inner, inner + part.size()) : WriteInLine(item);
    text += (text.empty() ? "" : ",") + (isNext ? " " : margin) + part;
    // With inner 2 and two items of 10 letters, this gives 13, then 24. After an opened item the
    // next starts afresh.
    at = isLong ? widest : (isNext ? at + 1 : inner) + length + 1;
  }
  return (isList ? "[" : "{") + text + "\n" + std::string(indent, ' ') + (isList ? "]" : "}");
}

// Counting the first line as full opens even a short object.
std::string WriteLevelFile(const OrderedJson& value) { return Write(value, 0, widest) + "\n"; }
