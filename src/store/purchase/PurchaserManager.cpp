/*
 * Takes a purchase from the tap on a button to goods that are owed. BuyConsumable turns away a
 * second tap and a missing network, Buy shows the windows and waits, AskOnce and Ask talk to the
 * store, and Deliver passes the receipt to whoever listens for its product family. Restored
 * purchases take the same way through Deliver, whose check for taken receipts keeps one payment
 * from counting twice. `isBuying` holds only while the player waits: a late answer is still
 * awaited and delivered.
 */
#include "store/purchase/PurchaserManager.h"

#include "app/buttons/ButtonListenerManager.h"
#include "app/popups/NoInternetOptions.h"
#include "app/popups/WindowManager.h"
#include "engine/Time.h"
#include "foundation/prefs/PlayerPrefsManager.h"
#include "foundation/prefs/StaticPlayerPref.h"
#include "platform/connectivity/Connectivity.h"
#include "platform/store/AppStore.h"
#include "store/catalogue/Prices.h"
#include "store/purchase/PurchaseCanceled.h"

DESCRIBE(PurchaserManager, isBuying, BuyConsumable, GetPackagePrice, Connect, AddCoin, AddFreePlay, AddHarvestHalfTime,
         AddBooster)

// --- the buttons
static bool BindBuyButtons() {
  using enum Buttons;
  // Relies on the buy buttons standing in one unbroken run of the enum. A button added outside
  // these two ends isn't bound here.
  for (int value = int(Button_Buy_Inapp_Banner_Small); value <= int(Button_Buy_Inapp_Remove_Ads); ++value)
    Pressed(Buttons(value)).Always([button = Buttons(value)](Ref<Object>) {
      // Looked up at the tap, as the binding itself runs during static initialisation. A button
      // without a product does nothing.
      if (auto* product = Products::Find(button)) PurchaserManager::Instance->BuyConsumable(product->id);
    });
  return true;
}
static const bool areButtonsBound = BindBuyButtons();

std::string PurchaserManager::GetPackagePrice(std::string productId) { return ToPriceString(PriceOf(productId)); }

// --- buying
void PurchaserManager::BuyConsumable(std::string productId) {
  if (isBuying) return;
  // Raised before the network is checked, so a tap without a connection is reported too.
  BuyPressed.Raise(productId);
  if (Connectivity::Instance->IsReachable()) return Buy(productId).Forget();
  Log::Info("PurchaserManager | No internet connection PurchaseNoInternet popup will open.");
  auto& windows = *WindowManager::Instance;
  if (windows.noInternetGroup) windows.noInternetGroup->EnableSingleMember(NoInternetOptions::PurchaseFailed);
  OpenPurchaseStatus(windows.purchaseNoInternet);
  OnPurchaseNoInternet.Raise(productId);
}

Task<> PurchaserManager::Buy(std::string productId) {
  isBuying = true;
  // Kept in a local as well: once `isBuying` is false, another purchase may put its own window
  // into `processing` while this one still waits for its answer.
  auto window = processing = OpenPurchaseStatus(WindowManager::Instance->PurchaseProcessing);
  auto answer = AskOnce(productId);
  constexpr int patience = 60;  // seconds until the player can go on without one
  for (double end = Time::Now() + patience; !answer.IsDone() && Time::Now() < end;) co_await NextFrame();
  isBuying = false;
  // An answer after 20 seconds with the window still open is awaited. One after 90 seconds isn't:
  // the player was told at 60 that none came, so it is delivered without touching the windows.
  bool isAwaited = answer.IsDone() && !window.IsDone();  // else the player is at something else
  if (!answer.IsDone() && !window.IsDone()) SayThatNothingCame(false);

  auto purchase = co_await answer;
  if (purchase.outcome == Purchase::Outcome::Bought) {
    if (isAwaited) LeaveStore();
    // After a retry two calls of Buy can hold the same answer and both come here. Once the first
    // has made the goods owed, the second finds the receipt taken and does nothing.
    Deliver(purchase);
    co_return;
  }
  Log::Info("OnPurchaseFailed: FAIL. Product: '{0}', PurchaseFailureReason: {1}", productId,
            purchase.error.empty() ? NameOf(purchase.outcome) : purchase.error);
  // Cancelled stands for all cases in which no payment was begun, also those that Ask ends itself.
  // With any other outcome the player may have been charged.
  bool isAnswered = purchase.outcome == Purchase::Outcome::Cancelled;
  if (isAwaited) SayThatNothingCame(isAnswered);
  OnPurchaseFail.Raise(productId);
  if (!isAnswered) ConnectAnew();  // it may have been paid before the line broke
}

