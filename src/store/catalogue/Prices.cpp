/*
 * Finds a product's price and writes it as text. PriceOf asks the device's store first and falls
 * back to the bundled list, so amount and currency come from the same source.
 */
#include "store/catalogue/Prices.h"

#include "engine/Content.h"
#include "platform/store/AppStore.h"

static const Table<std::vector<StoreProduct>> listPrices{"platform/store/products.json"};
static const Table<OrderedMap<std::string, std::string>> symbols{"store/Currencies.json"};

Decimal InAppProducts::GetProductPriceUSD(const std::string& productId) {
  auto found = std::ranges::find(*listPrices, productId, &StoreProduct::id);
  // The id must match exactly; without a match the price is 0 and callers go on.
  if (found != listPrices->end()) return found->price;
  Log::Error("{0} Product Couldn't found price return zero! ", productId);
  return 0;
}

Price PriceOf(const std::string& productId) {
  if (auto product = AppStore::Instance->Find(productId)) return {product->price, product->currency};
  return {InAppProducts::GetProductPriceUSD(productId), "USD"};
}

std::string ToPriceString(Decimal price, const std::string& currency) {
  // A code without a symbol is written out, with a space before the amount.
  auto* symbol = symbols->Find(currency);
  return (symbol ? *symbol : currency + " ") + price.ToText(2);
}
