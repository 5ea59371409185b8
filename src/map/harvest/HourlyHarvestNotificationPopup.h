// Asks whether the game may send notifications, and with that ends the lesson about the harvest. Whoever closes it has
// said no.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/Text.h"

class HourlyHarvestNotificationPopup : public PopupEnums {
 public:
  void SetInfoText(bool harvest) { informationText->Key = harvest ? harvestInfoText : dailyRewardInfoText; }

 private:
  Ref<Label> informationText;
  TextKey harvestInfoText, dailyRewardInfoText;
};
