// What the engine knows of a class: one line in the class's source, outside any namespace.
//
//   DESCRIBE(Chest, Lid, Coins, isOpen, Open, AddCoins)
//
// names members and operations in any mix, private ones too. Templates and scenes set them, records are read and
// written by them, events in data and scenarios call them, the inspector shows them. Members of described bases come
// first. Enumerations need no line. An overloaded operation can't be named.
#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/Enum.h"
#include "engine/Event.h"
#include "engine/OrderedMap.h"
#include "engine/Ref.h"

struct TypeData;
template <class T> struct TypeOf;
std::string ToJson(const void* value, const TypeData& type);
void FromJson(std::string_view json, void* value, const TypeData& type);

// Records as JSON: members in the order of their line, unknown ones ignored, absent ones left alone.
template <class T> std::string ToJson(const T& record) { return ToJson(&record, TypeOf<T>::Get()); }
template <class T> T FromJson(std::string_view json) {
  T record;
  FromJson(json, &record, TypeOf<T>::Get());
  return record;
}

// --- Below is what DESCRIBE makes: constant tables, walked by code that is compiled once. ---------------------------

using TypeSource = const TypeData& (*)();

struct CallData {
  void (*call)(void* self, const void* function, void** arguments, void* result);
  TypeSource result;
  const TypeSource* parameters;
  int count;
};
struct MemberData {
  const void* pointer;        // where the pointer to member is
  TypeSource type;            // of a value
  const CallData* signature;  // of an operation
  bool isStatic;
};
struct TypeData {
  enum Kind : std::uint8_t { Void, Bool, Int, Float, Text, Enum, Class, List, Map, Reference, Event, Word };
  struct Items {
    void* first;
    std::size_t count;
  };
  const char* text;  // the compiler's own words, from which names are read
  Kind kind;
  std::uint32_t size;
  const std::type_info* info = nullptr;
  Entity* (*create)() = nullptr;
  const MemberData* members = nullptr;
  int memberCount = 0;
  TypeSource element = nullptr, key = nullptr;
  Items (*items)(void* list, std::ptrdiff_t newCount) = nullptr;  // below zero: leave the count
  void* (*add)(void* map, const void* key) = nullptr;
  void (*connect)(void* event, Entity* owner, Function<void()> handler) = nullptr;
  void (*fromText)(void* value, std::string_view text) = nullptr;
  std::string (*toText)(const void* value) = nullptr;
};
struct TypeEntry {
  explicit TypeEntry(const TypeData& type);
};

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wnon-template-friend"
template <class T> struct TypeTag {
  friend const TypeData& DescriptionOf(TypeTag<T>);  // "undefined reference" to this: a class without its DESCRIBE line
};
#pragma GCC diagnostic pop

template <class T> struct TypeOf {
  static const TypeData& Get() { return DescriptionOf(TypeTag<T>()); }
};

template <class E>
requires std::is_enum_v<E>
struct TypeOf<E> {
  static constexpr TypeData type{.text = enumText<E>,
                                 .kind = TypeData::Enum,
                                 .size = sizeof(E),
                                 .info = &typeid(E),
                                 .memberCount = EnumRange<E>::first};
  static const TypeData& Get() { return type; }
};
template <class T> struct TypeOf<std::vector<T>> {
  static TypeData::Items Items(void* list, std::ptrdiff_t newCount) {
    auto& l = *static_cast<std::vector<T>*>(list);
    if (newCount >= 0) l = std::vector<T>(newCount);
    return {l.data(), l.size()};
  }
  static constexpr TypeData type{.text = "list",
                                 .kind = TypeData::List,
                                 .size = sizeof(std::vector<T>),
                                 .element = &TypeOf<T>::Get,
                                 .items = &Items};
  static const TypeData& Get() { return type; }
};
template <class K, class V> struct TypeOf<OrderedMap<K, V>> {
  static void* Add(void* map, const void* key) {
    return &(*static_cast<OrderedMap<K, V>*>(map))[*static_cast<const K*>(key)];
  }
  static constexpr TypeData type{.text = "map",
                                 .kind = TypeData::Map,
                                 .size = sizeof(OrderedMap<K, V>),
                                 .element = &TypeOf<V>::Get,
                                 .key = &TypeOf<K>::Get,
                                 .add = &Add};
  static const TypeData& Get() { return type; }
};
template <class T> struct TypeOf<Ref<T>> {
  static_assert(
      requires { sizeof(T); }, "include the header of the class that this Ref refers to");
  static constexpr TypeData type{
      .text = "ref", .kind = TypeData::Reference, .size = sizeof(Ref<T>), .info = &typeid(T)};
  static const TypeData& Get() { return type; }
};

// A value that is written as one text: an asset, a layer, a moment.
template <class T>
concept Word = requires(const T& value, std::string_view text) {
  T::FromText(text);
  value.ToText();
};
template <class T> void ReadWord(void* value, std::string_view text) { *static_cast<T*>(value) = T::FromText(text); }
template <Word T> struct TypeOf<T> {
  static constexpr TypeData type{
      .text = "word",
      .kind = TypeData::Word,
      .size = sizeof(T),
      .info = &typeid(T),
      .fromText = &ReadWord<T>,
      .toText = [](const void* value) -> std::string { return static_cast<const T*>(value)->ToText(); }};
  static const TypeData& Get() { return type; }
};

