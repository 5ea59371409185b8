// The first win of some levels brings a tool that the next one teaches.
#pragma once
#include "app/popups/PopupEnums.h"
#include "engine/View.h"
#include "foundation/rewards/GiftType.h"

class GiftBoosterPopup : public PopupEnums {  // before that of the won level
 public:
  void Show(GiftType tool);
  Ref<Picture> GiftBooster;
  Ref<Label> GiftBoosterNameText;
};
