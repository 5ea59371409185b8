// Goods that nobody has paid for: for the developers' console and journeys.
#include "app/flyins/GiftStock.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "store/purchase/PurchaserManager.h"

void PurchaserManager::AddCoin(int count) { GiftStock::Add({GiftType::Coin, count}); }
void PurchaserManager::AddFreePlay(int count) { GiftStock::Add({GiftType::FreePlay, count}); }
void PurchaserManager::AddHarvestHalfTime(int hours) { GiftStock::Add({GiftType::HarvestHalfTime, hours}); }

void PurchaserManager::AddBooster(PlayerPrefsEnums stock, int count) {
  for (auto& gift : stockedGifts)
    if (gift.amount == stock) GiftStock::Add({gift.kind, count});
}
