// The offer to remove ads for good, between a level and what comes next.
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "engine/Text.h"
#include "store/purchase/PurchaserManager.h"

class RemoveAdsPopup : public PopupEnums {
  void OnShown() override { priceText->Text = PurchaserManager::GetPackagePrice("tumbix_501_removeads"); }

 public:
  Ref<Label> priceText;
};
DESCRIBE(RemoveAdsPopup, priceText)

// Whatever was bought has removed them.
static auto leave = PurchaserManager::OnPurchaseSuccess.Always([](const Receipt&, bool) {
  auto windows = WindowManager::Instance;
  if (windows && windows->IsOpen(windows->removeAdsPopup)) windows->CloseWindow(windows->removeAdsPopup);
});
