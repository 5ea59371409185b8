/*
 * Finds the names, places and operations of described classes from the texts and pointers in their
 * descriptions and from C++ type information. TypeEntry objects fill one list of types, which the
 * two FindType functions index by type_info and by name. InfoOf walks through a class and its
 * bases and keeps the resulting ClassInfo for good. These tables grow on first use without a lock,
 * so they belong to one thread. The index by name is filled just once, so types must be registered
 * before the first lookup by name.
 */
#include "engine/data/Description.h"

#include <cxxabi.h>

#include <typeindex>
#include <unordered_map>

#include "engine/Log.h"
#include "engine/Routine.h"

using abi::__si_class_type_info, abi::__vmi_class_type_info;

const TypeData& DescriptionOf(TypeTag<void>) {
  static constexpr TypeData type{.text = "nothing", .kind = TypeData::Void, .size = 0};
  return type;
}
const TypeData& DescriptionOf(TypeTag<Routine>) {
  // Void in kind, so it is neither written nor shown as a value, but it keeps its real size.
  static constexpr TypeData type{.text = "routine", .kind = TypeData::Void, .size = sizeof(Routine)};
  return type;
}
const TypeData& DescriptionOf(TypeTag<std::string>) {
  static constexpr TypeData type{.text = "text", .kind = TypeData::Text, .size = sizeof(std::string)};
  return type;
}

// The list lives inside a function so that it exists as soon as the first TypeEntry needs it,
// whatever order global objects are built in.
static std::vector<const TypeData*>& Registered() {
  static std::vector<const TypeData*> all;
  return all;
}
TypeEntry::TypeEntry(const TypeData& type) { Registered().push_back(&type); }
const std::vector<const TypeData*>& AllTypes() { return Registered(); }

// --- names, out of texts such as "... [with T = Chest; auto ...M = {&Chest::Lid, (& Chest::Coins)}]"
static std::string_view WithoutArguments(std::string_view name) {  // "Add<int>" is Add
  // Goes backwards and counts brackets, so nested arguments such as "Add<List<int>>" go as a
  // whole.
  int depth = 0;
  while (!name.empty() && (depth || name.back() == '>')) {
    depth += (name.back() == '>') - (name.back() == '<');
    name.remove_suffix(1);
  }
  return name;
}
// "(& Chest::Coins)" loses its bracket and then all up to the last colon, which leaves "Coins".
static std::string LastName(std::string_view words) {
  while (!words.empty() && (words.back() == ')' || words.back() == ' ')) words.remove_suffix(1);
  words = WithoutArguments(words);
  auto at = words.find_last_of(":&) ");
  return std::string(at == words.npos ? words : words.substr(at + 1));
}

static std::string NameInData(std::string_view words) {  // concept_ is "concept", which C++ keeps for itself
  auto name = LastName(words);
  if (name.ends_with('_')) name.pop_back();
  return name;
}

// The views point into text, which must outlive them. Their order is that of the members or enum
// values in the description, and callers count on it.
static std::vector<std::string_view> NamesIn(std::string_view text) {  // what stands between the last braces
  text = text.substr(0, text.rfind('}'));
  text.remove_prefix(text.rfind("= {") + 3);
  std::vector<std::string_view> names;
  int depth = 0;
  std::size_t from = 0;
  for (std::size_t i = 0; i <= text.size(); ++i) {
    // A comma inside angle brackets belongs to a type and doesn't divide names. The end of the
    // text closes the last name, and an empty list gives none.
    if (i == text.size() || (text[i] == ',' && !depth)) {
      if (i > from) names.push_back(text.substr(from, i - from));
      // Skips the comma and the space after it.
      from = i + 2;
    } else if (text[i] == '<') {
      ++depth;
    } else if (text[i] == '>') {
      --depth;
    }
  }
  return names;
}

static std::string ClassName(const TypeData& type) {
  std::string_view text = type.text;
  text.remove_prefix(text.find("[with T = ") + 10);
  text = text.substr(0, text.find("; auto"));
  constexpr std::string_view unnamed = "{anonymous}::";
  if (text.starts_with(unnamed)) text.remove_prefix(unnamed.size());
  return std::string(text);
}

// Kept by the address of the text, not by its letters, so first matters only on the first call for
// it. The returned reference stays good, as this map never moves its elements.
const std::vector<EnumEntry>& EnumEntries(const char* text, int first) {
  static std::unordered_map<const char*, std::vector<EnumEntry>> all;
  auto [at, isNew] = all.try_emplace(text);
  if (!isNew) return at->second;
  int value = first;
  for (auto name : NamesIn(text)) {
    bool hasName = name[0] != '(';  // others look like (Mood)3
    if (hasName) at->second.push_back({LastName(name), value});
    // Values without a name count as well: with first 0, "Mood::Calm, (Mood)1, Mood::Sad" gives
    // Calm 0 and Sad 2.
    ++value;
  }
  return at->second;
}
// A value without a name comes back as its number.
std::string EnumName(const char* text, int first, int value) {
  auto& entries = EnumEntries(text, first);  // in the order of their values
  auto entry = std::ranges::lower_bound(entries, value, {}, &EnumEntry::value);
  return entry != entries.end() && entry->value == value ? entry->name : std::to_string(value);
}

