/*
 * Takes a price from the coin total only if the total covers it, and reports the purchase through
 * CoinsSpent when the item has a name.
 */
#include "app/goods/Goods.h"
#include "foundation/prefs/PlayerPrefsManager.h"

bool Goods::Pay(int price, const std::string& item) {
  // A negative price would add coins in the next step.
  if (price < 0 || PlayerPrefsManager::GetPrefValue<int>(PlayerPrefsEnums::coinTotal) < price) return false;
  PlayerPrefsManager::AddValueToPrefValue(PlayerPrefsEnums::coinTotal, -price);
  if (!item.empty()) CoinsSpent.Raise(item, price);
  return true;
}
