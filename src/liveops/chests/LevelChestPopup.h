// Tells of a chest further up the road when it will open.
#pragma once
#include "app/popups/PopupEnums.h"
#include "foundation/text/Localization.h"

class LevelChestPopup : public PopupEnums {
 public:
  void UpdateText(int level) {
    title->UpdateText();
    description->UpdateText(usePreviousLevelNumber ? level - 1 : level);
  }
  Ref<Localization> title, description;
  bool usePreviousLevelNumber = false;  // that must be won for it
};
