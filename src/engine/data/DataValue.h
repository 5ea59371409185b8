// A piece of JSON made ready for a type: names are looked up, numbers converted and mistakes told once. Then it can be
// written into any number of things.
#pragma once
#include <optional>

#include "engine/Describe.h"
#include "engine/data/JsonNode.h"

class DataValue {
 public:
  // Content is written by us: everything in it should mean something. What comes from outside may know more or less.
  enum class Source { Content, Outside };
  // None if the node doesn't fit the type, or is null.
  static std::optional<DataValue> Read(const TypeData& type, const JsonNode& node, Source source);

  // Connects what is in objects: references go by path, events call operations. Without it these stay as they are.
  struct Links {
    virtual void Refer(const TypeData& type, void* reference, const std::string& path, FilePosition position) = 0;
    virtual void Connect(const TypeData& type, void* event, const std::string& call, FilePosition position) = 0;

   protected:
    ~Links() = default;
  };
  void WriteTo(void* place, Links* links = nullptr) const;

  FilePosition At() const { return position; }

  // A later value for the same thing: whatever it names counts.
  void Override(DataValue later);

 private:
  class Reader;
  enum class Form : std::uint8_t { Bytes, Text, Word, Record, List, Map, Reference, Event };
  bool IsRecord() const { return form == Form::Record; }

  const TypeData* type = nullptr;
  Form form = Form::Bytes;
  bool hasHook = false;       // of a record: something wants to be called after reading
  std::ptrdiff_t offset = 0;  // in the record around it
  FilePosition position;
  alignas(8) char bytes[16] = {};
  std::string text;
  std::vector<DataValue> parts;  // of a map: key, value, key, value
};
