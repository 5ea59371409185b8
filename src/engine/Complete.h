// Tables that have a row for each value of an enumeration. The type with which one is read says so, and names the
// values that need none:
//
//   Complete<OrderedMap<NewEventType, EventLook>, Each<NewEventType, NewEventType::blank>>
//   Complete<std::vector<TutorialInfo>, Each<Tutorial>>                            a list in the order of the values
//   Complete<std::vector<Product>, By<"inApp", Each<InAppEnum, InAppEnum::BLANK>>>   whose rows say what they are for
//   Complete<std::vector<KeyRow>, InOrder<"EntryName", Each<PlayerPrefsEnums>>>
//                                                                                    both: code finds them by place
//
// --check-content names each value that lacks its row or has it in another's place, and so does the log when the table
// is read in play. In a map, a row can be null: the value is there, and needs nothing.
#pragma once
#include "engine/Describe.h"

struct NeededRows {
  const char* text;  // of the enumeration
  int first;
  bool (*isNeeded)(int value);
  const char* member = nullptr;  // in which the rows of a list name their value; none: they are in order
  bool isInOrder = false;        // they are in order as well
};

template <class E, E... Without> struct Each {
  static constexpr NeededRows rows{enumText<E>, EnumRange<E>::first,
                                   [](int value) { return ((value != int(Without)) && ...); }};
};
template <auto IsNeeded> struct EachThat;  // of a function of the value
template <class E, bool (*IsNeeded)(E)> struct EachThat<IsNeeded> {
  static constexpr NeededRows rows{enumText<E>, EnumRange<E>::first, [](int value) { return IsNeeded(E(value)); }};
};

template <std::size_t N> struct MemberName {
  constexpr MemberName(const char (&name)[N]) { std::copy_n(name, N, text); }
  char text[N];
};
template <MemberName Member, class Values> struct By {
  static constexpr NeededRows rows{Values::rows.text, Values::rows.first, Values::rows.isNeeded, Member.text};
};
template <MemberName Member, class Values> struct InOrder {
  static constexpr NeededRows rows{Values::rows.text, Values::rows.first, Values::rows.isNeeded, Member.text, true};
};

template <class Rows, class... Values> struct Complete : Rows {
  using Rows::Rows;
  using Rows::operator=;
};
template <class Rows, class... Values> struct TypeOf<Complete<Rows, Values...>> {
  static const TypeData& Get() {
    static constexpr NeededRows needed[]{Values::rows...};
    static const TypeData type = [] {
      TypeData rows = TypeOf<Rows>::Get();
      rows.needed = needed;
      rows.neededCount = sizeof...(Values);
      return rows;
    }();
    return type;
  }
};

// A map by an enumeration whose rows stand in the record around it, behind the name of the member: in `Spread<...>
// price` the row of Rake is "price_Rake".
template <class Map> struct Spread : Map { using Map::Map; };
template <class Map> struct TypeOf<Spread<Map>> {
  static const TypeData& Get() {
    static const TypeData type = [] {
      TypeData map = TypeOf<Map>::Get();
      map.isSpread = true;
      return map;
    }();
    return type;
  }
};