template <class... A> struct TypeOf<Event<void(A...)>> {
  static void Connect(void* event, Entity* owner, Function<void()> handler) {
    static_cast<Event<void(A...)>*>(event)->Add(owner, [h = std::move(handler)](A...) { h(); });
  }
  static constexpr TypeData type{
      .text = "event", .kind = TypeData::Event, .size = sizeof(Event<void(A...)>), .connect = &Connect};
  static const TypeData& Get() { return type; }
};

template <class R, class... A> struct SignatureOf {
  struct Any {};
  static void Call(void* self, const void* function, void** arguments, void* result) {
    R (Any::*f)(A...);
    __builtin_memcpy(&f, function, sizeof f);
    Call(static_cast<Any*>(self), f, arguments, result, std::index_sequence_for<A...>());
  }
  template <std::size_t... I> static void Call(Any* self, R (Any::*f)(A...), [[maybe_unused]] void** a,
                                               [[maybe_unused]] void* result, std::index_sequence<I...>) {
    if constexpr (std::is_void_v<R>) (self->*f)(*static_cast<std::remove_cvref_t<A>*>(a[I])...);
    else *static_cast<std::remove_cvref_t<R>*>(result) = (self->*f)(*static_cast<std::remove_cvref_t<A>*>(a[I])...);
  }
  static constexpr TypeSource parameters[sizeof...(A) + 1]{&TypeOf<std::remove_cvref_t<A>>::Get..., nullptr};
  static constexpr CallData value{&Call, &TypeOf<std::remove_cvref_t<R>>::Get, parameters, sizeof...(A)};
};

template <auto M> inline constexpr auto pointerTo = M;
template <class C, class F> constexpr MemberData MemberAt(F C::*const* p) {
  return {p, &TypeOf<F>::Get, nullptr, false};
}
template <class F> constexpr MemberData MemberAt(F* const* p) { return {p, &TypeOf<F>::Get, nullptr, true}; }
template <class C, class R, class... A> constexpr MemberData MemberAt(R (C::*const* p)(A...)) {
  return {p, nullptr, &SignatureOf<R, A...>::value, false};
}
template <class C, class R, class... A> constexpr MemberData MemberAt(R (C::*const* p)(A...) const) {
  return {p, nullptr, &SignatureOf<R, A...>::value, false};
}

template <class T, auto... M> struct Described {  // its explicit instantiation may name private members
  static constexpr const char* Text() { return __PRETTY_FUNCTION__; }
  static constexpr auto Create() -> Entity* (*)() {
    if constexpr (std::is_base_of_v<Entity, T> && std::is_default_constructible_v<T> && !std::is_abstract_v<T>)
      return []() -> Entity* { return new T; };
    else return nullptr;
  }
  static constexpr auto FromText() -> void (*)(void*, std::string_view) {
    if constexpr (requires(std::string_view text) { T::FromText(text); }) return &ReadWord<T>;
    else return nullptr;
  }
  static constexpr MemberData members[]{MemberAt(&pointerTo<M>)..., {}};
  static constexpr TypeData type{.text = Text(),
                                 .kind = TypeData::Class,
                                 .size = sizeof(T),
                                 .info = &typeid(T),
                                 .create = Create(),
                                 .members = members,
                                 .memberCount = sizeof...(M),
                                 .fromText = FromText()};
  [[gnu::used]] friend const TypeData& DescriptionOf(TypeTag<T>) { return type; }
  static const TypeEntry entry;
};
template <class T, auto... M> const TypeEntry Described<T, M...>::entry{DescriptionOf(TypeTag<T>())};

#define DESCRIBE(Class, ...) template struct Described<Class DESCRIBE_EACH(Class, __VA_ARGS__)>;

#define DESCRIBE_EACH(Class, ...) __VA_OPT__(DESCRIBE_5(DESCRIBE_ONE(Class, __VA_ARGS__)))
#define DESCRIBE_ONE(Class, member, ...) , &Class::member __VA_OPT__(DESCRIBE_NEXT DESCRIBE_NOTHING(Class, __VA_ARGS__))
#define DESCRIBE_NEXT() DESCRIBE_ONE
#define DESCRIBE_NOTHING ()
#define DESCRIBE_5(...) DESCRIBE_4(DESCRIBE_4(DESCRIBE_4(__VA_ARGS__)))
#define DESCRIBE_4(...) DESCRIBE_3(DESCRIBE_3(DESCRIBE_3(DESCRIBE_3(__VA_ARGS__))))
#define DESCRIBE_3(...) DESCRIBE_2(DESCRIBE_2(DESCRIBE_2(DESCRIBE_2(__VA_ARGS__))))
#define DESCRIBE_2(...) DESCRIBE_1(DESCRIBE_1(DESCRIBE_1(DESCRIBE_1(__VA_ARGS__))))
#define DESCRIBE_1(...) __VA_ARGS__
