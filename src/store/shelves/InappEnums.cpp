/*
 * Fills one card of the store from the catalogue. `inappType` must name a product that exists, as
 * Sold dereferences what it finds.
 */
#include "store/shelves/InappEnums.h"

#include "app/buttons/ButtonListeners.h"
#include "foundation/rewards/AwardExtensions.h"
#include "store/catalogue/BoosterEnums.h"
#include "store/catalogue/Products.h"
#include "store/purchase/PurchaserManager.h"

DESCRIBE(InappEnums, inappType, gifts, buy, price)

const Product& InappEnums::Sold() const { return *Products::Find(inappType); }

bool InappEnums::ShowContents(int giftsInLine) {
  auto* contents = Sold().Contents();
  if (!contents) return false;
  auto inside = GetGiftAmounts(contents);
  BoosterEnums::ShowAll(object, inside);
  int count = int(inside.size());
  // With 6 to a line, 6 gifts take 6 columns, while 7 take 4 and so stand in lines of 4 and 3.
  gifts->Columns = count > giftsInLine ? (count + 1) / 2 : count;
  return true;
}

void InappEnums::ShowPrice() {
  price->Text = PurchaserManager::GetPackagePrice(Sold().id);
  if (std::exchange(buy->buttonEnum, Sold().button) != Sold().button) buy->ResetListener();
}
