// Plays what two special balls do together where it stands, without the two.
#pragma once
#include "level/balls/special/ISpecialMergeMainAndSubTypes.h"

class ISpecialMerge {
 public:
  virtual ~ISpecialMerge() = default;
  // The kinds of the two; a disco ball comes second, and its colour counts.
  virtual void StartMerge(MainAndSubType first, MainAndSubType second) = 0;
};