// --- classes
static const TypeData* FindType(const std::type_info& info) {
  static std::unordered_map<std::type_index, const TypeData*> types;
  // Filled again when more types have been registered than it knows, so types that come later are
  // found too.
  if (types.size() < Registered().size())
    for (auto* type : Registered()) types[*type->info] = type;
  auto at = types.find(info);
  return at == types.end() ? nullptr : at->second;
}

const TypeData* FindType(std::string_view name) {
  static std::unordered_map<std::string, const TypeData*> types;
  if (types.empty())
    for (auto* type : Registered()) {
      auto [at, isNew] = types.try_emplace(ClassName(*type), type);
      // The class registered first keeps the name.
      if (!isNew) Log::Error("there are two classes {0}", at->first);
    }
  auto at = types.find(std::string(name));
  return at == types.end() ? nullptr : at->second;
}

// Calls visit(base, offset) for each direct base.
template <class F> static void ForBases(const std::type_info& info, F visit) {
  // The type information of the Itanium C++ ABI: one plain base lies at offset 0, several are
  // listed with their offsets. A class without bases is neither kind, so nothing is visited.
  if (auto* one = dynamic_cast<const __si_class_type_info*>(&info)) {
    visit(*one->__base_type, 0);
  } else if (auto* several = dynamic_cast<const __vmi_class_type_info*>(&info)) {
    for (unsigned i = 0; i < several->__base_count; ++i) {
      auto& base = several->__base_info[i];
      visit(*base.__base_type, base.__offset());
    }
  }
}

// Bases come first, so a class's own members stand behind those it hides, which FindLast relies
// on. Offsets add up: a base at 8 inside a part at 16 is at 24. A class without a description
// still passes on what its bases have.
static void Collect(const std::type_info& info, std::ptrdiff_t offset, ClassInfo& all) {
  ForBases(info, [&](const std::type_info& base, std::ptrdiff_t at) { Collect(base, offset + at, all); });
  auto* type = FindType(info);
  if (!type) return;
  auto names = NamesIn(type->text);
  for (int i = 0; i < type->memberCount; ++i) {
    auto& data = type->members[i];
    if (data.signature) {
      // The offset is kept beside the pointer, since the operation must be called on the part of
      // the object that declares it.
      all.operations.push_back({LastName(names[i]), data.signature, data.pointer, offset, data.isStatic});
      continue;
    }
    MemberInfo member{NameInData(names[i]), &data.type(), offset, nullptr};
    if (data.isStatic) {
      // For a static member the description points to a pointer, which holds the member's address.
      member.shared = *static_cast<void* const*>(data.pointer);
    } else {
      std::ptrdiff_t inPart;  // which is what a pointer to a member is
      std::memcpy(&inPart, data.pointer, sizeof inPart);
      member.offset += inPart;
    }
    all.members.push_back(std::move(member));
  }
}

const ClassInfo& InfoOf(const std::type_info& info) {
  static std::unordered_map<std::type_index, std::unique_ptr<ClassInfo>> all;
  auto& known = all[info];
  // Empty for a class asked for the first time, and still empty if collecting threw, so the next
  // call tries again. The ClassInfo has its own allocation, and references to it stay good as the
  // map grows.
  if (known) return *known;
  auto made = std::make_unique<ClassInfo>();
  auto* type = FindType(info);
  made->name = type ? ClassName(*type) : ReadableName(info);
  Collect(info, 0, *made);
  return *(known = std::move(made));
}

// Searches from the back, where the class's own entries are.
template <class T> static const T* FindLast(const std::vector<T>& all, std::string_view name) {
  auto at = std::find_if(all.rbegin(), all.rend(), [&](auto& one) { return one.name == name; });
  return at == all.rend() ? nullptr : &*at;
}
// True for "Coins_Gold" if the spread map is Coins and its key enum has a value named Gold.
bool MemberInfo::IsRow(std::string_view wanted) const {
  if (!type->isSpread || !wanted.starts_with(name + '_')) return false;
  auto& key = type->key();
  return std::ranges::count(EnumEntries(key.text, key.firstValue), wanted.substr(name.size() + 1), &EnumEntry::name) >
         0;
}
const MemberInfo* ClassInfo::FindMember(std::string_view wanted) const { return FindLast(members, wanted); }
const OperationInfo* ClassInfo::FindOperation(std::string_view wanted) const { return FindLast(operations, wanted); }

// A class counts as a kind of itself, and bases are followed to any depth.
bool IsKindOf(const std::type_info& type, const std::type_info& base) {
  bool isKind = type == base;
  ForBases(type, [&](const std::type_info& one, std::ptrdiff_t) { isKind = isKind || IsKindOf(one, base); });
  return isKind;
}

void CallHooks(const std::type_info& type, void* record, std::string_view name) {
  // Hooks take nothing and their answers are dropped, so both ways of passing values do nothing.
  struct : Caller {
    void GiveArgument(int, const TypeData&, void*) override {}
    void TakeAnswer(const TypeData&, void*) override {}
  } silent;
  // If a base and the class both have this hook, both are called, the base's first.
  for (auto& operation : InfoOf(type).operations)
    if (operation.name == name) operation.Call(record, silent);
}
