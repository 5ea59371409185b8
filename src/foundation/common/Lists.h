// What the game does with lists beyond the standard library.
#pragma once
#include <stdexcept>

#include "engine/Log.h"
#include "engine/Time.h"

template <class List> auto& RandomElement(List& list) {  // fails on an empty one
  if (list.empty()) throw std::out_of_range("there is nothing to choose from");
  return list[std::size_t(Random::Range(0, int(list.size())))];
}

template <class List> std::string ToPrettyString(const List& list) {  // "[Red, Green]"
  std::string text;
  for (auto& one : list) text += (text.empty() ? "" : ", ") + Printed(one).text;
  return "[" + text + "]";
}
