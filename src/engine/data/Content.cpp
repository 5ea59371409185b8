/*
 * Reads content files as text, and fills a described value from a whole file or one named part of
 * it, logging what fails instead of throwing.
 */
#include "engine/Content.h"

#include "engine/Log.h"
#include "engine/data/DataValue.h"
#include "engine/data/Folders.h"
#include "engine/world/Errors.h"

std::string ReadContent(std::string_view path) {
  auto text = ReadFile(ContentFolder() / path);
  if (!text) throw std::runtime_error("there is no content/" + std::string(path));
  return std::move(*text);
}

void ReadRecords(std::string_view path, std::string_view part, void* value, const TypeData& type) try {
  auto file = JsonNode::Parse(ReadContent(path), "content/" + std::string(path));
  auto* node = part.empty() ? &file : file.Find(part);
  // A missing part is no error: `value` stays as it was.
  if (!node) return;
  if (auto read = DataValue::Read(type, *node, DataValue::Source::Content)) read->WriteTo(value);
} catch (...) {
  Log::Error("{0}", CaughtError());
}
