// One purchase that the player has paid for. The feature that sells the product says what it brings:
//
//   static auto openBank = Bought(ProductFamily::PiggyBank).Always([](const Receipt& receipt) {
//     receipt.Owe({{GiftType::Coin, savedCoins}});
//   });
//
// and gives it when the player claims it: Goods::Give(receipt.What(), ...). Both happen once, whenever the game is
// closed. A receipt for which nothing is owed stays with the device's store and comes back at each start.
#pragma once
#include "app/goods/Goods.h"
#include "store/catalogue/Products.h"

struct Receipt {
  std::string productId;
  std::string number;  // the store's own word for it, never twice the same

  std::string What() const;  // what its goods are owed for. Leave it to the PurchaserManager to settle that.
  // In the frame in which the feature stores all else that was bought. A pass without goods owes none: Owe({}).
  void Owe(const std::vector<GiftAmount>& gifts) const { Goods::OweUntilSettled(What(), gifts); }
  static bool IsFor(const std::string& what);                     // it, or a part of it, is owed for a receipt
  bool IsTaken() const;                                           // goods were owed for it, here or to another account
  static inline Event<bool(const std::string& what)> IsAnothers;  // another account has them, or has still to get them

  // Those whose goods the player hasn't got yet, the oldest first: their feature shows them again after a restart.
  static std::vector<Receipt> Waiting(std::vector<ProductFamily> families);
  static std::vector<Receipt> Given();  // those of which nothing is left
  friend bool operator==(const Receipt&, const Receipt&) = default;
};

Event<void(const Receipt& receipt)>& Bought(ProductFamily family);
