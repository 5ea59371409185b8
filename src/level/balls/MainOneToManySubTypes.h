// Names balls by their kind: one main type with some of its sub types, or with all when none are listed.
#pragma once
#include <string>
#include <vector>

struct MainOneToManySubTypes {
  std::string MainTypeToFilter;
  std::vector<std::string> SubTypesToFilter;

  bool Matches(const std::string& mainType, const std::string& subType) const;
};
bool MatchesAny(const std::vector<MainOneToManySubTypes>& filters, const std::string& mainType,
                const std::string& subType);
