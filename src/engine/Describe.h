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

struct NeededRows;
struct TypeData;
class Routine;
class Running;
template <class T> class Task;
template <class T> struct TypeOf;
std::string ToJson(const void* value, const TypeData& type);
void FromJson(std::string_view json, void* value, const TypeData& type);

// Records as JSON: members in the order of their line, unknown ones ignored, absent ones left alone. A member of the
// wrong kind keeps its default, with a line in the log; a text that is no JSON at all fails. If the record describes
// operations BeforeWriting or AfterReading, they are called.
template <class T> std::string ToJson(const T& record) { return ToJson(&record, TypeOf<T>::Get()); }
template <class T> T FromJson(std::string_view json) {
  T record{};
  FromJson(json, &record, TypeOf<T>::Get());
  return record;
}

// --- what DESCRIBE makes: constant tables, walked by code that is compiled once

using TypeSource = const TypeData& (*)();

// Gives an operation its arguments and takes its answer.
struct Caller {
  virtual void GiveArgument(int number, const TypeData& type, void* value) = 0;
  virtual void TakeAnswer(const TypeData& type, void* value) = 0;

 protected:
  ~Caller() = default;
};
struct CallData {
  void (*call)(void* self, const void* function, Caller& caller);
  TypeSource answer;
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
  using Visit = Function<void(const void* key, void* value)>;

  const char* text;  // the compiler's own words, from which names are read
  Kind kind;
  std::uint32_t size;
  bool isSigned = true;  // of Int and Enum
  bool isPlain = false;  // of what FromText makes: can be copied byte by byte
  const std::type_info* info = nullptr;
  Entity* (*create)() = nullptr;

  const MemberData* members = nullptr;
  int memberCount = 0;
  int firstValue = 0;  // of an enumeration

  TypeSource element = nullptr, key = nullptr;
  Items (*items)(void* list, std::ptrdiff_t newCount) = nullptr;  // below zero: leave the list as it is
  void* (*add)(void* map, const void* key) = nullptr;             // no key: clear the map
  void (*visit)(void* map, const Visit& visit) = nullptr;
  bool isSpread = false;               // a map whose rows stand in the record around it
  const NeededRows* needed = nullptr;  // of a table that must be complete
  int neededCount = 0;

  Entity* (*referred)(const void* reference) = nullptr;
  void (*refer)(void* reference, Entity* to) = nullptr;  // to none if it is of another class

  void (*connect)(void* event, Entity* owner, Function<void()> handler) = nullptr;

  void (*fromText)(void* value, std::string_view text) = nullptr;
  std::string (*toText)(const void* value) = nullptr;
  bool (*isMissing)(std::string_view text) = nullptr;  // whether that names something that isn't there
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

template <class T>
requires std::is_arithmetic_v<T>
struct TypeOf<T> {
  static constexpr TypeData type{.text = "number",
                                 .kind = std::is_same_v<T, bool>       ? TypeData::Bool
                                         : std::is_floating_point_v<T> ? TypeData::Float
                                                                       : TypeData::Int,
                                 .size = sizeof(T),
                                 .isSigned = std::is_signed_v<T>};
  static const TypeData& Get() { return type; }
};
template <class E>
requires std::is_enum_v<E>
struct TypeOf<E> {
  static constexpr TypeData type{.text = enumText<E>,
                                 .kind = TypeData::Enum,
                                 .size = sizeof(E),
                                 .isSigned = std::is_signed_v<std::underlying_type_t<E>>,
                                 .info = &typeid(E),
                                 .firstValue = EnumRange<E>::first};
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
    auto& m = *static_cast<OrderedMap<K, V>*>(map);
    if (key) return &m[*static_cast<const K*>(key)];
    m.Clear();
    return nullptr;
  }
  static void Visit(void* map, const TypeData::Visit& visit) {
    for (auto& [key, value] : *static_cast<OrderedMap<K, V>*>(map)) visit(&key, &value);
  }
  static constexpr TypeData type{.text = "map",
                                 .kind = TypeData::Map,
                                 .size = sizeof(OrderedMap<K, V>),
                                 .element = &TypeOf<V>::Get,
                                 .key = &TypeOf<K>::Get,
                                 .add = &Add,
                                 .visit = &Visit};
  static const TypeData& Get() { return type; }
};
template <class T> struct TypeOf<Ref<T>> {
  static_assert(
      requires { sizeof(T); }, "include the header of the class that this Ref refers to");
  static Entity* Referred(const void* reference) {
    T* thing = static_cast<const Ref<T>*>(reference)->Get();
    if constexpr (std::is_base_of_v<Entity, T>) return thing;
    else return dynamic_cast<Entity*>(thing);  // an interface
  }
  static void Refer(void* reference, Entity* to) { *static_cast<Ref<T>*>(reference) = dynamic_cast<T*>(to); }
  static constexpr TypeData type{.text = "reference",
                                 .kind = TypeData::Reference,
                                 .size = sizeof(Ref<T>),
                                 .info = &typeid(T),
                                 .referred = &Referred,
                                 .refer = &Refer};
  static const TypeData& Get() { return type; }
};