// What nobody could give isn't sold.
static bool CanBeGiven(const std::string& productId) {
  // Asked before the store is: the product must be in the catalogue, somebody must listen for its
  // family, and a package must have contents.
  auto* product = Products::Find(productId);
  return product && !Bought(product->Family()).IsEmpty() && (!product->IsPackage() || product->Contents());
}

// Who has lost patience and tries again still waits for the same answer, and pays once.
Task<Purchase> PurchaserManager::AskOnce(const std::string& productId) {
  auto last = asked.find(productId);
  // Only an open request is shared. A finished one is replaced, so buying the same product again
  // asks the store anew.
  if (last != asked.end() && !last->second.IsDone()) return last->second;
  return asked.insert_or_assign(productId, Ask(productId)).first->second;
}

Task<Purchase> PurchaserManager::Ask(std::string productId) {
  Purchase failed;
  // The outcome turns to Failed just before the payment is requested. An exception while restoring
  // is thus told as not bought, one during the payment as unanswered.
  failed.outcome = Purchase::Outcome::Cancelled;  // nobody has paid yet
  failed.error = "there is nothing in it";
  if (!CanBeGiven(productId)) co_return failed;
  try {
    // Restore brings something only if it had to connect. If this product is among it, that
    // payment is the answer and the player isn't charged a second time.
    auto restored = co_await Restore();
    for (auto& paid : restored)
      if (paid.productId == productId) co_return paid;
    failed.outcome = Purchase::Outcome::Failed;
    co_return co_await AppStore::Instance->Buy(productId);
  } catch (const std::exception& error) {
    failed.error = error.what();
  }
  co_return failed;
}

// --- what was paid
static void CountBuyer(const std::string& productId) {
  auto* product = Products::Find(productId);
  int before = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::buyer);
  // The stored tier only rises: a player at 3 who buys a product of tier 1 stays at 3.
  int tier = std::max(before, product ? product->tier : 0);
  if (tier != before) PlayerPrefsManager::SetPrefValue(PlayerPrefsEnums::buyer, tier);
}

void PurchaserManager::Deliver(const Purchase& purchase) {
  Receipt receipt{purchase.productId, purchase.receipt};
  // A settled receipt no longer counts as taken, so `completed` remembers its number for as long
  // as the game runs.
  if (receipt.IsTaken() || completed.contains(receipt.number)) return;  // also what an answer brings late
  // Whoever listens has to owe the goods within this call, because the next line already checks
  // for them.
  Bought(Products::FamilyOf(receipt.productId)).Raise(receipt);
  if (!receipt.IsTaken()) return Log::Warning("{0} was paid, but nobody can give it yet", receipt.productId);
  Log::Info("------------Purchase Succeed---------- {0}", receipt.productId);
  PlayerPrefsManager::CurrentAmountInfo(false);
  // Has to be read before CountBuyer raises the tier.
  bool isFirst = PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::buyer) == 0;
  CountBuyer(receipt.productId);
  StaticPlayerPref::SetRemoveAdsActive(true);
  if (!purchase.isAcknowledged) {
    Earned.Raise(receipt, isFirst);
    AppStore::Instance->Acknowledge(receipt.number);
  }
  OnPurchaseSuccess.Raise(receipt, isFirst);
}

// --- the windows
static void CloseIfOpen(Ref<Object> window) {
  auto& windows = *WindowManager::Instance;
  if (windows.IsOpen(window)) windows.CloseWindow(window);
}

void PurchaserManager::ClosePurchaseProcessing() {
  auto& windows = *WindowManager::Instance;
  // The constructor finishes `processing`, so before the first purchase there is nothing to close.
  if (!processing.IsDone()) windows.CloseWindow(windows.PurchaseProcessing);  // it may be still to come
}

// A level's store comes back after it.
Opening PurchaserManager::OpenPurchaseStatus(Ref<Object> window) {
  ClosePurchaseProcessing();
  auto& windows = *WindowManager::Instance;
  CloseIfOpen(windows.CampaignPopup);
  return windows.OpenWindow(window, WindowOpenOrders::Front);
}

void PurchaserManager::SayThatNothingCame(bool isAnswered) {
  auto window = WindowManager::Instance->PurchaseCanceled;
  // Explained before it opens, so that the window comes up with the words for this outcome and not
  // for the last one.
  if (window) window->Get<PurchaseCanceled>()->Explain(isAnswered);
  OpenPurchaseStatus(window);
}

void PurchaserManager::LeaveStore() {
  ClosePurchaseProcessing();
  auto& windows = *WindowManager::Instance;
  CloseIfOpen(windows.CampaignPopup);
  CloseIfOpen(windows.inAppPopup);
}
