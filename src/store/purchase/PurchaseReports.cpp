// Tells the services of purchases: what each receipt has earned, once, and what players tried.
#include "analytics/EventManager.h"
#include "analytics/LoggingManager.h"
#include "store/catalogue/Prices.h"
#include "store/purchase/PurchaserManager.h"

static auto pressed =
    PurchaserManager::BuyPressed.Always([](std::string) { EventManager::AnalyticsGemsShopBuyClick(); });

// Deliver raises this before it raises the success event, and only for a purchase that the store
// doesn't yet show as acknowledged.
static auto paid = PurchaserManager::Earned.Always([](const Receipt& receipt, bool isFirst) {
  auto& id = receipt.productId;
  auto* product = Products::Find(id);
  auto [price, currency] = PriceOf(id);
  if (isFirst) EventManager::AdjustEvent(Milestone::FirstPurchase);
  EventManager::AddAdjustEvent(AttributionTokens::OfProduct(id), price, currency);
  // Falls back on the product id when the catalogue has no such product or gives it no name for
  // analytics.
  bool hasName = product && !product->analyticsName.empty();
  EventManager::AnalyticsEcommercePurchase(hasName ? product->analyticsName : id, price, currency,
                                           InAppProducts::GetProductPriceUSD(id));
  // A product missing from the catalogue still counts as a purchase. A first purchase can send
  // this milestone on top of the one above.
  if (!product || !product->IsReward()) EventManager::AdjustEvent(Milestone::Purchase);
  LoggingManager::CreateQALog("After Purchasing" + id, "PURCHASE SUCCESS");
});

static auto failed = PurchaserManager::OnPurchaseFail.Always(
    [](std::string id) { LoggingManager::CreateQALog("After Purchasing" + id, "PURCHASE FAIL"); });
