/*
 * Checks a ball's main type against a list that either admits or excludes.
 */
#include "level/tools/BoosterAffectedTypes.h"

#include "engine/Describe.h"

DESCRIBE(BoosterAffectedTypes, IsWhiteList, TypesToAccept)

bool BoosterAffectedTypes::ShouldAccept(const std::string& mainType) const {
  // An empty list admits nothing as a white list, and everything otherwise.
  return (std::ranges::count(TypesToAccept, mainType) > 0) == IsWhiteList;
}
