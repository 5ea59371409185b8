// The kinds of balls that a tool can be used on: those of a list, or all others.
#pragma once
#include <string>
#include <vector>

struct BoosterAffectedTypes {
  bool ShouldAccept(const std::string& mainType) const;

  bool IsWhiteList = false;
  std::vector<std::string> TypesToAccept;  // or, without a white list, those not to
};
