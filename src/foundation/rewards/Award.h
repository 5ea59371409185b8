// A bundle of gifts in the economy's data, for a video watched or a wheel turned.
#pragma once
#include "foundation/rewards/GiftBundle.h"

class Award : public GiftBundle {
 public:
  Award() = default;
  Award(std::string label, bool hideProperties, bool hideGeneric, bool hideInApp, std::string genericLabel)
      : label(std::move(label)),
        genericLabel(std::move(genericLabel)),
        HideProperties(hideProperties),
        HideGeneric(hideGeneric),
        HideInApp(hideInApp) {}

  std::string label, InAppName;

  // How the designers' editor shows it; the game reads none of these.
  std::string labelName, newLabel, genericLabel;
  bool HideProperties = true, HideGeneric = true, HideInApp = false;
};
