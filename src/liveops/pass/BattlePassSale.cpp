// The paid side of the season pass: one product, for the season that runs when its receipt comes.
#include "app/popups/WindowManager.h"
#include "engine/Storage.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/time/Clock.h"
#include "liveops/events/LifeController.h"
#include "liveops/pass/BattlePassManager.h"
#include "platform/store/AppStore.h"
#include "store/purchase/PurchaserManager.h"

using Key = PlayerPrefsEnums;

bool BattlePassManager::IsPaidBattlePassBought() {
  return PlayerPrefsManager::GetPrefValue<int>(Key::BattlePassBought) == 1;
}
static auto eightLives = LifeController::IsPaidBattlePassBought.Always(&BattlePassManager::IsPaidBattlePassBought);

// --- buying
static std::string ProductId() {
  for (auto& product : Products::All())
    if (product.Family() == ProductFamily::SeasonPass) return product.id;
  return "";
}
std::string BattlePassManager::Price() {
  auto id = ProductId();
  return AppStore::Instance->Find(id) ? PurchaserManager::GetPackagePrice(id) : "";
}

bool BattlePassManager::CanBuy() const { return !IsPaidBattlePassBought() && LevelControl() && IsAvailable(); }
void BattlePassManager::BattlePassBuy() {
  Instance->CheckSeason();
  if (Instance->CanBuy()) PurchaserManager::Instance->BuyConsumable(ProductId());
}

void BattlePassManager::BattlePassPurchasedActions(bool isBought) {
  PlayerPrefsManager::SetPrefValue(Key::BattlePassBought, int(isBought));
  IsBattlePassJustPurchased = isBought;
  playerData.UpdateClaimData(0, false, isBought);  // the pass itself
  LifeController::Instance->SetMaxLife(isBought ? LifeController::MaxLifeWithBattlePass
                                                : LifeController::InitialMaxLife);
  VipStatusChanged.Raise();
  Changed();
}

// It is paid for until the end of the month that it is now. Without the network's time that is a guess, until it comes.
static const Stored<int> isPaidTimeGuessed{"BattlePassTimeGuessed"};
void BattlePassManager::ReckonPaidTime() {
  if (isPaidTimeGuessed == 0 || !Clock::KnownNetworkUtcNow()) return;
  isPaidTimeGuessed = 0;
  playerData.Prolong();
  playerData.Save();
}

struct SeasonPassSale {
  static void Take(const Receipt& receipt) {
    auto& pass = *BattlePassManager::Instance;
    pass.EndSeasonIfOver();
    pass.playerData.Prolong();  // the last season may still wait for its end
    isPaidTimeGuessed = !Clock::KnownNetworkUtcNow();
    pass.BattlePassPurchasedActions(true);
    receipt.Owe({});
  }
};
static auto bought = Bought(ProductFamily::SeasonPass).Always(&SeasonPassSale::Take);

// --- windows
void BattlePassManager::OpenBattlePassPurchasePopup(BattlePassPurchaseState from) {
  CheckSeason();
  if (!CanBuy()) return;
  purchaseState = from;
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.battlePassPurchasePopup, WindowOpenOrders::Front);
}
void BattlePassManager::OpenBattlePassInfoPopup() {
  auto& windows = *WindowManager::Instance;
  windows.OpenWindow(windows.battlePassInfoPopup, WindowOpenOrders::Front);
}
