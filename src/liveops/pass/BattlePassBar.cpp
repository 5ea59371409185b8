// Offers the paid pass in the windows of a lost level and in the life shop. It is there only while it can be bought.
#include "engine/Component.h"
#include "liveops/pass/BattlePassManager.h"

class BattlePassBar : public Component {
 public:
  BattlePassPurchaseState purchaseState = BattlePassPurchaseState::PlayOnBar;  // where it stands
  Ref<Object> Offer;                                                           // what shows
  void OpenPurchasePopup() { BattlePassManager::Instance->OpenBattlePassPurchasePopup(purchaseState); }

 private:
  void OnEnabled() override {
    BattlePassManager::OnDataChanged.Add(this, &BattlePassBar::Show);
    Show();
  }
  void Show() { Offer->SetActive(BattlePassManager::Instance->BarCondition()); }
};
DESCRIBE(BattlePassBar, purchaseState, Offer, OpenPurchasePopup)
