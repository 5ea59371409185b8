// The windows around buying the season pass: its price, and the thanks, from which the player goes back to where the
// offer was.
#include "app/audio/AudioManager.h"
#include "app/popups/PopupEnums.h"
#include "app/popups/WindowManager.h"
#include "engine/Text.h"
#include "level/endings/PlayOn.h"
#include "liveops/pass/BattlePassManager.h"
#include "store/purchase/PurchaserManager.h"

class BattlePassPurchasePopup : public PopupEnums {
 public:
  void Buy() { BattlePassManager::BattlePassBuy(); }

 private:
  void OnShown() override {
    PurchaserManager::PricesChanged.Add(this, &BattlePassPurchasePopup::SetVisuals);
    SetVisuals();
  }
  void SetVisuals() {
    auto price = BattlePassManager::Price();
    buyButtonText->Key = price.empty() ? "buy" : "";
    buyButtonText->Text = price;
  }
  Ref<Label> buyButtonText;
};
DESCRIBE(BattlePassPurchasePopup, buyButtonText, Buy)

// A receipt that comes late finds the window closed, or still open.
static auto thank = BattlePassManager::VipStatusChanged.Always([] {
  auto windows = WindowManager::Instance;
  if (!windows || !BattlePassManager::IsPaidBattlePassBought()) return;
  auto offer = windows->battlePassPurchasePopup;
  if (!windows->IsOpen(offer)) return;
  windows->OpenWindow(windows->battlePassPurchaseClaim, WindowOpenOrders::Front);
  windows->CloseWindow(offer);
});

class BattlePassPurchaseClaimScreen : public PopupEnums {
 public:
  void BackgroundButtonClickActions() {
    bool isFromLostLevel = BattlePassManager::Instance->purchaseState == BattlePassPurchaseState::PlayOnBar;
    if (isFromLostLevel && PlayOn::IsNeeded()) PlayOn::PlayOnFunc(PlayOn::Moves, false);
    else WindowManager::Instance->CloseWindow(object);
  }

 private:
  void OnShown() override { AudioManager::Instance->PlaySoundOneShot(MapAudioNames::BattlePassPurchaseClaim); }
};
DESCRIBE(BattlePassPurchaseClaimScreen, BackgroundButtonClickActions)
