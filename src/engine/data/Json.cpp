/*
 * Writes described values as compact JSON and reads them back. JsonWriter goes down through a
 * value by the kind in its TypeData, and records, lists and maps call Write again for their parts.
 * Reading is left to JsonNode and DataValue, which convert the whole text before anything is
 * written into the value.
 */
#include <nlohmann/json.hpp>

#include "engine/Component.h"
#include "engine/data/DataValue.h"
#include "engine/data/Description.h"

// A component goes by the name of its object, and any other entity by that of its class.
std::string NameOf(const Entity* entity) {
  if (!entity) return "";
  if (auto* object = dynamic_cast<const Object*>(entity)) return object->Name;
  if (auto* component = dynamic_cast<const Component*>(entity)) return component->object->Name;
  return InfoOf(typeid(*entity)).name;
}

class JsonWriter {
 public:
  // The value isn't const, because a record's hook may change it before it is written.
  void Write(const TypeData& type, void* value) {
    switch (type.kind) {
      case TypeData::Bool:
        json += *static_cast<bool*>(value) ? "true" : "false";
        break;
      case TypeData::Int:
      case TypeData::Enum:
        WriteInt(type, value);
        break;
      case TypeData::Float:
        // Float stands for both widths, and the size tells them apart.
        if (type.size == sizeof(float)) WriteFraction(*static_cast<float*>(value));
        else WriteFraction(*static_cast<double*>(value));
        break;
      case TypeData::Text:
        WriteText(*static_cast<std::string*>(value));
        break;
      case TypeData::Word:
        WriteText(type.toText(value));
        break;
      case TypeData::Reference:
        WriteText(NameOf(type.referred(value)));
        break;
      case TypeData::Class:
        WriteRecord(type, value);
        break;
      case TypeData::List:
        WriteList(type, value);
        break;
      case TypeData::Map:
        WriteMap(type, value);
        break;
      case TypeData::Event:
      case TypeData::Void:
        json += "null";
        break;
    }
  }
  std::string json;

 private:
  template <class T> void Put(const void* value) {
    T number;
    // Copied bytewise, since the memory may hold an enum rather than this integer type. to_string
    // makes a number even of one byte, not a letter.
    std::memcpy(&number, value, sizeof number);
    json += std::to_string(number);
  }
  void WriteInt(const TypeData& type, const void* value) {
    switch (type.size) {
      case 1:
        return type.isSigned ? Put<std::int8_t>(value) : Put<std::uint8_t>(value);
      case 2:
        return type.isSigned ? Put<std::int16_t>(value) : Put<std::uint16_t>(value);
      case 4:
        return type.isSigned ? Put<std::int32_t>(value) : Put<std::uint32_t>(value);
      default:
        return type.isSigned ? Put<std::int64_t>(value) : Put<std::uint64_t>(value);
    }
  }
  template <class T> void WriteFraction(T number) {  // JSON has no word for infinity
    // Not a number becomes null as well.
    json += std::isfinite(number) ? Printed::Shortest(number) : "null";
  }
  void WriteText(const std::string& text) {
    using Json = nlohmann::json;
    constexpr bool asciiOnly = false;
    // Bytes that aren't valid UTF-8 are replaced instead of throwing, and letters beyond ASCII
    // stay as they are.
    json += Json(text).dump(-1, ' ', asciiOnly, Json::error_handler_t::replace);
  }

  void WriteRecord(const TypeData& type, void* record) {
    // Must come before any member is read, so that the hook can still bring them up to date.
    CallHooks(*type.info, record, "BeforeWriting");
    json += '{';
    bool isFirst = true;
    auto write = [&](const std::string& name, const TypeData& type, void* value) {
      if (!std::exchange(isFirst, false)) json += ',';
      json += '"' + name + "\":";
      Write(type, value);
    };
    for (auto& member : InfoOf(*type.info).members) {
      // Static members belong to the class and not to this record, and events hold no data.
      if (member.shared || member.type->kind == TypeData::Event) continue;
      if (!member.type->isSpread) {
        write(member.name, *member.type, member.In(record));
        continue;
      }
      auto& key = member.type->key();
      // A spread map has no object of its own: the row Gold of Coins is written as "Coins_Gold"
      // beside the other members.
      member.type->visit(member.In(record), [&](const void* row, void* value) {
        // The key is written as its number and read back, which spares a second switch over the
        // sizes of enums. A key without a name keeps its number, as in "Coins_7".
        write(member.name + '_' + EnumName(key.text, key.firstValue, std::stoi(ToJson(row, key))),
              member.type->element(), value);
      });
    }
    json += '}';
  }
  void WriteList(const TypeData& type, void* list) {
    auto items = type.items(list, -1);
    auto& element = type.element();
    json += '[';
    for (std::size_t i = 0; i < items.count; ++i) {
      if (i) json += ',';
      // The elements lie one behind the other, so the i-th begins i times their size from the
      // first.
      Write(element, static_cast<char*>(items.first) + i * element.size);
    }
    json += ']';
  }
  void WriteMap(const TypeData& type, void* map) {
    json += '{';
    bool isFirst = true;
    type.visit(map, [&](const void* key, void* value) {
      if (!std::exchange(isFirst, false)) json += ',';
      JsonWriter name;
      name.Write(type.key(), const_cast<void*>(key));
      // JSON wants texts as keys: those already in quotes stay, while a number such as 3 becomes
      // "3".
      json += name.json[0] == '"' ? name.json : '"' + name.json + '"';
      json += ':';
      Write(type.element(), value);
    });
    json += '}';
  }
};

std::string ToJson(const void* value, const TypeData& type) {
  JsonWriter writer;
  writer.Write(type, const_cast<void*>(value));  // a record may prepare itself before it is written
  return std::move(writer.json);
}

void FromJson(std::string_view json, void* value, const TypeData& type) {
  auto name = type.info ? InfoOf(*type.info).name : type.text;
  // Null or something that doesn't fit leaves the value untouched. No links are given, so
  // references and events in it aren't connected.
  if (auto read = DataValue::Read(type, JsonNode::Parse(json, name), DataValue::Source::Outside)) read->WriteTo(value);
}
