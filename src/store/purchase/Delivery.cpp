// Keeps in step with the device's store: fetches what was paid and hasn't come yet, and tells it what the player has
// got. Only then does it forget a receipt, and only when it has forgotten one does the game.
#include "app/scenes/SceneManagement.h"
#include "engine/StorageHealth.h"
#include "foundation/common/InternetConnectionListener.h"
#include "platform/store/AppStore.h"
#include "store/purchase/PurchaserManager.h"

static auto atStart =
    SceneManagement::SceneLoaded.Always([](SceneType) { PurchaserManager::Instance->StartConnecting(); });

void PurchaserManager::StartConnecting() {
  if (!isConnected && !std::exchange(isConnecting, true)) ConnectWhenOnline().Forget();
}

// A parent may have approved of a purchase meanwhile, or it was paid for in another app.
class StoreVisits : public Component {
  void OnFocus(bool hasFocus) override {
    if (hasFocus) PurchaserManager::Instance->AskAgain();
  }
};
DESCRIBE(StoreVisits)

void PurchaserManager::AskAgain() {
  bool isPaying = std::ranges::any_of(asked, [](auto& answer) { return !answer.second.IsDone(); });
  if (!isPaying) ConnectAnew();
}

void PurchaserManager::ConnectAnew() {
  isConnected = false;
  StartConnecting();
}

Task<> PurchaserManager::ConnectWhenOnline() {
  while (!isConnected) {
    co_await Until(&InternetConnectionListener::IsOnline);
    try {
      co_await Restore();
    } catch (const std::exception& error) {
      Log::Warning("The store can't be reached: {0}", error.what());
    }
    constexpr float pause = 5;
    if (!isConnected) co_await Seconds(pause);
  }
  isConnecting = false;
}

Task<> PurchaserManager::Connect() { co_await Restore(); }

Task<std::vector<Purchase>> PurchaserManager::Restore() {
  if (isConnected) co_return {};
  auto given = Receipt::Given();
  co_await AppStore::Instance->Connect();
  auto open = co_await AppStore::Instance->Restore();
  for (auto& receipt : given)
    if (std::ranges::count(open, receipt.number, &Purchase::receipt) == 0) Goods::Settle(receipt.What());
  std::erase_if(open, [&](auto& paid) {  // who plays now can buy the same
    return std::ranges::count(given, paid.receipt, &Receipt::number) > 0 ||
           Receipt::IsAnothers.Ask(Receipt{paid.productId, paid.receipt}.What());
  });
  for (auto& purchase : open) Deliver(purchase);
  CompleteGiven().Forget();
  if (!std::exchange(isConnected, true)) PricesChanged.Raise();
  co_return open;
}

static auto whenGiven = Goods::OwedChanged.Always([] { PurchaserManager::Instance->CompleteGiven().Forget(); });

Task<> PurchaserManager::CompleteGiven() {
  if (std::exchange(isCompleting, true)) co_return;
  co_await NextFrame();
  isCompleting = false;
  auto given = Receipt::Given();
  std::erase_if(given, [this](auto& receipt) { return !completed.insert(receipt.number).second; });
  if (given.empty()) co_return;
  co_await StorageHealth::OnDisk();  // else a power cut could take what the store has forgotten
  GoodsGiven.Raise();
  for (auto& receipt : given) AppStore::Instance->Complete(receipt.number);
}
