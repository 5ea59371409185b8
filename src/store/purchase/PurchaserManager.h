// Buying for money: asks the device's store, shows how it goes, and sees to it that each receipt counts once.
//
//   PurchaserManager::Instance->BuyConsumable("tumbix_202_medium");
//
// Whoever sells a product hears by Bought(family) that it was paid, see Receipt.h.
#pragma once
#include "app/popups/Opening.h"
#include "engine/Service.h"
#include "store/purchase/Receipt.h"

struct Purchase;
enum class PlayerPrefsEnums;

class PurchaserManager : public Entity {
 public:
  static inline Service<PurchaserManager> Instance;

  void BuyConsumable(std::string productId);                  // nothing happens while another purchase runs
  static std::string GetPackagePrice(std::string productId);  // "$4.99"

  // --- what support and testers give without a purchase
  static void AddCoin(int count);
  static void AddFreePlay(int count);
  static void AddHarvestHalfTime(int hours);
  static void AddBooster(PlayerPrefsEnums stock, int count);  // nothing if it isn't the stock of a booster

  // --- for reports, offers and views
  static inline Event<void(std::string productId)> BuyPressed;
  // Once for each receipt, also if it comes at a later start, in the frame in which its goods are owed. `isFirst`: the
  // player had never bought anything.
  static inline Event<void(const Receipt& receipt, bool isFirst)> OnPurchaseSuccess;
  // The same, but only on the device that is the first to get it: for what is counted once.
  static inline Event<void(const Receipt& receipt, bool isFirst)> Earned;
  static inline Event<> GoodsGiven;  // all of a purchase: the player has it, and it is on the disk
  static inline Event<void(std::string productId)> OnPurchaseFail;  // cancelled or failed
  static inline Event<void(std::string productId)> OnPurchaseNoInternet;
  static inline Event<> PricesChanged;  // the store has told them

  PurchaserManager() { processing.Finish(WindowEnd::NeverShown); }
  void StartConnecting();  // to the store, as soon as there is a network
  void AskAgain();         // for what was paid outside the game; not while a payment is open
  Task<> CompleteGiven();  // when goods may have been given

 private:
  void ConnectAnew();
  Task<> ConnectWhenOnline();
  Task<> Connect();
  Task<std::vector<Purchase>> Restore();  // connects; what was paid before and comes only now

  Task<> Buy(std::string productId);
  Task<Purchase> AskOnce(const std::string& productId);
  Task<Purchase> Ask(std::string productId);
  void Deliver(const Purchase& purchase);

  Opening OpenPurchaseStatus(Ref<Object> window);
  void ClosePurchaseProcessing();
  void LeaveStore();
  void SayThatNothingCame(bool isAnswered);

  bool isBuying = false, isConnecting = false, isConnected = false, isCompleting = false;
  std::set<std::string> completed;              // numbers of receipts
  std::map<std::string, Task<Purchase>> asked;  // the store for each product, the last time
  Opening processing;                           // of the window that shows while a purchase runs
};
