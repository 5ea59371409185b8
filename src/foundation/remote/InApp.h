// The packages of the coin store.
#pragma once
#include "engine/Complete.h"
#include "foundation/remote/ConceptEnum.h"
#include "foundation/remote/PackageContents.h"

enum class InAppEnum {
  NORMAL_SMALL,
  NORMAL_MEDIUM,
  NORMAL_LARGE,
  NORMAL_XLARGE,
  NORMAL_XXLARGE,
  NORMAL_EXTRA,
  BANNER_SMALL,
  BANNER_MEDIUM,
  BANNER_LARGE,
  BANNER_XLARGE,
  BANNER_XXLARGE,
  BANNER_EXTRA,
  BLANK,  // no package
  REMOVE_ADS,
};

class InApp : public PackageContents {
 public:
  InAppEnum inApp = InAppEnum::NORMAL_SMALL;
};

struct TotalInApps {
  TotalInApps();  // an empty one of each kind
  ConceptEnum concept_ = ConceptEnum::Blank;
  Complete<std::vector<InApp>, By<"inApp", Each<InAppEnum, InAppEnum::BLANK>>> inApps;
};
