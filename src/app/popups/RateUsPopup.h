// Asks for a rating in the store: five stars to press.
#pragma once
#include "app/popups/PopupEnums.h"

class RateUsPopup : public PopupEnums {
 public:
  Ref<Object> Stars;

 private:
  void OnShown() override;
};