// A value that is written as one text: an asset, a layer, a moment. FromText fails on a text that makes no sense. One
// that can name something missing, such as an asset, says so in `bool IsMissing() const`.
template <class T>
concept Word = requires(const T& value, std::string_view text) {
  T::FromText(text);
  value.ToText();
};
template <class T> void ReadWord(void* value, std::string_view text) { *static_cast<T*>(value) = T::FromText(text); }
template <class T> bool IsWordMissing(std::string_view text) {
  [[maybe_unused]] T value = T::FromText(text);
  if constexpr (requires { value.IsMissing(); }) return value.IsMissing();
  else return false;
}
template <Word T> struct TypeOf<T> {
  static constexpr TypeData type{
      .text = "word",
      .kind = TypeData::Word,
      .size = sizeof(T),
      .isPlain = std::is_trivially_copyable_v<T>,
      .info = &typeid(T),
      .fromText = &ReadWord<T>,
      .toText = [](const void* value) -> std::string { return static_cast<const T*>(value)->ToText(); },
      .isMissing = &IsWordMissing<T>};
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
template <class T> struct TypeOf<Task<T>> {  // as an answer: nobody waits for it
  static const TypeData& Get() { return TypeOf<void>::Get(); }
};
template <> struct TypeOf<Running> : TypeOf<Task<void>> {};

template <class R, class... A> struct SignatureOf {
  struct Any {};
  template <class T> using Kept = std::conditional_t<std::is_same_v<T, std::string_view>, std::string, T>;
  template <class T> struct Argument {
    T value{};
    Argument(Caller& caller, int number) { caller.GiveArgument(number, TypeOf<T>::Get(), &value); }
    T& Get() { return value; }
  };
  static void Call(void* self, const void* function, Caller& caller) {
    R (Any::*f)(A...);
    __builtin_memcpy(&f, function, sizeof f);
    auto call = [self = static_cast<Any*>(self), f](auto&... arguments) -> R { return (self->*f)(arguments...); };
    Call(call, caller, std::index_sequence_for<A...>());
  }
  static void CallStatic(void*, const void* function, Caller& caller) {
    Call(*static_cast<R (*const*)(A...)>(function), caller, std::index_sequence_for<A...>());
  }
  template <class F, std::size_t... I> static void Call(F call, Caller& caller, std::index_sequence<I...>) {
    if constexpr (std::is_void_v<R>) {
      call(Argument<Kept<std::remove_cvref_t<A>>>(caller, I).Get()...);
    } else {
      std::remove_cvref_t<R> answer = call(Argument<Kept<std::remove_cvref_t<A>>>(caller, I).Get()...);
      caller.TakeAnswer(TypeOf<std::remove_cvref_t<R>>::Get(), &answer);
    }
  }
  static constexpr TypeSource parameters[sizeof...(A) + 1]{&TypeOf<Kept<std::remove_cvref_t<A>>>::Get..., nullptr};
  static constexpr CallData value{&Call, &TypeOf<std::remove_cvref_t<R>>::Get, parameters, sizeof...(A)};
  static constexpr CallData staticValue{&CallStatic, &TypeOf<std::remove_cvref_t<R>>::Get, parameters, sizeof...(A)};
};

// Members that T has from a base count from where T begins, not from where the base does.
template <class T, class F, class C> constexpr auto PointerIn(F C::*member) -> F T::* { return member; }
template <class T, class F> constexpr F* PointerIn(F* member) { return member; }
template <class T, auto M> inline constexpr auto pointerTo = PointerIn<T>(M);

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

template <class R, class... A> constexpr MemberData MemberAt(R (*const* p)(A...)) {
  return {p, nullptr, &SignatureOf<R, A...>::staticValue, true};
}

template <class T, auto... M> struct Described {  // its explicit instantiation may name private members
  static constexpr const char* Text() { return __PRETTY_FUNCTION__; }
  static constexpr auto Create() -> Entity* (*)() {
    if constexpr (std::is_base_of_v<Entity, T> && std::is_default_constructible_v<T> && !std::is_abstract_v<T>)
      return []() -> Entity* { return new T; };
    else return nullptr;
  }
  static constexpr bool hasText = requires(std::string_view text) { T::FromText(text); };
  static constexpr auto FromText() -> void (*)(void*, std::string_view) {
    if constexpr (hasText) return &ReadWord<T>;
    else return nullptr;
  }
  static constexpr auto IsMissing() -> bool (*)(std::string_view) {
    if constexpr (hasText) return &IsWordMissing<T>;
    else return nullptr;
  }
  static constexpr MemberData members[]{MemberAt(&pointerTo<T, M>)..., {}};
  static constexpr TypeData type{.text = Text(),
                                 .kind = TypeData::Class,
                                 .size = sizeof(T),
                                 .isPlain = std::is_trivially_copyable_v<T>,
                                 .info = &typeid(T),
                                 .create = Create(),
                                 .members = members,
                                 .memberCount = sizeof...(M),
                                 .fromText = FromText(),
                                 .isMissing = IsMissing()};
  [[gnu::used]] friend const TypeData& DescriptionOf(TypeTag<T>) { return type; }
  static const TypeEntry entry;
};
template <class T, auto... M> const TypeEntry Described<T, M...>::entry{DescriptionOf(TypeTag<T>())};

#define DESCRIBE(Class, ...) template struct Described<Class DESCRIBE_EACH(Class, __VA_ARGS__)>;

#define DESCRIBE_EACH(Class, ...) __VA_OPT__(DESCRIBE_5(DESCRIBE_ONE(Class, __VA_ARGS__)))
#define DESCRIBE_ONE(Class, member, ...) , &Class::member __VA_OPT__(DESCRIBE_NEXT DESCRIBE_NOTHING(Class, __VA_ARGS__))
#define DESCRIBE_NEXT() DESCRIBE_ONE
#define DESCRIBE_NOTHING ()
#define DESCRIBE_5(...) DESCRIBE_4(DESCRIBE_4(DESCRIBE_4(DESCRIBE_4(__VA_ARGS__))))
#define DESCRIBE_4(...) DESCRIBE_3(DESCRIBE_3(DESCRIBE_3(DESCRIBE_3(__VA_ARGS__))))
#define DESCRIBE_3(...) DESCRIBE_2(DESCRIBE_2(DESCRIBE_2(DESCRIBE_2(__VA_ARGS__))))
#define DESCRIBE_2(...) DESCRIBE_1(DESCRIBE_1(DESCRIBE_1(DESCRIBE_1(__VA_ARGS__))))
#define DESCRIBE_1(...) __VA_ARGS__
