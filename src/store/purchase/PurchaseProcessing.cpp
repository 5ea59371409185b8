// The window that shows while the device's store has the word: neither the back key nor a tap beside it closes it.
#include "app/popups/PopupEnums.h"

class PurchaseProcessing : public PopupEnums {
  bool IsDeviceBackSafe() const override { return false; }
};
DESCRIBE(PurchaseProcessing)
