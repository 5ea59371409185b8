#include "engine/data/Description.h"

#include <cxxabi.h>

#include <typeindex>

using abi::__si_class_type_info, abi::__vmi_class_type_info;

static std::vector<const TypeData*>& Known() {
  static std::vector<const TypeData*> all;
  return all;
}
TypeEntry::TypeEntry(const TypeData& type) { Known().push_back(&type); }
std::vector<const TypeData*> AllTypes() { return Known(); }

// --- names, out of texts such as "... [with T = Chest; auto ...M = {&Chest::Lid, (& Chest::Coins)}]"
static std::string LastName(std::string_view words) {
  while (!words.empty() && (words.back() == ')' || words.back() == ' ')) words.remove_suffix(1);
  auto at = words.find_last_of(":&) ");
  return std::string(at == words.npos ? words : words.substr(at + 1));
}
static std::vector<std::string_view> Listed(std::string_view text) {  // what stands between the last braces
  text = text.substr(0, text.rfind('}'));
  text.remove_prefix(text.rfind("= {") + 3);
  std::vector<std::string_view> parts;
  int depth = 0;
  std::size_t from = 0;
  for (std::size_t i = 0; i <= text.size(); ++i) {
    if (i == text.size() || (text[i] == ',' && !depth)) {
      if (i > from) parts.push_back(text.substr(from, i - from));
      from = i + 2;
    } else if (text[i] == '<') {
      ++depth;
    } else if (text[i] == '>') {
      --depth;
    }
  }
  return parts;
}

const TypeInfo& InfoOf(const TypeData& type) {
  static std::map<const TypeData*, TypeInfo> infos;
  auto [at, isNew] = infos.try_emplace(&type);
  auto& info = at->second;
  if (!isNew) return info;
  info.type = &type;
  std::string_view text = type.text;
  if (type.kind != TypeData::Class) {
    info.name = text;
    return info;
  }
  auto from = text.find("[with T = ") + 10;
  info.name = LastName(text.substr(from, text.find("; auto", from) - from));
  for (auto m : Listed(text)) info.members.push_back(LastName(m));
  return info;
}

const std::vector<EnumEntry>& EnumEntries(const char* text, int first) {
  static std::map<const char*, std::vector<EnumEntry>> all;
  auto [at, isNew] = all.try_emplace(text);
  if (isNew)
    for (int value = first; auto v : Listed(text)) {
      if (v[0] != '(') at->second.push_back({LastName(v), value});
      ++value;
    }
  return at->second;
}
std::string EnumName(const char* text, int first, int value) {
  for (auto& e : EnumEntries(text, first))
    if (e.value == value) return e.name;
  return std::to_string(value);
}

// --- classes
const TypeData* FindType(const std::type_info& info) {
  static std::map<std::type_index, const TypeData*> byInfo;
  if (byInfo.size() != Known().size())
    for (auto* t : Known()) byInfo[*t->info] = t;
  auto at = byInfo.find(info);
  return at == byInfo.end() ? nullptr : at->second;
}
const TypeInfo* FindType(std::string_view name) {
  for (auto* t : Known())
    if (InfoOf(*t).name == name) return &InfoOf(*t);
  return nullptr;
}

using Visit = Function<bool(const TypeData&, void*)>;
static bool Walk(const std::type_info& info, void* object, Visit& visit) {
  if (auto* one = dynamic_cast<const __si_class_type_info*>(&info)) {
    if (Walk(*one->__base_type, object, visit)) return true;
  } else if (auto* many = dynamic_cast<const __vmi_class_type_info*>(&info)) {
    for (unsigned i = 0; i < many->__base_count; ++i) {
      auto& base = many->__base_info[i];
      void* part = object ? static_cast<char*>(object) + base.__offset() : nullptr;
      if (Walk(*base.__base_type, part, visit)) return true;
    }
  }
  auto* type = FindType(info);
  return type && visit(*type, object);
}
bool ForLineage(const std::type_info& info, void* object, Visit visit) { return Walk(info, object, visit); }

bool IsKindOf(const std::type_info& type, const std::type_info& base) {
  if (type == base) return true;
  if (auto* one = dynamic_cast<const __si_class_type_info*>(&type)) return IsKindOf(*one->__base_type, base);
  if (auto* many = dynamic_cast<const __vmi_class_type_info*>(&type))
    for (unsigned i = 0; i < many->__base_count; ++i)
      if (IsKindOf(*many->__base_info[i].__base_type, base)) return true;
  return false;
}

void* PlaceOf(const MemberData& member, void* object) {
  if (member.isStatic) return *static_cast<void* const*>(member.pointer);
  std::ptrdiff_t offset;
  std::memcpy(&offset, member.pointer, sizeof offset);
  return static_cast<char*>(object) + offset;
}
