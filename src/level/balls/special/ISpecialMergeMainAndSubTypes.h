// Merged balls that act by the kinds of the two balls that they were.
#pragma once
#include <string>

struct MainAndSubType {
  MainAndSubType() {}
  MainAndSubType(std::string mainType, std::string subType)
      : MainType(std::move(mainType)), SubType(std::move(subType)) {}
  std::string MainType, SubType;
};

class ISpecialMergeMainAndSubTypes {
 public:
  virtual ~ISpecialMergeMainAndSubTypes() = default;
  // The first one's kind is passed on; a disco ball comes second.
  virtual void SetFirstAndSecondMergedSpecialBallsMainAndSubTypes(MainAndSubType first, MainAndSubType second) = 0;
};
