// All labels that are active now.
#pragma once
#include <span>

#include "engine/Text.h"

class Labels {
 public:
  static std::span<Label* const> All();
  static void Fit();  // those that have changed, when all frames have their place
};
