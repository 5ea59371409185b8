// The piggy bank's window: the bank and the one after it, or what it is all about. That comes first the first time.
#pragma once
#include "app/popups/PopupEnums.h"

class PiggyBankPopup : public PopupEnums {
 public:
  void OpenInfo();
  void CloseInfo();
  Ref<Object> generalPopup, infoPopup;

 private:
  void OnShown() override;
};
