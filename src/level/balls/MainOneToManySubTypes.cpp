/*
 * Tests a ball's kind against filters. A filter for "Normal" without sub types accepts every
 * "Normal" ball, and one listing two accepts just those. An empty list of filters, by contrast,
 * matches nothing.
 */
#include "level/balls/MainOneToManySubTypes.h"

#include <algorithm>

#include "engine/Describe.h"

DESCRIBE(MainOneToManySubTypes, MainTypeToFilter, SubTypesToFilter)

bool MainOneToManySubTypes::Matches(const std::string& mainType, const std::string& subType) const {
  if (mainType != MainTypeToFilter) return false;
  return SubTypesToFilter.empty() ||
         std::find(SubTypesToFilter.begin(), SubTypesToFilter.end(), subType) != SubTypesToFilter.end();
}

bool MatchesAny(const std::vector<MainOneToManySubTypes>& filters, const std::string& mainType,
                const std::string& subType) {
  return std::any_of(filters.begin(), filters.end(), [&](auto& filter) { return filter.Matches(mainType, subType); });
}
