// The device's store: products that are paid with money.
#pragma once
#include "engine/Decimal.h"
#include "engine/Service.h"

struct StoreProduct {
  StoreProduct() {}
  std::string id;
  Decimal price;         // as this player pays it
  std::string currency;  // its ISO code
  bool isAvailable = true;
};

struct Purchase {
  Purchase() {}
  enum class Outcome { Bought, Cancelled, Failed } outcome = Outcome::Failed;
  std::string productId;
  std::string error;
  std::string receipt;          // the store's own word for it, which a server can check; never twice the same
  bool isAcknowledged = false;  // one of the player's devices has got it before
};

class AppStore : public Entity {
 public:
  static inline Service<AppStore> Instance;

  virtual Task<> Connect() = 0;                                                    // brings the products
  virtual std::optional<StoreProduct> Find(std::string_view productId) const = 0;  // none before that
  virtual Task<Purchase> Buy(std::string productId) = 0;

  virtual void Acknowledge(std::string receipt) = 0;  // the game has heard of it
  // Once the player has the goods. What isn't completed comes back with Restore, also after a crash.
  virtual void Complete(std::string receipt) = 0;
  virtual Task<std::vector<Purchase>> Restore() = 0;
};
