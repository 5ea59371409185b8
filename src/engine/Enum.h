// Names of enumerations; nothing needs to be written for one.
#pragma once
#include <optional>
#include <string>
#include <vector>

// Gets names from the compiler: a run of consecutive values becomes template arguments, and the
// function's own signature, as text, spells them out. AllOf, NameOf and ValueOf pass that text on
// with the run's first value. By default the run goes from -1 to 254.
template <class E> struct EnumRange { static constexpr int first = -1, count = 256; };  // specialise for wider ones

template <class E, E... V> constexpr const char* EnumText() { return __PRETTY_FUNCTION__; }
template <class E, int... I> constexpr const char* EnumText(std::integer_sequence<int, I...>) {
  return EnumText<E, E(EnumRange<E>::first + I)...>();
}
template <class E>
inline constexpr const char* enumText = EnumText<E>(std::make_integer_sequence<int, EnumRange<E>::count>());

struct EnumEntry {
  std::string name;
  int value;
};
const std::vector<EnumEntry>& EnumEntries(const char* text, int first);
std::string EnumName(const char* text, int first, int value);

template <class E> const std::vector<EnumEntry>& AllOf() { return EnumEntries(enumText<E>, EnumRange<E>::first); }
template <class E>
requires std::is_enum_v<E> std::string NameOf(E value) {
  return EnumName(enumText<E>, EnumRange<E>::first, int(value));
}
// Compares letter by letter, capitals too; a name that isn't there gives an empty optional.
template <class E> std::optional<E> ValueOf(std::string_view name) {
  for (auto& e : AllOf<E>())
    if (e.name == name) return E(e.value);
  return {};
}
