// Buying for money: asks the device's store, shows how it goes, and sees to it that each receipt counts once.
//
//   PurchaserManager::Instance->BuyConsumable("tumbix_202_medium");
//
// Whoever sells a product hears by Bought(family) that it was paid, see Receipt.h.
#pragma once
#include "engine/Service.h"
#include "store/purchase/Receipt.h"

struct Purchase;

class PurchaserManager : public Entity {
 public:
  static inline Service<PurchaserManager> Instance;

  void BuyConsumable(std::string productId);  // nothing happens while another purchase runs
  bool IsBuying() const { return isBuying; }
  static std::string GetPackagePrice(const std::string& productId);  // "$4.99"

  // --- for reports, offers and views
  static inline Event<void(std::string productId)> BuyPressed;
  // Once for each receipt, also if it comes at a later start, in the frame in which its goods are owed. `isFirst`: the
  // player had never bought anything.
  static inline Event<void(const Receipt& receipt, bool isFirst)> OnPurchaseSuccess;
  static inline Event<void(std::string productId)> OnPurchaseFail;  // cancelled or failed: nothing was paid
  static inline Event<void(std::string productId)> OnPurchaseNoInternet;
  static inline Event<> PricesChanged;  // the store has told them

 private:
  bool isBuying = false;
};
