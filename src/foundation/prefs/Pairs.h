// Numbers by name, stored as one text: "34.1,5-35.1,3-".
#pragma once
#include <string>

#include "engine/OrderedMap.h"

class Pairs {
 public:
  using Map = OrderedMap<std::string, int>;
  static Map Read(std::string_view text);  // half a pair is left out; of two with one name the later counts
  static std::string Write(const Map& pairs);
};
