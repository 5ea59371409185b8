/*
 * Plays a store that takes no money. Buy checks the product through Find and lets Sell make the
 * receipt, which is put into Open. There it stays until Complete removes it; until then Restore
 * brings it back as a bought purchase. Acknowledge merely marks a receipt and doesn't close it.
 */
#include "engine/Content.h"
#include "platform/StandIn.h"
#include "platform/store/AppStore.h"

DESCRIBE(StoreProduct, id, price, currency, isAvailable)

static const Table<std::vector<StoreProduct>> products{"platform/store/products.json"};

class LocalAppStore : public AppStore, public StandIn {
 public:
  LocalAppStore() : StandIn("store") { Recall(this); }
  ~LocalAppStore() override { Remember(this); }

  Task<> Connect() override {
    co_await Answer();
    isConnected = true;
  }
  // Nothing is found before Connect has ended, so a Buy before that fails as if the product
  // weren't sold.
  std::optional<StoreProduct> Find(std::string_view productId) const override {
    if (isConnected)
      for (auto& product : *products)
        if (product.id == productId) return product;
    return {};
  }

  Task<Purchase> Buy(std::string productId) override {
    Purchase purchase;
    purchase.productId = productId;
    auto product = Find(productId);
    // Settled before the wait: a problem that begins or ends during Delay makes no difference,
    // while Refuses is read after it. A product that isn't sold goes before any other problem.
    purchase.error = product && product->isAvailable ? Problem() : "the store doesn't sell it";
    co_await Seconds(Delay);
    // The outcome is still Failed here, its default.
    if (!purchase.error.empty()) co_return purchase;
    if (Refuses) {
      purchase.outcome = Purchase::Outcome::Cancelled;
      co_return purchase;
    }
    purchase.outcome = Purchase::Outcome::Bought;
    purchase.receipt = Sell(productId);
    co_return purchase;
  }
  // The player has paid. By itself: after a parent's approval, of which the game hasn't heard yet.
  std::string Sell(std::string productId) {
    // Sold only grows and is described below with the open receipts, so that a new receipt doesn't
    // repeat the number of an old one.
    auto receipt = Format("local receipt {0}", ++Sold);
    ++Counts[productId];
    Open[receipt] = productId;
    // Before the receipt is handed out: if the game ends before it gives the goods, Restore still
    // finds the purchase.
    Remember(this);
    return receipt;
  }
  void Acknowledge(std::string receipt) override {
    Acknowledged.push_back(receipt);
    Remember(this);
  }
  void Complete(std::string receipt) override {
    Open.Remove(receipt);
    Remember(this);
  }
  Task<std::vector<Purchase>> Restore() override {
    co_await Answer();
    std::vector<Purchase> all;
    for (auto& [receipt, productId] : Open) {
      auto& purchase = all.emplace_back();
      purchase.outcome = Purchase::Outcome::Bought;
      purchase.productId = productId;
      purchase.receipt = receipt;
      // Acknowledging twice puts the receipt into the list twice, hence more than 0 and not
      // exactly 1.
      purchase.isAcknowledged = std::ranges::count(Acknowledged, receipt) > 0;
    }
    co_return all;
  }

 private:
  bool isConnected = false;
  int Sold = 0;
  OrderedMap<std::string, int> Counts;        // the same for each product
  OrderedMap<std::string, std::string> Open;  // receipts and products that aren't completed
  std::vector<std::string> Acknowledged;
};
DESCRIBE(LocalAppStore, Sold, Counts, Open, Acknowledged, Sell)
