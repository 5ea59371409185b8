#include "engine/data/Json.h"

#include "engine/Log.h"
#include "engine/data/Description.h"

// --- basic types
#define BASIC(T, Kind)                                                                     \
  const TypeData& DescriptionOf(TypeTag<T>) {                                              \
    static constexpr TypeData type{.text = #T, .kind = TypeData::Kind, .size = sizeof(T)}; \
    return type;                                                                           \
  }
BASIC(bool, Bool)
BASIC(int, Int)
BASIC(std::int64_t, Int)
BASIC(float, Float)
BASIC(double, Float)
BASIC(std::string, Text)
const TypeData& DescriptionOf(TypeTag<void>) {
  static constexpr TypeData type{.text = "void", .kind = TypeData::Void, .size = 0};
  return type;
}

static void CallHook(const TypeData& type, void* value, std::string_view hook) {  // a record's own operation
  ForLineage(*type.info, value, [&](const TypeData& c, void* o) {
    for (int i = 0; i < c.memberCount; ++i)
      if (c.members[i].signature && InfoOf(c).members[i] == hook)
        c.members[i].signature->call(o, c.members[i].pointer, nullptr, nullptr);
    return false;
  });
}

Json WriteValue(const TypeData& t, void* v) {
  switch (t.kind) {
    case TypeData::Bool:
      return *(bool*)v;
    case TypeData::Int:
      return t.size == 8 ? *(std::int64_t*)v : *(int*)v;
    case TypeData::Float:
      return t.size == 8 ? *(double*)v : *(float*)v;
    case TypeData::Text:
      return *(std::string*)v;
    case TypeData::Word:
      return t.toText(v);
    case TypeData::Enum:
      return t.size == 1 ? *(std::uint8_t*)v : *(int*)v;
    case TypeData::List: {
      Json j = Json::array();
      auto items = t.items(v, -1);
      auto& e = t.element();
      for (std::size_t i = 0; i < items.count; ++i) j.push_back(WriteValue(e, (char*)items.first + i * e.size));
      return j;
    }
    case TypeData::Class: {
      CallHook(t, v, "BeforeWriting");
      Json j = Json::object();
      ForLineage(*t.info, v, [&](const TypeData& c, void* o) {
        for (int i = 0; i < c.memberCount; ++i)
          if (auto& m = c.members[i]; m.type && !m.isStatic)
            j[InfoOf(c).members[i]] = WriteValue(m.type(), PlaceOf(m, o));
        return false;
      });
      return j;
    }
    case TypeData::Reference:
      return *(Ref<Entity>*)v ? "reference" : "none";
    default:
      return nullptr;
  }
}

bool ReadMemberOf(const std::type_info& info, void* object, std::string_view name, const Json& j, Reading* reading) {
  return ForLineage(info, object, [&](const TypeData& c, void* o) {
    auto& names = InfoOf(c).members;
    for (int i = 0; i < c.memberCount; ++i)
      if (c.members[i].type && names[i] == name) {
        ReadValue(c.members[i].type(), PlaceOf(c.members[i], o), j, InfoOf(c).name + "." + names[i], reading);
        return true;
      }
    return false;
  });
}

void ReadValue(const TypeData& t, void* v, const Json& j, const std::string& where, Reading* reading) try {
  switch (t.kind) {
    case TypeData::Bool:
      *(bool*)v = j.is_number() ? j.get<int>() != 0 : j.get<bool>();
      break;
    case TypeData::Int:
      if (t.size == 8) *(std::int64_t*)v = j;
      else *(int*)v = j;
      break;
    case TypeData::Float:
      if (t.size == 8) *(double*)v = j;
      else *(float*)v = j;
      break;
    case TypeData::Text:
      *(std::string*)v = j.is_null() ? "" : j.get<std::string>();
      break;
    case TypeData::Word:
      t.fromText(v, j.get<std::string>());
      break;
    case TypeData::Enum: {
      int value = -1;
      if (j.is_number()) {
        value = j;
      } else {
        bool isKnown = false;
        for (auto& e : EnumEntries(t.text, t.memberCount))
          if (e.name == j) value = e.value, isKnown = true;
        if (!isKnown) throw std::runtime_error("no value " + j.dump());
      }
      if (t.size == 1) *(std::uint8_t*)v = std::uint8_t(value);
      else *(int*)v = value;
      break;
    }
    case TypeData::List: {
      auto items = t.items(v, std::ptrdiff_t(j.size()));
      auto& e = t.element();
      for (std::size_t i = 0; i < items.count; ++i) ReadValue(e, (char*)items.first + i * e.size, j[i], where, reading);
      break;
    }
    case TypeData::Map:
      for (auto& [k, value] : j.items()) {
        alignas(16) char raw[64] = {};
        auto& key = t.key();
        std::string text = k;
        if (key.kind == TypeData::Enum) ReadValue(key, raw, Json(k), where, reading);
        else if (key.kind == TypeData::Int) *(int*)raw = std::stoi(k);
        ReadValue(t.element(), t.add(v, key.kind == TypeData::Text ? (void*)&text : raw), value, where, reading);
      }
      break;
    case TypeData::Class:
      if (j.is_string() && t.fromText) {
        t.fromText(v, j.get<std::string>());
        break;
      }
      if (j.is_array()) {
        for (std::size_t i = 0; i < j.size() && int(i) < t.memberCount; ++i)
          ReadValue(t.members[i].type(), PlaceOf(t.members[i], v), j[i], where, reading);
        break;
      }
      for (auto& [name, value] : j.items())
        if (!ReadMemberOf(*t.info, v, name, value, reading) && reading)
          Log::Error("{0} has no member {1}", where, name);
      CallHook(t, v, "AfterReading");
      break;
    case TypeData::Reference:
      if (reading) reading->FoundReference(t, v, j.get<std::string>());
      break;
    case TypeData::Event:
      if (reading)
        for (auto& line : j) reading->FoundCall(t, v, line.get<std::string>());
      break;
    case TypeData::Void:
      break;
  }
} catch (const std::exception& e) {
  Log::Error("{0}: {1}", where, e.what());
}

std::string ToJson(const void* v, const TypeData& t) { return WriteValue(t, const_cast<void*>(v)).dump(); }
void FromJson(std::string_view json, void* v, const TypeData& t) {
  ReadValue(t, v, Json::parse(json, nullptr, true, true), InfoOf(t).name, nullptr);
}
